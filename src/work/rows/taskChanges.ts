/*
 * Gives a row two actions on its task: ticking it off or opening it again, and answering an
 * agent's suggestion. Both wait for the server before they call `onChanged`, so the caller's lists
 * load again only after a success.
 */
import type { Todo } from '#/core/records/work';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { useSuggestion } from '../suggestion';
import { useTodoStore } from '../todos';

/** What a row does to its task. Nothing here fails: what went wrong is said in a toast. */
export function useTaskChanges(task: Todo, onChanged: () => void) {
  const workspace = useWorkspaceNow();
  const todos = useTodoStore();
  const toast = useToast();
  const decide = useSuggestion(task.id);
  const { id, title, recurrence } = task;

  // Rejects when the update does, which skips `onChanged`. Each caller has to catch it.
  const put = async (status: Todo['status']) => {
    await todos.current().upsert(workspace().api.updateTodo(id, { status }));
    onChanged();
  };
  // Catches for itself, so it can also be handed to the toast as the action of Undo.
  const reopen = () => put('open').catch(toast.fail);

  const setDone = async (done: boolean) => {
    if (!done) return reopen();
    const words = recurrence ? `Done for now: “${title}” comes round again` : `Done: ${title}`;
    try {
      await put('done');
      toast.show(words, { duration: 4000, action: { label: 'Undo', onPress: reopen } });
    } catch (error) {
      toast.fail(error);
    }
  };

  // `kept` is false when the suggestion is turned down; `onChanged` follows either answer.
  const keep = async (kept: boolean) => {
    try {
      await decide(kept);
      onChanged();
    } catch (error) {
      toast.fail(error);
    }
  };

  return { setDone, keep };
}
