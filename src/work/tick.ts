import type { Todo, TodoPatch } from '#/core/records/work';
import type { Api } from '#/core/server/api';
import { createTries } from '#/core/workspace/once';

const once = createTries<null>();

/**
 * Changes a task with a patch that ticks it off or opens it again. When only the answer got lost, the phone finds
 * out: told of a failure, the person would press again, which takes the tick back, or skips a repeating task's next
 * date. `before` is the task as it was pressed.
 */
export function tick(
  api: Pick<Api, 'todoDetail' | 'updateTodo'>,
  before: Pick<Todo, 'id'> & Partial<Todo>,
  patch: TodoPatch,
): Promise<Todo> {
  const { id, dueAt, recurrence } = before;
  /** A repeating task that was ticked off is open again at once, on its next date. */
  const isDone = (now: Todo) => now.status === 'done' || (Boolean(recurrence) && now.dueAt !== dueAt);
  return once({
    asked: JSON.stringify([id, dueAt, patch]),
    note: null,
    look: async () => {
      const { todo: now } = await api.todoDetail(id);
      return isDone(now) === (patch.status === 'done') ? now : undefined;
    },
    make: () => api.updateTodo(id, patch),
  });
}
