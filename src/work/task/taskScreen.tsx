import { useIsFocused } from 'expo-router';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { type Loaded, useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import type { TaskDetail, Todo } from '#/core/records/work';
import { onAcceptedEvent, onConnected, onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { goBack } from '#/shell/navigation';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { createStyles } from '#/ui/theme';
import { isMine } from '../todoRules';
import { useTodoStore, useTodosValue } from '../todos';
import { taskAccess } from './access';
import { createDrafts } from './drafts';
import { TaskContext, type TaskSheet, useTask } from './taskContext';
import { CALM, useTaskOps } from './taskOps';
import { TaskPage } from './taskPage';
import { useTaskPlace } from './taskPlace';
import { OpenTaskSheet } from './taskSheets';

/** A task with everything around it. */
export function TaskScreen({ id }: { id: string }) {
  const { api, me } = useWorkspaceValue(({ api, me }) => ({ api, me }));
  const store = useTodoStore();
  const held = useTodosValue(({ todos }) => todos.get(id));
  const around = useLoaded(id, async (taskId) => {
    const call = api.todoDetail(taskId);
    // A late answer undoes nothing there that was heard of the task meanwhile.
    await store.current().upsert(call.then(({ todo }) => todo));
    return call;
  });
  const { value: detail, gone, error, reload } = around;
  const todo = held ?? detail?.todo;

  useTaskNews(id, todo?.projectId, around);
  useOnChange(useIsFocused(), (focused) => focused && reload());
  useSeen(detail !== undefined && todo !== undefined && isMine(todo, me.id) ? todo : undefined, reload);

  const [sheet, setSheet] = useState<TaskSheet>();
  const [drafts] = useState(createDrafts);
  const ops = useTaskOps(id, around, setSheet);

  if (gone || !todo) return <NoTask gone={gone} error={error} onRetry={reload} />;
  return (
    <TaskContext value={{ todo, detail, access: taskAccess(todo, me.id), ops, drafts }}>
      <Task sheet={sheet} onClose={() => setSheet(undefined)} />
    </TaskContext>
  );
}

function Task({ sheet, onClose }: { sheet: TaskSheet | undefined; onClose: () => void }) {
  const place = useTaskPlace(useTask().todo);
  return (
    <>
      <TaskPage place={place} />
      {sheet && <OpenTaskSheet name={sheet} place={place} onClose={onClose} />}
    </>
  );
}

/** Loads what is around the task again when something of it may have changed. */
function useTaskNews(
  id: string,
  projectId: string | null | undefined,
  { reload, reloadWithin }: Loaded<TaskDetail>,
): void {
  useEffect(() => {
    const stops = [
      onWorkspaceEvent((event) => {
        const concerns =
          event.type === 'todo.updated' && (event.todo.id === id || event.todo.parentId === id);
        // Of a task that has gone nobody tells whether it was a part of this one, or linked to it.
        if (concerns || event.type === 'todo.removed') reloadWithin(CALM);
      }),
      onAcceptedEvent((event) => {
        if (event.type === 'project.changed' && event.projectId === projectId) reloadWithin(CALM);
      }),
      onConnected(reload),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [id, projectId, reload, reloadWithin]);
}

/** Tells the server once that the member has seen their own task. */
function useSeen(own: Todo | undefined, reload: () => Promise<void>): void {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const told = useRef(false);
  const id = own?.id;
  const unread = own?.unread;
  useEffect(() => {
    if (!id || told.current) return;
    told.current = true;
    const tell = async () => {
      await api.todoSeen(id);
      if (unread) await reload();
    };
    tell().catch(() => {});
  }, [api, id, unread, reload]);
}

interface NoTaskProps {
  gone: boolean;
  error: string | undefined;
  onRetry: () => void;
}

function NoTask({ gone, error, onRetry }: NoTaskProps) {
  const styles = useStyles();
  return (
    <View style={styles.screen}>
      <NavBar title="Task" onBack={goBack} />
      <View style={styles.middle}>
        {gone ? (
          <Hint style={styles.words}>This task isn't there any more, or isn't yours to see.</Hint>
        ) : error ? (
          <>
            <Hint style={styles.words}>{error}</Hint>
            <Button size="sm" variant="secondary" onPress={onRetry} style={{ alignSelf: 'center' }}>
              Try again
            </Button>
          </>
        ) : (
          <Spinner size={22} />
        )}
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 14, padding: 32 },
  words: { textAlign: 'center' },
}));
