import type { BudgetPeriod } from '#/core/records/usage';
import { badRequest } from '../http/refusal';

const QUARTER_MS = 15 * 60_000;

type DayOf = (moment: string | number) => string;

/** Making one takes far longer than using it. */
const known = new Map<string, DayOf>();

/** Reads moments as the days of a time zone, written "YYYY-MM-DD". */
export function daysIn(timeZone: string): DayOf {
  const dayOf = known.get(timeZone) ?? newDays(timeZone);
  known.set(timeZone, dayOf);
  return dayOf;
}

function newDays(timeZone: string): DayOf {
  try {
    const parts = { year: 'numeric', month: '2-digit', day: '2-digit' } as const;
    const format = new Intl.DateTimeFormat('en-CA', { timeZone, ...parts });
    return (moment) => format.format(typeof moment === 'string' ? Date.parse(moment) : moment);
  } catch {
    throw badRequest(`Nobody knows the time zone ${timeZone}.`);
  }
}

export function addDays(day: string, count: number): string {
  const date = new Date(day);
  date.setUTCDate(date.getUTCDate() + count);
  return date.toISOString().slice(0, 10);
}

/** Every day from the first to the last, both included. */
export function daysBetween(from: string, to: string): string[] {
  const days: string[] = [];
  for (let day = from; day <= to; day = addDays(day, 1)) days.push(day);
  return days;
}

/** The moments at which the period around `now` began and at which the next one begins. */
export function periodAround(
  now: number,
  period: BudgetPeriod,
  timeZone: string,
): [from: string, to: string] {
  const today = daysIn(timeZone)(now);
  const sinceMonday = (new Date(today).getUTCDay() + 6) % 7;
  const first = { day: today, week: addDays(today, -sinceMonday), month: `${today.slice(0, 7)}-01` }[period];
  const next = {
    day: addDays(first, 1),
    week: addDays(first, 7),
    month: `${addDays(first, 31).slice(0, 7)}-01`,
  }[period];
  return [startOf(first, timeZone), startOf(next, timeZone)];
}

/** The first quarter of an hour that falls on a day: where clocks change at midnight, there is no 00:00. */
function startOf(day: string, timeZone: string): string {
  const dayOf = daysIn(timeZone);
  // The zones furthest east begin a day fourteen hours early.
  let moment = Date.parse(day) - 14 * 4 * QUARTER_MS;
  while (dayOf(moment) < day) moment += QUARTER_MS;
  return new Date(moment).toISOString();
}
