import type { FileCategory, FilePage } from '#/core/records/files';
import type { Member } from '#/core/records/workspace';
import { badRequest } from '../http/refusal';
import type { Space } from '../state/space';
import { fileFor, ownPlacesFor } from './access';
import { categoryOf } from './categories';
import { currentOf, filesOf, type StoredFile } from './files';

const PAGE = 50;

/**
 * The files of the conversations that a member is in, narrowed and sorted as the query asks. Those of other
 * public rooms open as well, but nobody looks for them here.
 */
export function listFiles(space: Space, me: Member, query: URLSearchParams): FilePage {
  const roomId = query.get('roomId');
  const open = [...filesOf(space).values()].filter((file) => {
    const places = ownPlacesFor(space, file, me);
    return roomId ? places.some((place) => place.roomId === roomId) : places.length > 0;
  });
  const narrowed = open.filter((file) => wanted(space, file, me, query));
  const category = query.get('category');
  const order = orderOf(query.get('sort'), me);
  const after = afterCursor(query.get('cursor'), order);
  const left = narrowed
    .filter((file) => (!category || categoryOf(file) === category) && after(file))
    .sort((a, b) => compare(order, keyOf(order, a), keyOf(order, b)));
  const limit = Math.min(Math.max(Number(query.get('limit')) || PAGE, 1), 100);
  const page = left.slice(0, limit);
  const last = page.at(-1);
  return {
    files: page.map((file) => fileFor(space, file, me)),
    next: last && left.length > limit ? JSON.stringify(keyOf(order, last)) : null,
    categories: countByCategory(narrowed),
    counts: { all: open.length },
  };
}

function wanted(space: Space, file: StoredFile, me: Member, query: URLSearchParams): boolean {
  const is = (name: string, test: (value: string) => boolean) => {
    const value = query.get(name);
    return !value || test(value);
  };
  const { name } = currentOf(file);
  const inRoom = () =>
    ownPlacesFor(space, file, me).some(
      ({ roomId }) => space.conversations.get(roomId)?.record.kind === 'room',
    );
  return (
    is('q', (q) => name.toLowerCase().includes(q.trim().toLowerCase())) &&
    is('type', (types) => types.split(',').includes(categoryOf(file))) &&
    is('scope', (scope) => inRoom() === (scope === 'rooms')) &&
    is('agents', () => space.members.get(file.uploadedBy)?.kind === 'agent') &&
    is('owner', (owner) => (file.uploadedBy === me.id) === (owner === 'me')) &&
    is('uploaderId', (id) => file.uploadedBy === id) &&
    is('from', (from) => file.createdAt >= from) &&
    is('to', (to) => file.createdAt <= to)
  );
}

interface Order {
  by: (file: StoredFile) => string | number;
  /** 1 from the lowest, -1 from the highest. */
  way: 1 | -1;
}

/** What a file is sorted by. Its id keeps equal ones apart, so that a page can go on between them. */
type Key = [value: string | number, id: string];

function orderOf(sort: string | null, me: Member): Order {
  if (sort === 'name') return { by: (file) => currentOf(file).name, way: 1 };
  if (sort === 'size') return { by: (file) => currentOf(file).size, way: -1 };
  if (sort === 'viewed') return { by: (file) => file.viewedAt.get(me.id) ?? '', way: -1 };
  return { by: (file) => file.createdAt, way: -1 };
}

function keyOf({ by }: Order, file: StoredFile): Key {
  return [by(file), file.id];
}

function compare({ way }: Order, a: Key, b: Key): number {
  const [one, other] = [a[0], b[0]];
  const difference = typeof one === 'number' ? one - Number(other) : one.localeCompare(String(other));
  return difference * way || a[1].localeCompare(b[1]);
}

/**
 * Whether a file belongs to the pages after a cursor. That names a place in the order, not a file: what was
 * opened, deleted or shared meanwhile moves nothing across it.
 */
function afterCursor(cursor: string | null, order: Order): (file: StoredFile) => boolean {
  if (!cursor) return () => true;
  const key = /^\[.+\]$/.test(cursor) ? (JSON.parse(cursor) as Key) : null;
  if (key?.length !== 2) throw badRequest('There is no such page.');
  return (file) => compare(order, keyOf(order, file), key) > 0;
}

function countByCategory(files: StoredFile[]): Partial<Record<FileCategory, number>> {
  const counts: Partial<Record<FileCategory, number>> = {};
  for (const file of files) {
    const category = categoryOf(file);
    counts[category] = (counts[category] ?? 0) + 1;
  }
  return counts;
}
