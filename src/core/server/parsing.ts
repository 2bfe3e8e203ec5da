import { parseChanged } from './changedList';

/** Shorter texts are parsed at once. */
const LONG = 50_000;
/**
 * How many characters of answers are kept: as many as a large team's phone loads whenever the app comes back.
 */
const MOST = 16_000_000;

/** How many levels are left of a text that has too many. Nobody sees what lies so deep. */
const DEEPEST = 100;

interface Held {
  source: string | undefined;
  text: string;
  value: unknown;
}

let recent: Held[] = [];

/**
 * Parses JSON. A phone refuses a text of more than 511 levels: one such message would take all others of its
 * room with it. So the lists and records that lie too deep come out empty.
 */
export function parseJson(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return JSON.parse(withoutDepths(text));
  }
}

function withoutDepths(json: string): string {
  const kept: string[] = [];
  let [depth, from, quoted] = [0, 0, false];
  for (const { 0: sign, index } of json.matchAll(/["[\]{}]|\\./g)) {
    if (sign === '"') quoted = !quoted;
    else if (quoted) continue;
    else if (sign === '[' || sign === '{') {
      if (depth === DEEPEST) kept.push(json.slice(from, index + 1));
      depth += 1;
    } else {
      depth -= 1;
      if (depth === DEEPEST) from = index;
    }
  }
  return kept.join('') + json.slice(from);
}

/**
 * Parses JSON. A phone that comes back to the app asks for everything again, and much of it is as it was: a
 * long text that came before gives the same value, whose thousands of records nobody has to compare. Of a list that
 * came before from the same `source`, only the records are parsed that have changed.
 */
export function parseAgain(text: string, source?: string): unknown {
  if (text.length < LONG) return parseJson(text);
  const known = recent.find((held) => held.text === text);
  const before = source === undefined ? undefined : recent.find((held) => held.source === source);
  const value = known
    ? known.value
    : ((before && parseChanged(before.value, before.text, text)) ?? parseJson(text));
  let left = MOST;
  const others = recent.filter((held) => held !== known && held !== before);
  recent = [{ source, text, value }, ...others].filter((held) => {
    left -= held.text.length;
    return left >= 0;
  });
  return value;
}
