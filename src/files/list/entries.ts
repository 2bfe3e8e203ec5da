import type { WorkspaceFile } from '#/core/records/files';
import { dayLabel } from '#/core/text/format';

export type FileEntry = { kind: 'day'; key: string; label: string } | FileRowEntry;

export interface FileRowEntry {
  kind: 'file';
  key: string;
  file: WorkspaceFile;
}

/** The files that are still there. Opened or shared between two pages, one can be on both. */
export function onceEach(files: readonly WorkspaceFile[], removed: ReadonlySet<string>): WorkspaceFile[] {
  const known = new Set(removed);
  return files.filter(({ id }) => !known.has(id) && known.add(id));
}

/** The rows of a list. With a day to count from, each day has a heading. */
export function fileEntries(files: readonly WorkspaceFile[], today: Date | null): FileEntry[] {
  const entries: FileEntry[] = [];
  let last = '';
  for (const file of files) {
    const label = today ? dayLabel(file.createdAt, today) : '';
    if (label !== last) entries.push({ kind: 'day', key: `day-${file.id}`, label });
    last = label;
    entries.push({ kind: 'file', key: file.id, file });
  }
  return entries;
}
