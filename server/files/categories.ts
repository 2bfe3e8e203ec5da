/*
 * Sorts a file into one category by the first sign that fits: a recorded clip, then the extension
 * of its current name, then its content type.
 */
import type { FileCategory } from '#/core/records/files';
import { currentOf, type StoredFile } from './files';

const EXTENSIONS: Partial<Record<FileCategory, string>> = {
  pdf: 'pdf',
  document: 'doc docx odt rtf md markdown txt',
  spreadsheet: 'csv tsv xls xlsx ods numbers',
  presentation: 'ppt pptx key odp',
  archive: 'zip gz tgz tar rar 7z',
  code: 'js jsx ts tsx py rb go rs java kt swift c h cpp cs php sh json yaml yml toml xml html css sql',
};

export function categoryOf(file: StoredFile): FileCategory {
  const { name, contentType } = currentOf(file);
  if (file.clip) return file.clip.kind === 'video_clip' ? 'video' : 'audio';
  // The pattern wants a character before the last dot, so ".json" has no extension, while
  // "a.tar.gz" gives "gz". An empty extension matches no list and falls through to the content
  // type.
  const extension = /.\.([^.]+)$/.exec(name)?.[1]?.toLowerCase() ?? '';
  for (const [category, extensions] of Object.entries(EXTENSIONS)) {
    if (extensions.split(' ').includes(extension)) return category as FileCategory;
  }
  const [kind] = contentType.toLowerCase().split('/');
  if (kind === 'image' || kind === 'video' || kind === 'audio') return kind;
  if (contentType.toLowerCase() === 'application/pdf') return 'pdf';
  return kind === 'text' ? 'document' : 'other';
}
