import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import type { Todo } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useTodoStore } from '../todos';

/**
 * Tells the server that the member has seen what is new in the task on their screen, and again when they leave it, for
 * what came last. `task` is absent until everything around it is there.
 */
export function useSeen(task: Todo | undefined): void {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const store = useTodoStore();
  const id = useIsFocused() ? task?.id : undefined;
  const news = id && task?.unread ? task.updatedAt : undefined;

  const isUnread = (taskId: string) => store.current().todos.get(taskId)?.unread;
  const tell = useEffectEvent(async (seenId: string) => {
    try {
      await api.todoSeen(seenId);
      if (!isUnread(seenId)) return;
      await store.current().upsert(api.todoDetail(seenId).then(({ todo }) => todo));
    } catch {
      // The next visit tells the server.
    }
  });
  useEffect(() => {
    if (id && news) tell(id);
  }, [id, news]);
  useEffect(() => (id ? () => void tell(id) : undefined), [id]);
}
