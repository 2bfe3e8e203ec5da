import { memoized } from '#/core/memoized';
import { languageTag } from '#/platform/locale';

/**
 * Agents may give a word, nothing or infinity for a number. That counts as missing: on a phone, a drawing
 * made with such a number ends the app.
 */
export function numberOf(value: unknown): number | undefined {
  return typeof value === 'number' && Math.abs(value) < 1e15 ? value : undefined;
}

/** How much of the whole a part is, from 0 to 100. */
export function percentOf(part: unknown, whole: number): number {
  const share = ((numberOf(part) ?? 0) / whole) * 100;
  return Math.min(100, Math.max(0, share || 0));
}

const formatIn = memoized((locale: string) => new Intl.NumberFormat(locale));
const dollarsIn = memoized(
  (locale: string) =>
    new Intl.NumberFormat(locale, {
      style: 'currency',
      currency: 'USD',
      minimumFractionDigits: 0,
      maximumFractionDigits: 0,
    }),
);

/** What an agent has entered, as it reads: the digits of numbers are grouped, a missing entry is empty. */
export function readable(entry: unknown, format?: string): string {
  if (typeof entry !== 'number') return String(entry ?? '');
  if (format === 'currency') return dollarsIn(languageTag()).format(entry);
  return format === 'percent' ? `${entry}%` : formatIn(languageTag()).format(entry);
}
