/*
 * Checks the two list helpers with small made-up files. A heading comes only where the day
 * changes, and none without a day to count from; a repeated id keeps its first place.
 */
import type { WorkspaceFile } from '#/core/records/files';
import { fileEntries, onceEach } from './entries';

/**
 * Built from local parts, so the days don't shift with the machine's time zone.
 */
const today = new Date(2027, 2, 10, 11);
const file = (id: string, day: number) =>
  ({ id, createdAt: new Date(2027, 2, day, 9).toISOString() }) as WorkspaceFile;

test('each day has one heading', () => {
  const files = [file('a', 10), file('b', 10), file('c', 9), file('d', 9)];
  const shown = (from: Date | null) =>
    fileEntries(files, from).map((entry) => (entry.kind === 'day' ? entry.label : entry.file.id));
  expect(shown(today)).toEqual(['Today', 'a', 'b', 'Yesterday', 'c', 'd']);
  expect(shown(null)).toEqual(['a', 'b', 'c', 'd']);
});

test('a file that came with two pages is there once, and a removed one not at all', () => {
  const files = ['a', 'b', 'c', 'b', 'd', 'c'].map((id) => file(id, 10));
  expect(onceEach(files, new Set(['c'])).map(({ id }) => id)).toEqual(['a', 'b', 'd']);
});
