import type { Recurrence, Todo } from '#/core/records/work';

type Repeating = Pick<Todo, 'status' | 'recurrence' | 'dueAt' | 'completedAt'>;

/** When a repeating task that is done is due again. */
export function nextDue({ status, recurrence, dueAt, completedAt }: Repeating): string | null {
  if (status !== 'done' || !recurrence || !dueAt || !completedAt) return null;
  let next = dayAfter(new Date(dueAt), recurrence);
  while (next.toISOString() <= completedAt) next = dayAfter(next, recurrence);
  return next.toISOString();
}

/** The same time of day on the next day that the rule names. */
function dayAfter(due: Date, { freq, weekdays = [] }: Recurrence): Date {
  const next = new Date(due);
  if (freq === 'monthly') {
    next.setMonth(next.getMonth() + 1);
    // The 31st of a month that has none falls on its last day.
    if (next.getDate() !== due.getDate()) next.setDate(0);
    return next;
  }
  const named = weekdays.length > 0 ? weekdays : [due.getDay()];
  do next.setDate(next.getDate() + 1);
  while (freq === 'weekly' && !named.includes(next.getDay()));
  return next;
}
