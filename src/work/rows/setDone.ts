import type { Todo } from '#/core/records/work';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { useTodoStore } from '../todos';

/** Ticks a task off, or opens it again. Never fails: what went wrong is said in a toast. */
export function useSetDone(task: Todo, onChanged: () => void): (done: boolean) => Promise<void> {
  const workspace = useWorkspaceNow();
  const todos = useTodoStore();
  const toast = useToast();
  const { id, title, recurrence } = task;

  const put = async (status: Todo['status']) => {
    await todos.current().upsert(workspace().api.updateTodo(id, { status }));
    onChanged();
  };
  const reopen = () => put('open').catch(toast.fail);

  return async (done) => {
    if (!done) return reopen();
    const words = recurrence ? `Done for now: “${title}” comes round again` : `Done: ${title}`;
    try {
      await put('done');
      toast.show(words, { duration: 4000, action: { label: 'Undo', onPress: reopen } });
    } catch (error) {
      toast.fail(error);
    }
  };
}
