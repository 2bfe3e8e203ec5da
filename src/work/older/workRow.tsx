/*
 * Draws one task as a row that opens it: the title with a badge beside it, and a line of facts if
 * there are any. The facts are put together inside the workspace selector, because they depend on
 * the workspace as well as on the task and the day.
 */
import { Text, View } from 'react-native';
import type { WorkRow as WorkRecord } from '#/core/records/work';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { StatePill } from '../task/panels/statePill';
import { taskStateLabel, taskStateTone } from '../task/words';
import { factsLine, NEED_WORDS } from './workWords';

/** A task that agents or the member's projects have a part in. */
export function WorkRow({ item }: { item: WorkRecord }) {
  const styles = useStyles();
  const today = useToday();
  const facts = useWorkspaceValue((workspace) => factsLine(item, workspace, today));
  const { task } = item;
  return (
    <Pressable
      role="button"
      onPress={() => openTask(task.id)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.top}>
        <Text numberOfLines={2} style={[styles.title, task.status === 'done' && styles.done]}>
          {task.title}
        </Text>
        <Standing item={item} />
      </View>
      {facts ? (
        <Text numberOfLines={2} style={styles.facts}>
          {facts}
        </Text>
      ) : null}
    </Pressable>
  );
}

/**
 * What the member has to do goes before the task's own state, so a task that needs approval shows
 * that and not how far it has come. A need without words falls back to the state, and without a
 * state there is no badge.
 */
function Standing({ item: { task, needsYou } }: { item: WorkRecord }) {
  const need = needsYou && NEED_WORDS[needsYou];
  if (need) return <StatePill tone="warning">{need}</StatePill>;
  if (!task.state) return null;
  return <StatePill tone={taskStateTone(task.state)}>{taskStateLabel(task.state)}</StatePill>;
}

/**
 * The title takes the width that the badge leaves, and the badge stays level with the title's
 * first line when there are two.
 */
const useStyles = createStyles((c) => ({
  row: { gap: 4, paddingVertical: 12, paddingHorizontal: 16 },
  pressed: { opacity: 0.6 },
  top: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  title: { ...type.bodyLg, flex: 1, fontSize: 15.5, fontWeight: '600', color: c.textStrong },
  done: { textDecorationLine: 'line-through' },
  facts: { ...type.small, color: c.textMuted },
}));
