/*
 * Draws a wrapping row of chips, one per emoji, with a button for more at the end. It keeps no
 * state: counts, names and the user's own mark come in as props, and taps and holds go back out
 * with the emoji. A tap changes no count here until new props arrive.
 */
import { Text, View } from 'react-native';
import { Emoji } from '#/ui/emoji/emoji';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius } from '#/ui/tokens';

interface ReactionChip {
  /** The character, or ":name:" of a custom one. */
  emoji: string;
  count: number;
  /** The user is among those who reacted. */
  mine: boolean;
  /** Everybody's names. */
  who: string;
}

interface ReactionsProps {
  /**
   * Each emoji must appear once, as it is the React key of its chip.
   */
  reactions: ReactionChip[];
  /** Absent where the user may not react. */
  onToggle?: (emoji: string) => void;
  /**
   * Absent, the button is left out altogether, whereas chips without `onToggle` stay and can still
   * be held.
   */
  onAdd?: () => void;
  onLongPress?: (emoji: string) => void;
}

export function Reactions({ reactions, onToggle, onAdd, onLongPress }: ReactionsProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // An empty list gives no row at all, not even the add button.
  if (reactions.length === 0) return null;
  return (
    <View style={styles.row}>
      {reactions.map(({ emoji, count, mine, who }) => (
        <Pressable
          key={emoji}
          role="button"
          aria-label={`${emoji} ${count}, ${who}`}
          aria-selected={mine}
          onPress={() => onToggle?.(emoji)}
          holdLabel="See who reacted"
          onLongPress={onLongPress && (() => onLongPress(emoji))}
          style={({ pressed }) => [styles.chip, pressed && styles.pressed, mine && styles.mine]}
        >
          <Emoji code={emoji} size={16} style={styles.emoji} />
          <Text style={[styles.count, mine && styles.countMine]}>{count}</Text>
        </Pressable>
      ))}
      {onAdd && (
        <Pressable
          role="button"
          aria-label="Add a reaction"
          onPress={onAdd}
          style={({ pressed }) => [styles.chip, styles.add, pressed && styles.pressed]}
        >
          <Icon name="smile-plus" size={15} color={c.textMuted} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * Later styles win in the arrays above: `mine` follows `pressed`, so the user's own chip keeps its
 * colours under a finger, and `add` follows `chip`, so its width of 36 goes with no side padding.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    paddingHorizontal: 9,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  mine: { borderColor: c.reactionMineLine, backgroundColor: c.reactionMineBg },
  add: { width: 36, paddingHorizontal: 0 },
  emoji: { fontFamily: fonts.sans, fontSize: 14, lineHeight: 18, color: c.textBody },
  count: { fontFamily: fonts.mono, fontSize: 12, color: c.textMuted },
  countMine: { color: c.reactionMineText },
}));
