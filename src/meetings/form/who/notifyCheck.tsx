/*
 * Draws a checkbox block with a title and a fixed explanation of what guests receive. It is
 * controlled: `on` decides the look and the announced state, and a press only calls `onPress`, so
 * nothing changes until the caller passes a new `on`.
 */
import { Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';

interface NotifyCheckProps {
  title: string;
  on: boolean;
  /**
   * Gets no new value, so the caller has to flip `on` itself.
   */
  onPress: () => void;
}

/** Whether the guests hear of it now. */
export function NotifyCheck({ title, on, onPress }: NotifyCheckProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // The whole block is the touch target. The small box is a plain view that only mirrors `on`.
  return (
    <Pressable
      role="checkbox"
      aria-checked={on}
      onPress={onPress}
      style={({ pressed }) => [styles.block, pressed && styles.pressed]}
    >
      <View style={[styles.box, on && styles.checked]}>
        {on && <Icon name="check" size={14} color={c.surfaceRaised} strokeWidth={2.5} />}
      </View>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.line}>
          In Wickloft and on their phones, with the time, how it repeats, and Going or Can't buttons.
        </Text>
      </View>
    </Pressable>
  );
}

/**
 * `checked` drops the border and fills the box. The fixed 22 by 22 size keeps the text beside it
 * from shifting when that happens.
 */
const useStyles = createStyles((c) => ({
  block: {
    flexDirection: 'row',
    gap: 12,
    marginTop: 20,
    padding: 14,
    borderWidth: 1,
    borderRadius: radius.xl,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: radius.sm,
    borderColor: c.lineStrong,
  },
  checked: { borderWidth: 0, backgroundColor: c.textStrong },
  words: { flex: 1, gap: 2 },
  title: { ...type.ui, fontWeight: '600', color: c.textStrong },
  line: { ...type.small, color: c.textMuted },
}));
