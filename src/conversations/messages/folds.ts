import { useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';

/** Content taller than this folds. */
export const FOLD_ABOVE = 520;

/** So many lines stay below that height even in the largest type, where a line holds so many letters. */
const SHORT = { lines: 10, letters: 20 };

/** Whether a text is surely too short to fold. Most are, and a list scrolls faster that needn't measure them. */
export function isShort(text: string): boolean {
  const linesOf = (line: string) => 1 + Math.floor(line.length / SHORT.letters);
  return text.split('\n').reduce((lines, line) => lines + linesOf(line), 0) <= SHORT.lines;
}

/*
 * Whether a text is long and open is kept by message, not by row: rows are given to other messages, and a
 * message may show in several places. A long one is folded at once when it is drawn again.
 */
const long = new Set<string>();
const open = new Set<string>();
const changes = createBus();

type Fold = 'none' | 'closed' | 'open';

export function useFold(key: string): Fold {
  return useSyncExternalStore(changes.subscribe, () => {
    if (!long.has(key)) return 'none';
    return open.has(key) ? 'open' : 'closed';
  });
}

/** What is open stays long: all of a text may be lower than its beginning, and would fold without end. */
export function foldMeasured(key: string, height: number): void {
  put(long, key, height > FOLD_ABOVE || open.has(key));
}

export function toggleFold(key: string): void {
  put(open, key, !open.has(key));
}

/** Forgets the fold of content that only one place shows, once that place has gone. */
export function forgetFold(key: string): void {
  long.delete(key);
  open.delete(key);
}

function put(set: Set<string>, key: string, present: boolean) {
  if (set.has(key) === present) return;
  if (present) set.add(key);
  else set.delete(key);
  changes.emit();
}
