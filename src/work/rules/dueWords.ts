/*
 * Words for when a task is due and how often it comes back. Days are told apart by calendar day in
 * local time, and the time of day follows unless the task is due all day.
 */
import type { Recurrence } from '#/core/records/work';
import { formatDate } from '#/ui/dateSheet/moments';
import { dayNumber } from './days';

/** In the order of a recurrence's numbers: 0 is Sunday. */
export const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

/** "Today 5:00 PM", "Friday 9:00 AM", and without the time for what is due all day. */
export function formatDue(time: string | null | undefined, allDay: boolean, now: Date): string {
  if (!time) return '';
  const date = new Date(time);
  const day = dueDay(date, dayNumber(date) - dayNumber(now));
  return allDay ? day : `${day} ${formatDate(date, 'time')}`;
}

export function formatWhen(time: string | null | undefined, now: Date): string {
  return formatDue(time, false, now);
}

function dueDay(date: Date, daysAhead: number): string {
  if (daysAhead === 0) return 'Today';
  if (daysAhead === 1) return 'Tomorrow';
  if (daysAhead === -1) return 'Yesterday';
  // Seven days ahead would have today's own weekday, so from there on, and for days before
  // yesterday, the date is given.
  return formatDate(date, daysAhead >= 2 && daysAhead <= 6 ? 'longWeekday' : 'day');
}

export function describeRecurrence(rule: Recurrence | null | undefined): string {
  if (!rule) return '';
  if (rule.freq === 'daily') return 'Every day';
  if (rule.freq === 'monthly') return 'Every month';
  const days = rule.weekdays ?? [];
  // Sorts a copy, because `sort` changes the array it is called on. [5, 1, 2, 3, 4] counts as
  // every weekday too.
  if ([...days].sort().join() === '1,2,3,4,5') return 'Every weekday';
  return `Every ${days.map((day) => WEEKDAYS[day]).join(', ')}`;
}
