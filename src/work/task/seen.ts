import { useIsFocused } from 'expo-router';
import { useEffect, useEffectEvent, useRef } from 'react';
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

  /** The server was told, and hasn't called the task read since: should it never do so, telling it would never end. */
  const told = useRef(false);

  const isUnread = (taskId: string) => store.current().todos.get(taskId)?.unread;
  const tell = useEffectEvent(async (seenId: string) => {
    told.current = true;
    try {
      await api.todoSeen(seenId);
      if (isUnread(seenId)) await store.current().upsert(api.todoDetail(seenId).then(({ todo }) => todo));
      told.current = isUnread(seenId) === true;
    } catch {
      // Whatever comes next tells the server, or the next visit.
      told.current = false;
    }
  });
  useEffect(() => {
    told.current = false;
    return id ? () => void tell(id) : undefined;
  }, [id]);
  useEffect(() => {
    if (id && news && !told.current) tell(id);
  }, [id, news]);
}
