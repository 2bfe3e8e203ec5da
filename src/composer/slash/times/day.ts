/*
 * Turns a phrase that names a day into the local midnight of that day, or null. Words that count
 * from today are tried first and give a number of days, which `dayAt` adds by the calendar; other
 * phrases are read as written dates. A date without a year gets one from the direction of looking,
 * and each date read is checked against the real calendar before it is returned.
 */
import type { WhenOptions } from './when';
import { dayAt, WEEKDAY_WORDS } from './words';

const NEAR_DAYS: ReadonlyMap<string, number> = new Map([
  ['today', 0],
  ['tod', 0],
  ['tonight', 0],
  ['tomorrow', 1],
  ['tmrw', 1],
  ['tmr', 1],
  ['tmw', 1],
  ['tom', 1],
  ['yesterday', -1],
]);

const MONTHS = [
  'january',
  'february',
  'march',
  'april',
  'may',
  'june',
  'july',
  'august',
  'september',
  'october',
  'november',
  'december',
];

const FRIDAY = 5;

/** A bare hour may follow: "tomorrow 9", "fri 9", "next week 9". */
export function isDayWord(word: string): boolean {
  return NEAR_DAYS.has(word) || WEEKDAY_WORDS.has(word) || word === 'week';
}

/** The month from 0, and -1 for other words. "oct", "octo" and "october" are one month. */
export function monthOf(word: string): number {
  // Two letters could fit several months, so "se" is refused, and "septic" fails because no month
  // starts with it.
  return word.length < 3 ? -1 : MONTHS.findIndex((month) => month.startsWith(word));
}

/** The start of the day that the phrase names. */
export function dayOf(phrase: string, options: WhenOptions): Date | null {
  const days = daysTo(phrase, options);
  return days === null ? dateOf(phrase, options) : dayAt(options.now, days);
}

function daysTo(phrase: string, { now, direction }: WhenOptions): number | null {
  const near = NEAR_DAYS.get(phrase);
  if (near !== undefined) return near;
  const today = now.getDay();
  // Zero or negative: on a Wednesday it is -2, on a Sunday -6, so the week that Sunday closes is
  // still this one.
  const monday = -sinceMonday(today);
  if (phrase === 'eod') return 0;
  // Friday itself gives 0, Saturday 6 and Sunday 5, so this never points back.
  if (phrase === 'eow') return (FRIDAY - today + 7) % 7;
  if (phrase === 'next week') return monday + 7;
  if (phrase === 'last week') return monday - 7;

  // A phrase of other shape leaves `name` empty, which is no weekday, and so falls through to the
  // written dates.
  const [, which, name = ''] = /^(?:(next|this|last|on) )?(\S+)$/.exec(phrase) ?? [];
  const weekday = WEEKDAY_WORDS.get(name);
  if (weekday === undefined) return null;
  const ahead = (weekday - today + 7) % 7;
  // Runs from -7 to -1: on a Wednesday "last fri" is 2 - 7 = -5, and "wed" is a full week back.
  if (direction === 'past' || which === 'last') return ahead - 7;
  const thisWeek = monday + sinceMonday(weekday);
  if (which === 'next') return thisWeek + 7;
  // A day of this week that has passed is refused, not moved to the next week.
  if (which === 'this') return thisWeek < 0 ? null : thisWeek;
  // Today's own weekday gives 0 and means the one in a week.
  return ahead || 7;
}

function sinceMonday(weekday: number): number {
  return (weekday + 6) % 7;
}

function dateOf(phrase: string, options: WhenOptions): Date | null {
  const named = /^(?:([a-z]+) (\d{1,2})|(\d{1,2}) ([a-z]+))(?: (\d{4}))?$/.exec(phrase);
  if (named) {
    // In "oct 20" the month is `before`, which `name` falls back to; in "20 oct" it is the last
    // word.
    const [, before = '', after, first, name = before, year] = named;
    return existing(year, monthOf(name), Number(after ?? first), options);
  }
  const standard = /^(\d{4})-(\d{1,2})-(\d{1,2})$/.exec(phrase);
  if (standard) {
    const [, year, month, day] = standard;
    return existing(year, Number(month) - 1, Number(day), options);
  }
  const numbers = /^(\d{1,2})[/.](\d{1,2})(?:[/.](\d{4}|\d\d))?$/.exec(phrase);
  if (!numbers) return null;
  const [, a, b, year] = numbers;
  const [day, month] = options.dayFirst ? [a, b] : [b, a];
  // "26" becomes "2026"; a missing year stays undefined, for `existing` to choose.
  return existing(year?.padStart(4, '20'), Number(month) - 1, Number(day), options);
}

/** Null for a 31st of April. */
function existing(year: string | undefined, month: number, day: number, options: WhenOptions): Date | null {
  // `Date` rolls over what does not exist: April 31 becomes May 1, whose month differs. The -1 of
  // an unknown month rolls to December and fails the same check.
  const date = new Date(year ? Number(year) : nearestYear(month, day, options), month, day);
  return date.getMonth() === month ? date : null;
}

/** A date without its year is the next one, or the last one when looking back. Today's is today. */
function nearestYear(month: number, day: number, { now, direction }: WhenOptions): number {
  // The days count only within the same month.
  const ahead = month - now.getMonth() || day - now.getDate();
  if (direction === 'past') return now.getFullYear() - (ahead > 0 ? 1 : 0);
  return now.getFullYear() + (ahead < 0 ? 1 : 0);
}
