import { View } from 'react-native';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { useOpenedTask } from '../task/openedTask';
import { TaskContext } from '../task/taskContext';
import { TodoPage } from './todo/todoPage';
import { OpenTodoSheet } from './todo/todoSheets';

/** One to-do with everything around it, on servers without the newer work screens. */
export function TodoDetailScreen({ id }: { id: string }) {
  const { task, around, sheet, closeSheet } = useOpenedTask(id);
  if (!task) return <NoTodo error={around.error} />;
  // The page and the sheet both stand inside the context, so what they render can read the task
  // with `useTask` instead of getting it through props.
  return (
    <TaskContext value={task}>
      <TodoPage />
      {sheet && <OpenTodoSheet name={sheet} onClose={closeSheet} />}
    </TaskContext>
  );
}

/**
 * Without an error the to-do counts as still loading. The bar is there in both cases, so the
 * member can go back.
 */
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
