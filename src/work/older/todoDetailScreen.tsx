import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import { useWorkspaceValue } from '#/core/workspace/context';
import { goBack } from '#/shell/navigation';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { createStyles } from '#/ui/theme';
import { taskAccess } from '../task/access';
import { createDrafts } from '../task/drafts';
import { TaskContext, type TaskSheet } from '../task/taskContext';
import { CALM, useTaskOps } from '../task/taskOps';
import { useTodoStore, useTodosValue } from '../todos';
import { TodoPage } from './todo/todoPage';
import { OpenTodoSheet } from './todo/todoSheets';

/** One to-do with everything around it, on servers without the newer work screens. */
export function TodoDetailScreen({ id }: { id: string }) {
  const { api, myId } = useWorkspaceValue(({ api, me }) => ({ api, myId: me.id }));
  const store = useTodoStore();
  const held = useTodosValue(({ todos }) => todos.get(id));
  const around = useLoaded(id, async (todoId) => {
    const call = api.todoDetail(todoId);
    // A late answer undoes nothing there that was heard of the to-do meanwhile.
    await store.current().upsert(call.then(({ todo }) => todo));
    return call;
  });
  const { value: detail, error, reloadWithin } = around;
  // A new part needn't count as a change of the whole.
  useOnChange(`${held?.updatedAt} ${held?.subtasks?.total}`, () => reloadWithin(CALM));
  useEffect(() => {
    api.todoSeen(id).catch(() => {});
  }, [api, id]);

  const [sheet, setSheet] = useState<TaskSheet>();
  const [drafts] = useState(createDrafts);
  const ops = useTaskOps(id, around, setSheet);

  // One that was deleted elsewhere can still be read.
  const todo = held ?? detail?.todo;
  if (!todo) return <NoTodo error={error} />;
  return (
    <TaskContext value={{ todo, detail, access: taskAccess(todo, myId), ops, drafts }}>
      <TodoPage />
      {sheet && <OpenTodoSheet name={sheet} onClose={() => setSheet(undefined)} />}
    </TaskContext>
  );
}

function NoTodo({ error }: { error: string | undefined }) {
  const styles = useStyles();
  return (
    <View style={styles.screen}>
      <NavBar title="To-do" onBack={goBack} />
      <View style={styles.middle}>
        {error ? <Hint style={styles.words}>{error}</Hint> : <Spinner size={22} />}
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
  words: { textAlign: 'center' },
}));
