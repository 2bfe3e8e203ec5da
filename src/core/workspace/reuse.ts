import { mapOf } from './recordMap';

/*
 * The server repeats nearly everything with each answer. What came just as it was stays the same value, so
 * that nobody draws it again and the cache doesn't write it again.
 */

/** `after`, or `before` when both say the same. */
export function reuse<T>(before: T | undefined, after: T): T {
  return before !== undefined && isSame(before, after) ? before : after;
}

export function reuseList<V extends { id: string }>(before: V[] = [], after: V[]): V[] {
  const held = new Map(before.map((record) => [record.id, record]));
  const list = after.map((record) => reuse(held.get(record.id), record));
  return isSameList(before, list) ? before : list;
}

export function reuseMap<V>(
  before: ReadonlyMap<string, V>,
  after: V[],
  keyOf: (record: V) => string,
): ReadonlyMap<string, V> {
  const list = after.map((record) => reuse(before.get(keyOf(record)), record));
  if (isSameList([...before.values()], list)) return before;
  return mapOf(list.map((record) => [keyOf(record), record]));
}

function isSameList(a: unknown[], b: unknown[]): boolean {
  return a.length === b.length && a.every((item, index) => item === b[index]);
}

/** For what came as JSON. */
export function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  // A room's members are hundreds.
  if (Array.isArray(a) && Array.isArray(b)) {
    return a.length === b.length && a.every((item, index) => isSame(item, b[index]));
  }
  if (!isHolder(a) || !isHolder(b) || Array.isArray(a) || Array.isArray(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => key in b && isSame(a[key], b[key]));
}

function isHolder(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null;
}
