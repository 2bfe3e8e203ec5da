/*
 * Draws one task of a project as a line that opens the task when pressed. It keeps no state of its
 * own: the title, the lock and the pill all follow from the record it is given.
 */
import { Text, View } from 'react-native';
import type { Todo } from '#/core/records/work';
import { Icon } from '#/ui/icon';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { StatePill } from '../task/panels/statePill';
import { taskStateLabel, taskStateTone } from '../task/words';

/** A task of a project, on servers without the newer work screens. */
export function TaskLine({ task: { id, title, status, visibility, state } }: { task: Todo }) {
  const { c } = useTheme();
  const styles = useStyles();
  // The line through the title depends on `status`, the pill on the separate field `state`, so a
  // done task can still carry a pill. A task without `state` gets none.
  return (
    <Pressable
      role="button"
      onPress={() => openTask(id)}
      style={({ pressed }) => [styles.line, pressed && styles.pressed]}
    >
      <Text numberOfLines={2} style={[styles.title, status === 'done' && styles.done]}>
        {title}
      </Text>
      {visibility === 'private' && (
        <View role="img" aria-label="Private">
          <Icon name="lock" size={14} color={c.textFaint} />
        </View>
      )}
      {state && (
        <View>
          <StatePill tone={taskStateTone(state)}>{taskStateLabel(state)}</StatePill>
        </View>
      )}
    </Pressable>
  );
}

/**
 * `done` comes after `title` in the style list, so its muted colour wins. The minimum height keeps
 * a one-line task easy to hit, and a title of two lines may grow past it.
 */
const useStyles = createStyles((c) => ({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingVertical: 8,
    paddingHorizontal: 16,
  },
  pressed: { backgroundColor: c.surfaceHover },
  title: { ...type.body, flex: 1, fontSize: 15, color: c.textStrong },
  done: { textDecorationLine: 'line-through', color: c.textMuted },
}));
