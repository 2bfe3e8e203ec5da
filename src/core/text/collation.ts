/** The one collator: making another costs more than a long sort. */
const phone = new Intl.Collator();

/**
 * Languages that order plain letters one by one, and capital as small ones. Others take some pairs for a letter of its
 * own, such as "ch", or "I" for another letter than "i".
 */
const letterByLetter = /^(?:de|en|es|fr|id|it|ja|ko|nl|pl|pt|ro|ru|sv|uk|zh)\b/.test(
  phone.resolvedOptions().locale,
);
const PLAIN = /^[A-Za-z0-9 -]*$/;

/** Orders names as the phone's language does. Thousands of questions to the phone would be felt, so plain names ask none. */
export function compareNames(a: string, b: string): number {
  if (letterByLetter && PLAIN.test(a) && PLAIN.test(b)) {
    const [one, other] = [a.toLowerCase(), b.toLowerCase()];
    if (one !== other) return one < other ? -1 : 1;
  }
  return phone.compare(a, b);
}

/** By these letters names sort quickly, and nearly in the right order. */
export const lettersOf = (name: string) => name.toLowerCase();
