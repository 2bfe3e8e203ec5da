import type { WorkspaceFile } from '#/core/records/files';
import { dayLabel } from '#/core/text/format';

export type FileEntry = { kind: 'day'; key: string; label: string } | FileRowEntry;

export interface FileRowEntry {
  kind: 'file';
  key: string;
  file: WorkspaceFile;
}

/** The rows of a list. With a day to count from, each day has a heading. */
export function fileEntries(files: readonly WorkspaceFile[], today: Date | null): FileEntry[] {
  const entries: FileEntry[] = [];
  const listed = new Set<string>();
  let last = '';
  for (const file of files) {
    // Opened or shared between two pages, a file can be on both.
    if (listed.has(file.id)) continue;
    listed.add(file.id);
    const label = today ? dayLabel(file.createdAt, today) : '';
    if (label !== last) entries.push({ kind: 'day', key: `day-${file.id}`, label });
    last = label;
    entries.push({ kind: 'file', key: file.id, file });
  }
  return entries;
}
