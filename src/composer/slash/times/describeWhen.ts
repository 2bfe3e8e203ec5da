/*
 * Words a date by its distance from now, by name for the days close by and by month and day for
 * the others.
 */
import { daysAgo, monthAndDay, WEEKDAYS } from '#/core/text/format';

/** "tomorrow 09:00", "Fri 17:30", "Oct 25 08:05" */
export function describeWhen(date: Date, now: Date, withTime = true): string {
  // `daysAgo` counts backwards, so the sign is turned: positive lies ahead.
  const day = describeDay(date, -daysAgo(date, now));
  if (!withTime) return day;
  const [hours, minutes] = [date.getHours(), date.getMinutes()].map((part) => String(part).padStart(2, '0'));
  return `${day} ${hours}:${minutes}`;
}

function describeDay(date: Date, days: number): string {
  if (days === 0) return 'today';
  if (days === 1) return 'tomorrow';
  if (days === -1) return 'yesterday';
  const weekday = WEEKDAYS[date.getDay()]?.slice(0, 3);
  // Seven days ahead would bear today's weekday name, so the date is shown from there on, as for
  // days before yesterday.
  return days >= 2 && days <= 6 && weekday ? weekday : monthAndDay(date);
}
