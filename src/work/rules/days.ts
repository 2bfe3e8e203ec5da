import type { Todo } from '#/core/records/work';
import { formatDate } from '#/ui/dateSheet/moments';

const DAY_MS = 86_400_000;

/** Counts calendar days, so that the days on which clocks change are as long as any other. */
export function dayNumber(time: Date | string): number {
  const date = new Date(time);
  return Math.round(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / DAY_MS);
}

export function isOverdue({ dueAt, allDay, status }: Todo, now: Date): boolean {
  if (!dueAt || status !== 'open') return false;
  return allDay ? dayNumber(dueAt) < dayNumber(now) : Date.parse(dueAt) < now.getTime();
}

/** "Today", "Tomorrow", "Yesterday", "Fri", "Mar 9" */
export function dayLabel(time: Date | string, now: Date): string {
  const days = dayNumber(time) - dayNumber(now);
  if (days === 0) return 'Today';
  if (days === 1) return 'Tomorrow';
  if (days === -1) return 'Yesterday';
  return formatDate(new Date(time), days >= 2 && days <= 6 ? 'shortWeekday' : 'shortDay');
}

/** When a task starts and is due, in as few words as a row has room for. */
export function dateLabel({ startAt, dueAt, allDay }: Todo, now: Date): string {
  if (startAt && dueAt) {
    const due = dayLabel(dueAt, now);
    return dayNumber(startAt) === dayNumber(dueAt) ? due : `${dayLabel(startAt, now)} → ${due}`;
  }
  if (startAt) return `Starts ${dayLabel(startAt, now)}`;
  if (!dueAt) return '';
  return allDay ? dayLabel(dueAt, now) : `${dayLabel(dueAt, now)} ${formatDate(new Date(dueAt), 'time')}`;
}

/** How many days a task takes from its start to its due day. */
export function daysLong({ startAt, dueAt }: Todo): number | null {
  return startAt && dueAt ? Math.max(1, dayNumber(dueAt) - dayNumber(startAt) + 1) : null;
}

/** The day numbers that a task covers. */
export function taskDays({ startAt, dueAt }: Todo): { from: number; to: number } | null {
  const start = startAt ?? dueAt;
  if (!start) return null;
  const from = dayNumber(start);
  return { from, to: Math.max(from, dayNumber(dueAt ?? start)) };
}

/** When something added for that day is due. */
export function dueDefault(preset: 'today' | 'tomorrow', now: Date): string {
  return preset === 'tomorrow' ? at(now, 1, 9) : at(now, 0, 17);
}

export function dueOn(date: Date): { dueAt: string; allDay: true } {
  return { dueAt: at(date, 0, 23, 59), allDay: true };
}

function at(day: Date, later: number, hours: number, minutes = 0): string {
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() + later, hours, minutes).toISOString();
}
