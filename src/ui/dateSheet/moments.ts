import { clock } from '#/core/text/format';
import { languageTag } from '#/platform/locale';

export interface TimeOfDay {
  hours: number;
  minutes: number;
}

export function sameDay(a: Date, b: Date): boolean {
  return a.getFullYear() === b.getFullYear() && a.getMonth() === b.getMonth() && a.getDate() === b.getDate();
}

function daysAhead(now: Date, days: number, hours = 0, minutes = 0): Date {
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + days, hours, minutes);
}

// Each takes the present time as an argument: what is drawn with `useNow` then follows the clock.

export function tomorrowAt(now: Date, hours: number, minutes = 0): Date {
  return daysAhead(now, 1, hours, minutes);
}

/** The next such weekday after today. 0 is Sunday. */
export function nextWeekday(now: Date, weekday: number, hours: number, minutes = 0): Date {
  const days = (weekday - now.getDay() + 7) % 7;
  return daysAhead(now, days || 7, hours, minutes);
}

/** "Tomorrow 9:00 AM", "Fri, Mar 6 5:00 PM" */
export function describe(at: Date, now: Date, withTime = true): string {
  const day = describeDay(at, now);
  return withTime ? `${day} ${clock(at)}` : day;
}

function describeDay(at: Date, now: Date): string {
  if (sameDay(at, daysAhead(now, 0))) return 'Today';
  if (sameDay(at, daysAhead(now, 1))) return 'Tomorrow';
  return formatDate(at, at.getFullYear() === now.getFullYear() ? 'day' : 'dayAndYear');
}

const SHAPES = {
  day: { weekday: 'short', day: 'numeric', month: 'short' },
  dayAndYear: { weekday: 'short', day: 'numeric', month: 'short', year: 'numeric' },
  shortDay: { day: 'numeric', month: 'short' },
  longDay: { day: 'numeric', month: 'long' },
  fullDay: { weekday: 'long', day: 'numeric', month: 'long' },
  fullDayAndYear: { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' },
  weekday: { weekday: 'narrow' },
  shortWeekday: { weekday: 'short' },
  longWeekday: { weekday: 'long' },
  time: { hour: 'numeric', minute: '2-digit' },
  longTime: { hour: '2-digit', minute: '2-digit' },
  shortMonth: { month: 'short' },
  month: { month: 'long', year: 'numeric' },
} as const satisfies Record<string, Intl.DateTimeFormatOptions>;

const formats = new Map<string, Intl.DateTimeFormat>();

/**
 * In the phone's language, and in its time zone unless another is given. The formats are kept: a month needs dozens,
 * and each takes long to make.
 */
export function formatDate(date: Date, shape: keyof typeof SHAPES, timeZone?: string): string {
  const locale = languageTag();
  const key = `${locale} ${shape} ${timeZone}`;
  const format =
    formats.get(key) ?? new Intl.DateTimeFormat(locale, { ...SHAPES[shape], timeZone, calendar: 'gregory' });
  formats.set(key, format);
  return format.format(date);
}

/** The month's days, and how many cells stay empty before the first of them. */
export function monthGrid(month: Date, firstWeekday: number): { empty: number; days: Date[] } {
  const year = month.getFullYear();
  const index = month.getMonth();
  const length = new Date(year, index + 1, 0).getDate();
  return {
    empty: (new Date(year, index, 1).getDay() - firstWeekday + 7) % 7,
    days: Array.from({ length }, (_, day) => new Date(year, index, day + 1)),
  };
}

/** The times of a day, every `step` minutes from midnight. */
export function timeSlots(step: number): TimeOfDay[] {
  return Array.from({ length: Math.ceil(1440 / step) }, (_, slot) => ({
    hours: Math.floor((slot * step) / 60),
    minutes: (slot * step) % 60,
  }));
}

/** A day without a time means its morning, or its late evening where times don't count. */
export function momentOf(day: Date | null, time: TimeOfDay | null, withTime: boolean): Date | null {
  if (!day) return null;
  const { hours, minutes } = withTime ? (time ?? { hours: 9, minutes: 0 }) : { hours: 23, minutes: 0 };
  return new Date(day.getFullYear(), day.getMonth(), day.getDate(), hours, minutes);
}
