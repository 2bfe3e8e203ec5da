/*
 * Reads a repeating schedule from words and works out when it first runs. The clock time is taken
 * out of the words first, and what remains must be a pattern as a whole, or the result is null.
 * The first run is later than `now`, and it uses the usual morning hour when no time was named.
 */
import type { Recurrence } from '#/core/records/work';
import { type ClockTime, clockOf, dayAt, MORNING, normalizeWords, WEEKDAY_WORDS } from './words';

export interface ParsedRecurrence {
  recurrence: Recurrence;
  /** Missing when the words named none. */
  time?: ClockTime;
  first: Date;
}

const FILLERS = ['and', 'every', 'on', 'each'];
const WORKDAYS = [1, 2, 3, 4, 5];

/** Reads "monday 9am", "mon, wed and fri at 8:30", "weekdays", "month". */
export function parseRecurrence(text: string, now: Date): ParsedRecurrence | null {
  const words = normalizeWords(text).filter((word) => !FILLERS.includes(word));
  const at = words.indexOf('at');
  // Without "at" a bare number is no time: the 9 of "monday 9" stays in the pattern, which then
  // fails.
  const position = at < 0 ? words.findIndex((word) => clockOf(word, false)) : at + 1;
  const time = clockOf(words[position] ?? '', at >= 0) ?? undefined;
  // An "at" with nothing after it, or with a word that is no time, refuses the text.
  if (at >= 0 && !time) return null;
  const pattern = words.filter((_, index) => index !== position && index !== at);
  const recurrence = repeat(pattern, now.getDay());
  // `time` is passed on as undefined so that callers can tell the morning default from a named
  // time.
  return recurrence && { recurrence, time, first: firstRun(recurrence, time ?? MORNING, now) };
}

function repeat(words: string[], today: number): Recurrence | null {
  switch (words.join(' ')) {
    case 'day':
    case 'days':
    case 'daily':
      return { freq: 'daily' };
    case 'weekday':
    case 'weekdays':
    case 'workday':
    case 'workdays':
      return { freq: 'weekly', weekdays: WORKDAYS };
    case 'week':
    case 'weekly':
      // "week" repeats on the weekday of `now`.
      return { freq: 'weekly', weekdays: [today] };
    case 'month':
    case 'monthly':
      return { freq: 'monthly' };
  }
  // The word is tried whole before its plural "s" is cut, as in "wednesdays".
  const weekdays = words.map((word) => WEEKDAY_WORDS.get(word) ?? WEEKDAY_WORDS.get(word.replace(/s$/, '')));
  const known = weekdays.filter((weekday) => weekday !== undefined);
  // One unknown word refuses the lot, and so does a time alone, which leaves no words.
  if (!words.length || known.length < words.length) return null;
  // Repeated days count once, in number order: "fri wed and mon, mon" gives 1, 3, 5.
  return { freq: 'weekly', weekdays: [...new Set(known)].sort((a, b) => a - b) };
}

function firstRun({ freq, weekdays }: Recurrence, time: ClockTime, now: Date): Date {
  const today = dayAt(now, 0, time);
  if (freq === 'monthly') {
    if (today > now) return today;
    return new Date(now.getFullYear(), now.getMonth() + 1, now.getDate(), time.hours, time.minutes);
  }
  // Eight days, from today to the same weekday next week: on a Wednesday at 14:00, "wednesdays" at
  // 9:00 is first met at index 7. Daily has no weekdays, so the first later time fits.
  const days = Array.from({ length: 8 }, (_, ahead) => dayAt(now, ahead, time));
  return days.find((day) => day > now && (weekdays?.includes(day.getDay()) ?? true)) ?? today;
}
