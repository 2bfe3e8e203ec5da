import { dayOf, isDayWord, monthOf } from './day';
import { readDuration } from './duration';
import { type ClockTime, clockOf, dayAt, normalizeWords } from './words';

/** `at` is local. Without a time of day it is the day's start, and each command knows what such a day means. */
export interface ParsedWhen {
  at: Date;
  hasTime: boolean;
}

export interface WhenOptions {
  now: Date;
  /** "past" looks back from now; else times lie ahead. */
  direction?: 'past';
  /** 3/4 is the third of April. */
  dayFirst?: boolean;
}

const USUAL_CLOCKS: ReadonlyMap<string, ClockTime> = new Map([
  ['tonight', { hours: 20, minutes: 0 }],
  ['eod', { hours: 17, minutes: 0 }],
  ['eow', { hours: 17, minutes: 0 }],
]);

/** Reads "tomorrow 9am", "Fri", "in 2h", "Oct 25 at noon": the whole text is one time, or it is none. */
export function parseWhen(text: string, options: WhenOptions): ParsedWhen | null {
  // Somebody who writes "call Tom" means a person, not "tom" for tomorrow.
  if (/\bTom\b/.test(text)) return null;
  const words = normalizeWords(text);
  return readDuration(words, options) ?? onTheCalendar(words, options);
}

/** The moment meant, when a day without a time means `clock`. */
export function momentOf({ at, hasTime }: ParsedWhen, clock: ClockTime): Date {
  return hasTime ? at : dayAt(at, 0, clock);
}

function onTheCalendar(words: string[], options: WhenOptions): ParsedWhen | null {
  const taken = takeClock(words);
  if (!taken) return null;
  const phrase = taken.rest.join(' ');
  const clock = taken.clock ?? USUAL_CLOCKS.get(phrase);
  if (!phrase) return clock ? { at: nearest(clock, options), hasTime: true } : null;
  const day = dayOf(phrase, options);
  return day && { at: dayAt(day, 0, clock), hasTime: Boolean(clock) };
}

/** The time of day, and the words of the date. */
function takeClock(words: string[]): { clock?: ClockTime; rest: string[] } | null {
  for (const [index, word] of words.entries()) {
    const [before = '', next = ''] = [words[index - 1], words[index + 1]];
    const announced = word === 'at' && next !== '';
    const hour = announced ? next : word;
    const clock = clockOf(hour, announced || (isDayWord(before) && monthOf(next) < 0));
    if (clock) {
      const rest = words.filter((_, other) => other !== index && !(announced && other === index + 1));
      return { clock: rest.includes('tonight') && /\d$/.test(hour) ? inTheEvening(clock) : clock, rest };
    }
    if (announced) return null;
  }
  return { rest: words };
}

/** "tonight at 9" is 9pm, and at 12 is midnight: the day's 24th hour. */
function inTheEvening({ hours, minutes }: ClockTime): ClockTime {
  return { hours: hours >= 5 && hours <= 12 ? hours + 12 : hours, minutes };
}

/** A time without a day is the next such time, or the last one when looking back. */
function nearest(clock: ClockTime, { now, direction }: WhenOptions): Date {
  const today = dayAt(now, 0, clock);
  if (direction === 'past') return today > now ? dayAt(now, -1, clock) : today;
  return today > now ? today : dayAt(now, 1, clock);
}
