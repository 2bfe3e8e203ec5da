/*
 * Shows a chip for each to-do that belongs to a message, and nothing when there are none. The
 * to-dos come from the shared store by message id, so the caller passes no more than that id. A
 * press opens the task; a finished one differs by its icon and colour alone.
 */
import { Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { openTask } from '#/ui/navigation';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius } from '#/ui/tokens';
import { useTodosValue } from '#/work/todos';

/** The to-dos that were made from a message. */
export function TodoMarker({ messageId }: { messageId: string }) {
  const { c } = useTheme();
  const styles = useStyles();
  const todos = useTodosValue(({ forMessage }) => forMessage(messageId));
  // Comes after the hooks, which have to run on every render.
  if (todos.length === 0) return null;
  return (
    <View style={styles.stack}>
      {todos.map(({ id, title, status }) => (
        <Pressable
          key={id}
          role="button"
          aria-label={`To-do: ${title}`}
          onPress={() => openTask(id)}
          style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
        >
          {status === 'done' ? (
            <Icon name="circle-check" size={14} color={c.success} />
          ) : (
            <Icon name="list-todo" size={14} color={c.textMuted} />
          )}
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

/**
 * `flex-start` keeps a chip as wide as its title needs. A long title shrinks and is cut to one
 * line, as the chip can't grow beyond the full width.
 */
const useStyles = createStyles((c) => ({
  stack: { alignItems: 'flex-start', gap: 4 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    maxWidth: '100%',
    minHeight: 28,
    paddingHorizontal: 9,
    borderWidth: 1,
    borderRadius: radius.md,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  title: { flexShrink: 1, fontFamily: fonts.sans, fontSize: 13, color: c.textBody },
}));
