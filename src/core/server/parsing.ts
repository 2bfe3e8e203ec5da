import { parseChanged } from './changedList';

/** Shorter texts are parsed at once. */
const LONG = 50_000;
/** How many characters are kept: what a large team is told whenever its app comes back. */
const MOST = 16_000_000;

interface Held {
  source: string | undefined;
  text: string;
  value: unknown;
}

let recent: Held[] = [];

/**
 * Parses JSON. A phone that comes back to the app asks for everything again, and much of it is as it was: a
 * long text that came before gives the same value, whose thousands of records nobody has to compare. Of a list that
 * came before from the same `source`, only the records are parsed that have changed.
 */
export function parseAgain(text: string, source?: string): unknown {
  if (text.length < LONG) return JSON.parse(text);
  const known = recent.find((held) => held.text === text);
  const before = source === undefined ? undefined : recent.find((held) => held.source === source);
  const value = known
    ? known.value
    : ((before && parseChanged(before.value, before.text, text)) ?? JSON.parse(text));
  let left = MOST;
  const others = recent.filter((held) => held !== known && held !== before);
  recent = [{ source, text, value }, ...others].filter((held) => {
    left -= held.text.length;
    return left >= 0;
  });
  return value;
}
