/** Orders names as the phone's language does. The one collator: making another costs more than a long sort. */
export const compareNames = new Intl.Collator().compare;

/** Comes near that order, and is quick. */
export function compareLetters(a: string, b: string): number {
  const [one, other] = [a.toLowerCase(), b.toLowerCase()];
  return one < other ? -1 : Number(one > other);
}
