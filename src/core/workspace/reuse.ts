import { mapOf, put } from './recordMap';

/*
 * The server repeats nearly everything with each answer. A record that came unchanged stays the same object,
 * so that no screen draws it again and the cache doesn't write it again.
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

/**
 * For each record of an answer, the one we hold that says the same. Long answers bring the same objects
 * again, and in a large team it takes a while to compare them.
 */
const found = new WeakMap<object, object>();

export function reuseMap<V extends object>(
  before: ReadonlyMap<string, V>,
  after: V[],
  keyOf: (record: V) => string,
): ReadonlyMap<string, V> {
  const changed: V[] = [];
  const list = after.map((record) => {
    const held = before.get(keyOf(record));
    if (held !== undefined && found.get(record) === held) return held;
    const kept = reuse(held, record);
    if (kept === record) changed.push(record);
    else found.set(record, kept);
    return kept;
  });
  const keys = [...before.keys()];
  if (keys.length !== list.length || list.some((record, index) => keyOf(record) !== keys[index])) {
    return mapOf(list.map((record) => [keyOf(record), record]));
  }
  // What is worked out from these records then looks only at those that changed.
  return changed.reduce((map, record) => put(map, keyOf(record), record), before);
}

function isSameList(a: unknown[], b: unknown[]): boolean {
  return a.length === b.length && a.every((item, index) => item === b[index]);
}

/** How many places an item may have moved, since others came or went above it. */
const NEAR = 10;

/**
 * `after`, with each part of `before` that says the same. For answers of any shape: a list keeps those of its
 * items that didn't change.
 */
export function reuseParts<T>(before: unknown, after: T): T {
  if (Array.isArray(before) && Array.isArray(after)) return reuseItems(before, after) as T;
  if (!isRecord(before) || !isRecord(after)) return (isSame(before, after) ? before : after) as T;
  const keys = Object.keys(after);
  const made: Record<string, unknown> = {};
  for (const key of keys) made[key] = reuseParts(before[key], after[key]);
  const same = keys.length === Object.keys(before).length && isSame(before, made);
  return (same ? before : made) as T;
}

function reuseItems(before: unknown[], after: unknown[]): unknown[] {
  let next = 0;
  const list = after.map((item) => {
    for (let at = next; at < Math.min(next + NEAR, before.length); at++) {
      if (!isSame(before[at], item)) continue;
      next = at + 1;
      return before[at];
    }
    return item;
  });
  return isSameList(before, list) ? before : list;
}

/** Whether two values that came as JSON say the same. Anything else is only the same as itself. */
export function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (Array.isArray(a)) return Array.isArray(b) && hasSameItems(a, b);
  if (!isRecord(a) || !isRecord(b)) return false;
  let told = 0;
  for (const key of Object.keys(a)) {
    if (a[key] !== b[key] && !isSame(a[key], b[key])) return false;
    if (a[key] !== undefined) told += 1;
  }
  // What a check has emptied is undefined, and missing once it comes from the phone's storage.
  const others = Object.keys(b);
  return told === others.length || told === others.filter((key) => b[key] !== undefined).length;
}

/** Thousands of rooms have hundreds of members each: a call for each id would take too long. */
function hasSameItems(a: unknown[], b: unknown[]): boolean {
  if (a.length !== b.length) return false;
  for (let index = 0; index < a.length; index++) {
    if (a[index] !== b[index] && !isSame(a[index], b[index])) return false;
  }
  return true;
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;
}
