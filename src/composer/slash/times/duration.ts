import type { ParsedWhen, WhenOptions } from './when';
import { dayAt } from './words';

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const UNIT_MS: ReadonlyMap<string, number> = new Map([
  ['m', MINUTE],
  ['h', HOUR],
  ['d', DAY],
  ['w', 7 * DAY],
]);

const UNIT_WORDS: ReadonlyMap<string, string> = new Map(
  [
    ['m', 'min', 'mins', 'minute', 'minutes'],
    ['h', 'hr', 'hrs', 'hour', 'hours'],
    ['d', 'day', 'days'],
    ['w', 'wk', 'wks', 'week', 'weeks'],
  ].flatMap(([unit = '', ...words]) => [unit, ...words].map((word) => [word, unit] as const)),
);

/** Reads "2h" and "in 2 hours" from now on, "2h", "2 hours" and "2 hours ago" when looking back. */
export function readDuration(words: string[], { now, direction }: WhenOptions): ParsedWhen | null {
  const past = direction === 'past';
  const begun = !past && words[0] === 'in';
  const ended = past && words.at(-1) === 'ago';
  const length = words.slice(begun ? 1 : 0, ended ? -1 : undefined);
  const compact = length.length === 1 ? length[0] : past || begun ? shortForm(length) : undefined;
  const ms = compact && compactDuration(compact);
  if (!ms) return null;
  const hasTime = /[mh]$/.test(compact);
  const at = hasTime ? new Date(now.getTime() + (past ? -ms : ms)) : dayAfter(now, past ? -ms : ms);
  return Number.isNaN(at.getTime()) ? null : { at, hasTime };
}

/** "2 hours" is "2h", "an hour" is "1h". */
function shortForm([amount = '', word = '', ...more]: string[]): string | undefined {
  const unit = UNIT_WORDS.get(word);
  const count = /^an?$/.test(amount) ? '1' : amount;
  return unit && !more.length && /^\d+$/.test(count) ? count + unit : undefined;
}

/** The milliseconds of "90m", "1h30m" or "2d". */
export function compactDuration(word: string): number | null {
  if (!/^(?:\d+[mhdw])+$/.test(word)) return null;
  const parts = Array.from(word.matchAll(/(\d+)(.)/g));
  return (
    parts.reduce((sum, [, count, unit = '']) => sum + Number(count) * (UNIT_MS.get(unit) ?? 0), 0) || null
  );
}

/** By the clock on the wall, so that a day from now is tomorrow also where the clocks change. */
function dayAfter(now: Date, ms: number): Date {
  const [year, month, day] = [now.getFullYear(), now.getMonth(), now.getDate()];
  return dayAt(new Date(year, month, day, now.getHours(), now.getMinutes(), 0, ms));
}
