/*
 * Sorts files into categories and gives each its label and icon. The list, the labels and the
 * lookup by extension are all derived from `KINDS` once, as the module loads, so a category is
 * added or changed there alone. `categoryOf` goes from the surest sign to the weakest: clip,
 * extension, media type. `isPicture` is separate and ignores the name.
 */
import type { FileCategory } from '#/core/records/files';
import type { IconName } from '#/ui/icon';

interface Kind {
  label: string;
  icon: IconName;
  /** Says more than the media type, which phones and agents often get wrong. */
  extensions?: string;
}

/** In the order of every list of categories. */
const KINDS: Record<FileCategory, Kind> = {
  image: { label: 'Images', icon: 'file-image' },
  pdf: { label: 'PDFs', icon: 'file-text', extensions: 'pdf' },
  document: { label: 'Documents', icon: 'file-text', extensions: 'doc docx odt rtf md markdown txt' },
  spreadsheet: {
    label: 'Spreadsheets',
    icon: 'file-spreadsheet',
    extensions: 'csv tsv xls xlsx ods numbers',
  },
  presentation: { label: 'Presentations', icon: 'presentation', extensions: 'ppt pptx key odp' },
  video: { label: 'Videos', icon: 'file-video-camera' },
  audio: { label: 'Audio', icon: 'file-music' },
  code: {
    label: 'Code',
    icon: 'file-code',
    extensions:
      'js jsx ts tsx py rb go rs java kt swift c h cpp cs php sh json yaml yml toml xml html css sql',
  },
  archive: { label: 'Archives', icon: 'file-archive', extensions: 'zip gz tgz tar rar 7z' },
  other: { label: 'Other', icon: 'file' },
};

/**
 * Keys come in the order they are written in, so moving an entry of `KINDS` moves it in every
 * list.
 */
export const FILE_CATEGORIES = Object.keys(KINDS) as FileCategory[];

export const CATEGORY_LABELS = Object.fromEntries(
  FILE_CATEGORIES.map((category) => [category, KINDS[category].label]),
) as Record<FileCategory, string>;

/**
 * An extension listed under two categories would go to the later one.
 */
const CATEGORY_OF_EXTENSION = new Map(
  FILE_CATEGORIES.flatMap((category) =>
    (KINDS[category].extensions?.split(' ') ?? []).map((extension) => [extension, category] as const),
  ),
);

export function fileIcon(category: FileCategory): IconName {
  return KINDS[category].icon;
}

/** "gz" for "logs.tar.gz"; empty for "README" and ".env". */
export function extension(name: string): string {
  // Above 0, not -1: a dot in first place begins a hidden file's name. A name that ends in a dot
  // gives an empty text, which matches no category.
  const dot = name.lastIndexOf('.');
  return dot > 0 ? name.slice(dot + 1).toLowerCase() : '';
}

interface Described {
  name: string;
  contentType?: string | null;
  clip?: { kind: string } | null;
}

export function categoryOf({ name, contentType, clip }: Described): FileCategory {
  if (clip) return clip.kind === 'video_clip' ? 'video' : 'audio';
  const known = CATEGORY_OF_EXTENSION.get(extension(name));
  // Wins over the media type: "page.html" is code although "text/html" alone would make it a
  // document.
  if (known) return known;
  const type = contentType?.toLowerCase() ?? '';
  if (type.startsWith('image/')) return 'image';
  if (type.startsWith('video/')) return 'video';
  if (type.startsWith('audio/')) return 'audio';
  if (type === 'application/pdf') return 'pdf';
  return type.startsWith('text/') ? 'document' : 'other';
}

/** Whether a file is drawn as a picture: neither phones nor browsers show every kind of image. */
export function isPicture({ contentType, clip }: Omit<Described, 'name'>): boolean {
  // Can differ from `categoryOf`: a TIFF is in the category "image" but isn't drawn, and a missing
  // type is never a picture.
  const type = contentType?.toLowerCase() ?? '';
  return !clip && type.startsWith('image/') && !type.includes('tiff') && !type.includes('x-icon');
}
