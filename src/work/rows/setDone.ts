import type { TaskMove, Todo, TodoPatch } from '#/core/records/work';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { stageOf } from '../rules/stages';
import { tick } from '../tick';
import { useTodoStore } from '../todos';

/** Ticks a task off, or opens it again. Never fails: what went wrong is said in a toast. */
export function useSetDone(task: Todo, onChanged: () => void): (done: boolean) => Promise<void> {
  const workspace = useWorkspaceNow();
  const todos = useTodoStore();
  const toast = useToast();
  const { id, title, recurrence, dueAt } = task;

  const put = async (patch: TodoPatch) => {
    const changed = await todos.current().upsert(tick(workspace().api, task, patch));
    onChanged();
    return changed;
  };
  /** The server puts a task that is opened again at the beginning, so it is moved back to where it stood. */
  const undo = async () => {
    // A repeating task may be open again by now, on its next date, and gets its old date back.
    const opened = await put({ status: 'open', ...(recurrence && { dueAt }) });
    if (opened.statusId === task.statusId && stageOf(opened) === stageOf(task)) return;
    await todos.current().upsert(workspace().api.moveTask(id, placeOf(task)));
    onChanged();
  };

  return async (done) => {
    if (!done) {
      await put({ status: 'open' }).catch(toast.fail);
      return;
    }
    const words = recurrence ? `Done for now: “${title}” comes round again` : `Done: ${title}`;
    try {
      await put({ status: 'done' });
      toast.show(words, {
        duration: 4000,
        belowSheets: true,
        action: { label: 'Undo', onPress: () => undo().catch(toast.fail) },
      });
    } catch (error) {
      toast.fail(error);
    }
  };
}

/** What moves a task back to where it stood, with what it needed there. */
function placeOf(task: Todo): TaskMove {
  const { statusId, blocked } = task;
  return {
    ...(statusId ? { statusId } : { stage: stageOf(task) }),
    ...(blocked && { blocked: { needs: blocked.needs ?? '', onMemberId: blocked.onMemberId } }),
  };
}
