import type { NewTodo, Recurrence } from '#/core/records/work';
import type { ParsedWhen } from '../slash/times/when';

const WEEKDAYS = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'];

/** "every weekday", "every Monday, Thursday" */
export function recurrenceWords({ freq, weekdays = [] }: Recurrence): string {
  if (freq === 'daily') return 'every day';
  if (freq === 'monthly') return 'every month';
  if ([...weekdays].sort().join() === '1,2,3,4,5') return 'every weekday';
  return `every ${weekdays.map((day) => WEEKDAYS[day]).join(', ')}`;
}

/** When a new to-do is due. Without a time of day it is due all day. */
export function dueFields(due: ParsedWhen | undefined): Pick<NewTodo, 'dueAt' | 'allDay'> {
  if (!due) return {};
  const { at, hasTime } = due;
  const time = hasTime ? at : new Date(at.getFullYear(), at.getMonth(), at.getDate(), 23);
  return { dueAt: time.toISOString(), allDay: !hasTime };
}
