import { useWorkspaceNow } from '#/core/workspace/context';
import { useTodoStore } from './todos';

/** Keeps the task that an agent suggested, or does away with it. Fails only when the server refuses that. */
export function useSuggestion(id: string): (keep: boolean) => Promise<void> {
  const workspace = useWorkspaceNow();
  const todos = useTodoStore();
  return async (keep) => {
    await workspace().api.decideSuggestion(id, keep);
    if (!keep) todos.current().drop(id);
    // A list that doesn't load now does so later by itself.
    else
      await todos
        .current()
        .reload()
        .catch(() => {});
  };
}
