import { useState, useSyncExternalStore } from 'react';

/** Something that changes while the app runs, as it stands now and with word of each change. */
export interface Source<T> {
  current(this: void): T;
  subscribe(this: void, listener: () => void): () => void;
}

/** The whole source. Draws the caller again with every change. */
export function useSource<T>({ subscribe, current }: Source<T>): T {
  return useSyncExternalStore(subscribe, current, current);
}

/**
 * One part of the source. The caller is drawn again only when that part changes. The selector may build a
 * list or an object: one with the same items counts as unchanged.
 */
export function useSourceValue<T, V>(source: Source<T>, selector: (whole: T) => V): V {
  const [keepSame] = useState(() => sameWhileEqual<V>());
  const read = () => keepSame(selector(source.current()));
  return useSyncExternalStore(source.subscribe, read, read);
}

function sameWhileEqual<T>(): (next: T) => T {
  let last: { value: T } | undefined;
  return (next) => {
    if (!last || !sameItems(last.value, next)) last = { value: next };
    return last.value;
  };
}

function sameItems(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (Array.isArray(a) && Array.isArray(b)) {
    return a.length === b.length && a.every((item, index) => Object.is(item, b[index]));
  }
  if (!isPlain(a) || !isPlain(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => key in b && Object.is(a[key], b[key]));
}

function isPlain(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return false;
  return Object.getPrototypeOf(value) === Object.prototype;
}
