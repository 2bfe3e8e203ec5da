export interface ClockTime {
  /** 0 to 23 */
  hours: number;
  minutes: number;
}

/** What a day without a time means to most commands. */
export const MORNING: ClockTime = { hours: 9, minutes: 0 };

/** The number that a `Date` has for each weekday: 0 is Sunday. */
export const WEEKDAY_WORDS: ReadonlyMap<string, number> = new Map(
  [
    ['sun', 'sunday'],
    ['mon', 'monday'],
    ['tue', 'tues', 'tuesday'],
    ['wed', 'weds', 'wednesday'],
    ['thu', 'thur', 'thurs', 'thursday'],
    ['fri', 'friday'],
    ['sat', 'saturday'],
  ].flatMap((names, weekday) => names.map((name) => [name, weekday] as const)),
);

const NAMED_CLOCKS: ReadonlyMap<string, number> = new Map([
  ['noon', 12],
  ['midday', 12],
  ['midnight', 0],
]);

/** "Fri, 25th Oct 5 P.M." gives "fri", "25", "oct" and "5pm". */
export function normalizeWords(text: string): string[] {
  return text
    .toLowerCase()
    .replace(/,/g, ' ')
    .replace(/(?<!\S)(\d{1,2}(?::\d\d)?)\s+([ap])(?:m|\.m\.)(?!\S)/g, '$1$2m')
    .split(/\s+/)
    .filter(Boolean)
    .map((word) => word.replace(/^(\d+)(?:st|nd|rd|th)$/, '$1'));
}

/** Reads "noon", "5p", "5:30pm" and "17:30", and "9" only where a bare hour may count. */
export function clockOf(word: string, bareHour: boolean): ClockTime | null {
  const named = NAMED_CLOCKS.get(word);
  if (named !== undefined) return { hours: named, minutes: 0 };
  const [, hour, minute, half] = /^(\d{1,2})(?::(\d\d))?(?:([ap])m?)?$/.exec(word) ?? [];
  if (!hour || !(minute || half || bareHour)) return null;
  const hours = Number(hour);
  const minutes = Number(minute ?? 0);
  if (minutes > 59 || hours > (half ? 12 : 23) || (half && hours === 0)) return null;
  return { hours: half ? (hours % 12) + (half === 'p' ? 12 : 0) : hours, minutes };
}

/**
 * The day that is `days` after `date`, at its start or a time of day. Counted by the calendar: where the
 * clocks change, days have 23 or 25 hours.
 */
export function dayAt(date: Date, days = 0, { hours, minutes }: ClockTime = { hours: 0, minutes: 0 }): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days, hours, minutes);
}
