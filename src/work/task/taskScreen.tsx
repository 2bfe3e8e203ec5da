import { View } from 'react-native';
import { Hint } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NotYet } from '#/ui/notYet';
import { createStyles } from '#/ui/theme';
import { useOpenedTask } from './openedTask';
import { TaskContext, type TaskSheet, useTask } from './taskContext';
import { TaskPage } from './taskPage';
import { useTaskPlace } from './taskPlace';
import { OpenTaskSheet } from './taskSheets';

/** A task with everything around it. */
export function TaskScreen({ id }: { id: string }) {
  const { task, around, sheet, closeSheet } = useOpenedTask(id);
  const { gone, error, reload } = around;
  // `gone` comes first: even a task that is still held isn't shown once it is known to be gone.
  if (gone || !task) return <NoTask gone={gone} error={error} onRetry={reload} />;
  return (
    <TaskContext value={task}>
      <Task sheet={sheet} onClose={closeSheet} />
    </TaskContext>
  );
}

/**
 * A component of its own because useTask throws outside the provider, which TaskScreen only
 * renders and so can't read from.
 */
function Task({ sheet, onClose }: { sheet: TaskSheet | undefined; onClose: () => void }) {
  const place = useTaskPlace(useTask().todo);
  return (
    <>
      <TaskPage place={place} />
      {sheet && <OpenTaskSheet name={sheet} place={place} onClose={onClose} />}
    </>
  );
}

interface NoTaskProps {
  gone: boolean;
  error: string | undefined;
  onRetry: () => void;
}

/**
 * Only a task that isn't gone offers a retry, since loading could still succeed there.
 */
function NoTask({ gone, error, onRetry }: NoTaskProps) {
  const styles = useStyles();
  return (
    <View style={styles.screen}>
      <NavBar title="Task" onBack={goBack} />
      <View style={styles.middle}>
        {gone ? (
          <Hint style={styles.words}>This task isn't there any more, or isn't yours to see.</Hint>
        ) : (
          <NotYet error={error} onRetry={onRetry} />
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
