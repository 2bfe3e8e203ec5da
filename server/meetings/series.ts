import type { Meeting } from '#/core/records/meetings';

type Series = Pick<Meeting, 'firstStartsAt' | 'timeZone' | 'repeat' | 'repeatUntil'>;

const DAY_MS = 86_400_000;

/**
 * The first start of a series after a moment; null once there is none any more. It keeps the clock of its
 * zone: a meeting at ten stays at ten when the clocks change.
 */
export function startAfter(series: Series, moment: number): string | null {
  const { firstStartsAt, timeZone, repeat, repeatUntil } = series;
  const first = Date.parse(firstStartsAt);
  if (first > moment) return firstStartsAt;
  if (!repeat) return null;
  const timeOfDay = readingIn(timeZone, first) % DAY_MS;
  const today = readingIn(timeZone, moment);
  for (let day = today - (today % DAY_MS), i = 0; i <= 7; i++, day += DAY_MS) {
    if (repeatUntil && dayName(day) > repeatUntil) return null;
    if (!repeat.days.includes(new Date(day).getUTCDay())) continue;
    const start = instantAt(timeZone, day + timeOfDay);
    if (start > moment) return new Date(start).toISOString();
  }
  return null;
}

/** The day, "YYYY-MM-DD", that a moment falls on in a zone. */
export function dayIn(timeZone: string, moment: string): string {
  return dayName(readingIn(timeZone, Date.parse(moment)));
}

export function isZone(timeZone: string): boolean {
  try {
    return Boolean(new Intl.DateTimeFormat('en', { timeZone }));
  } catch {
    return false;
  }
}

function dayName(reading: number): string {
  return new Date(reading).toISOString().slice(0, 10);
}

/** What the clocks of a zone show, as the moment at which those of UTC show the same. */
function readingIn(timeZone: string, moment: number): number {
  // Swedish writes times as "2027-03-10 11:00:00".
  const shown = new Date(moment).toLocaleString('sv-SE', { timeZone });
  return Date.parse(`${shown.replace(' ', 'T')}Z`);
}

/** The moment at which the clocks of a zone show a reading; an hour later when they skip it. */
export function instantAt(timeZone: string, reading: number): number {
  const [before = 0, after = 0] = [reading - DAY_MS, reading + DAY_MS].map(
    (near) => reading + near - readingIn(timeZone, near),
  );
  return readingIn(timeZone, before) === reading || readingIn(timeZone, after) !== reading ? before : after;
}
