import { useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';

/** Content taller than this folds. */
export const FOLD_ABOVE = 520;

/** That many lines stay below it, also in the largest letters, of which this many fit into a line. */
const SHORT = { lines: 10, letters: 20 };

/** Whether a text is surely too short to fold. Most are, and a list scrolls faster that needn't measure them. */
export function isShort(text: string): boolean {
  const linesOf = (line: string) => 1 + Math.floor(line.length / SHORT.letters);
  return text.split('\n').reduce((lines, line) => lines + linesOf(line), 0) <= SHORT.lines;
}

/*
 * Kept by message and not by row: a message stays open when its row goes to another one or is scrolled away,
 * and in every place that shows it. That it is long is known before it is laid out a second time.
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

export function foldMeasured(key: string, height: number): void {
  put(long, key, height > FOLD_ABOVE);
}

export function toggleFold(key: string): void {
  put(open, key, !open.has(key));
}

/** For a fold that belongs to one place only, once that has gone. */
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
