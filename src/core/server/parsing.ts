/** Shorter texts are parsed at once. */
const LONG = 50_000;
/** How many characters are kept: what a large team is told whenever its app comes back. */
const MOST = 16_000_000;

let recent: { text: string; value: unknown }[] = [];

/**
 * Parses JSON. A phone that comes back to the app asks for everything again, and much of it is as it was: a
 * long text that came before gives the same value, whose thousands of records nobody has to compare.
 */
export function parseAgain(text: string): unknown {
  if (text.length < LONG) return JSON.parse(text);
  const known = recent.find((held) => held.text === text);
  const value = known ? known.value : JSON.parse(text);
  let left = MOST;
  recent = [{ text, value }, ...recent.filter((held) => held !== known)].filter((held) => {
    left -= held.text.length;
    return left >= 0;
  });
  return value;
}
