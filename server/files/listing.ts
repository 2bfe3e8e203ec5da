import type { FileCategory, FilePage } from '#/core/records/files';
import type { Member } from '#/core/records/workspace';
import { readable } from '../conversations/conversations';
import type { Space } from '../state/space';
import { categoryOf } from './categories';
import { canOpen, fileFor, filesOf, type StoredFile } from './files';

const PAGE = 50;

/** The files that a member can open, narrowed and sorted as the query asks. */
export function listFiles(space: Space, me: Member, query: URLSearchParams): FilePage {
  const roomId = query.get('roomId');
  if (roomId) readable(space, roomId, me);
  const open = [...filesOf(space).values()].filter((file) => canOpen(space, file, me));
  const narrowed = open.filter((file) => wanted(space, file, me, query));
  const category = query.get('category');
  const sorted = narrowed
    .filter((file) => !category || categoryOf(file) === category)
    .sort(orderOf(query.get('sort'), me));
  const start = startOf(sorted, query.get('cursor'));
  const limit = Math.min(Math.max(Number(query.get('limit')) || PAGE, 1), 100);
  const page = sorted.slice(start, start + limit);
  const last = page.at(-1);
  return {
    files: page.map((file) => fileFor(space, file, me)),
    next: last && start + limit < sorted.length ? `${last.id}.${start + limit}` : null,
    categories: countByCategory(narrowed),
    counts: { all: open.length },
  };
}

function wanted(space: Space, file: StoredFile, me: Member, query: URLSearchParams): boolean {
  const is = (name: string, test: (value: string) => boolean) => {
    const value = query.get(name);
    return !value || test(value);
  };
  const places = file.roomIds.flatMap((id) => space.conversations.get(id)?.record ?? []);
  return (
    is('q', (q) => file.name.toLowerCase().includes(q.trim().toLowerCase())) &&
    is('type', (types) => types.split(',').includes(categoryOf(file))) &&
    is('roomId', (id) => file.roomIds.includes(id)) &&
    is('scope', (scope) => places.some(({ kind }) => (kind === 'room') === (scope === 'rooms'))) &&
    is('agents', () => space.members.get(file.uploadedBy)?.kind === 'agent') &&
    is('owner', (owner) => (file.uploadedBy === me.id) === (owner === 'me')) &&
    is('uploaderId', (id) => file.uploadedBy === id) &&
    is('from', (from) => file.createdAt >= from) &&
    is('to', (to) => file.createdAt <= to)
  );
}

function orderOf(sort: string | null, me: Member): (a: StoredFile, b: StoredFile) => number {
  const viewed = (file: StoredFile) => file.viewedAt.get(me.id) ?? '';
  if (sort === 'name') return (a, b) => a.name.localeCompare(b.name);
  if (sort === 'size') return (a, b) => b.size - a.size;
  if (sort === 'viewed') return (a, b) => viewed(b).localeCompare(viewed(a));
  return (a, b) => b.createdAt.localeCompare(a.createdAt);
}

/** Goes on after the file that a cursor names; after its place in the list when it is gone by now. */
function startOf(files: StoredFile[], cursor: string | null): number {
  if (!cursor) return 0;
  const [id, place] = cursor.split('.');
  const at = files.findIndex((file) => file.id === id);
  return at >= 0 ? at + 1 : Number(place) || 0;
}

function countByCategory(files: StoredFile[]): Partial<Record<FileCategory, number>> {
  const counts: Partial<Record<FileCategory, number>> = {};
  for (const file of files) {
    const category = categoryOf(file);
    counts[category] = (counts[category] ?? 0) + 1;
  }
  return counts;
}
