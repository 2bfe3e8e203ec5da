import { memoized } from '#/core/memoized';
import type { BudgetMetric } from '#/core/records/usage';
import { languageTag } from '#/platform/locale';

const signIn = memoized((locale: string) => new Intl.NumberFormat(locale).format(1.5).charAt(1));

/** What the phone's keypad has for the point in "2.5". */
const decimalSign = () => signIn(languageTag());

/** From "0" to "9" as they are written here: a keypad may have no others. */
const digitsIn = memoized((locale: string) => {
  const { format } = new Intl.NumberFormat(locale);
  return [0, 1, 2, 3, 4, 5, 6, 7, 8, 9].map((digit) => format(digit));
});

/** A limit as it stands in its field. */
export function writeLimit(limit: number): string {
  return String(limit).replace('.', decimalSign());
}

/** What a limit can consist of: digits, and a decimal sign or a point. */
export function cleanLimit(typed: string): string {
  const digits = digitsIn(languageTag());
  return [...typed]
    .map((character) => (digits.includes(character) ? digits.indexOf(character) : character))
    .filter((character) => /[\d.]/.test(String(character)) || character === decimalSign())
    .join('');
}

/** The limit that a field holds, or nothing when a budget can't have it. */
export function readLimit(typed: string, metric: BudgetMetric): number | undefined {
  // "1.200" is one thousand two hundred where the comma is the decimal sign, and a budget of 1.2 would stop everybody.
  if (decimalSign() !== '.' && /\.\d{3}$/.test(typed)) return undefined;
  const limit = Number(typed.replace(decimalSign(), '.'));
  const valid = Number.isFinite(limit) && limit > 0 && (metric !== 'runs' || Number.isInteger(limit));
  return valid ? limit : undefined;
}
