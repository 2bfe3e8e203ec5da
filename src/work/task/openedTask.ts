import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { type Loaded, useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import type { TaskDetail } from '#/core/records/work';
import { onAcceptedEvent, onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useOnceKnown } from '#/core/workspace/onceKnown';
import { CALM } from '../taskNews';
import { useTodoStore, useTodosValue } from '../todos';
import { taskAccess } from './access';
import { useSeen } from './seen';
import type { TaskContext, TaskSheet } from './taskContext';
import { useTaskOps } from './taskOps';

interface OpenedTask {
  /** For the sections and sheets; absent while nothing is known of the task. */
  task: TaskContext | undefined;
  around: Loaded<TaskDetail>;
  /** The sheet that is open over it. */
  sheet: TaskSheet | undefined;
  closeSheet: () => void;
}

/** The task that a screen shows, with everything around it, kept current. */
export function useOpenedTask(id: string): OpenedTask {
  const { api, myId } = useWorkspaceValue(({ api, me }) => ({ api, myId: me.id }));
  const store = useTodoStore();
  const held = useTodosValue(({ todos }) => todos.get(id));
  const around = useLoaded(id, async (taskId) => {
    const call = api.todoDetail(taskId);
    // If this answer comes late, the store keeps what it has heard of the task meanwhile.
    await store.current().upsert(call.then(({ todo }) => todo));
    return call;
  });
  const { value: detail, reload } = around;
  // A task that was deleted elsewhere is gone from the store, and still shows here as last loaded.
  const todo = held ?? detail?.todo;
  useNewsAround(id, todo?.projectId, around);
  useOnChange(useIsFocused(), (focused) => focused && reload());
  useSeen(detail && todo);

  const [sheet, setSheet] = useState<TaskSheet>();
  const ops = useTaskOps(id, around, setSheet);
  return {
    task: useOnceKnown(todo && { todo, detail, access: taskAccess(todo, myId), ops }),
    around,
    sheet,
    closeSheet: () => setSheet(undefined),
  };
}

/** Loads what is around the task again when something of it may have changed. */
function useNewsAround(
  id: string,
  projectId: string | null | undefined,
  { reloadWithin }: Loaded<TaskDetail>,
): void {
  useEffect(() => {
    const stops = [
      onWorkspaceEvent((event) => {
        const concerns =
          event.type === 'todo.updated' && (event.todo.id === id || event.todo.parentId === id);
        // The event of a deleted task doesn't say whether that was a part of this one, or linked to it.
        if (concerns || event.type === 'todo.removed') reloadWithin(CALM);
      }),
      onAcceptedEvent((event) => {
        if (event.type === 'project.changed' && event.projectId === projectId) reloadWithin(CALM);
      }),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [id, projectId, reloadWithin]);
}
