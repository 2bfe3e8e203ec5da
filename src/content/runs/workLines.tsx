/*
 * Draws the signs of an agent at work: a trail of its recent actions, a placeholder for a reply in
 * progress, and a single detail line. Trail and DetailLine show what their props say and remember
 * nothing between renders. Both ask `useReducedMotion` and leave out the entrance animation when
 * it is on.
 */
import { Text, View } from 'react-native';
import Animated, { ReduceMotion, ZoomIn } from 'react-native-reanimated';
import { LiveDot, Shimmer, TypingDots } from '#/ui/animations';
import { Icon, type IconName } from '#/ui/icon';
import { useReducedMotion } from '#/ui/motion';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import type { TrailLine } from './narration';
import { slideIn } from './pieces';

/** The last things that a working agent did. */
export function Trail({ lines }: { lines: TrailLine[] }) {
  // Lines are expected oldest first: index 0 gets the faint colour, but only if another line
  // follows, so a lone line keeps its own.
  const styles = useStyles();
  // Only the line marked `now` slides in. Rows are keyed by `place`, so a line that keeps its
  // place stays mounted and doesn't enter again when it stops being the current one.
  const still = useReducedMotion();
  if (lines.length === 0) return null;
  return (
    <View aria-hidden style={styles.trail}>
      {lines.map(({ place, text, now }, index) => (
        <Animated.View key={place} entering={now && !still ? slideIn : undefined} style={styles.trailLine}>
          {now ? <LiveDot size={6} /> : <View style={styles.trailDot} />}
          <Text
            numberOfLines={1}
            style={[styles.trailText, now && styles.now, index === 0 && lines.length > 1 && styles.oldest]}
          >
            {text}
          </Text>
        </Animated.View>
      ))}
    </View>
  );
}

/** Stands for a reply that is being written. */
export function WritingBubble() {
  // The widths of the bars are their keys too, so they have to differ.
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View aria-hidden style={styles.writing}>
      <View style={styles.bubble}>
        <TypingDots colour={c.textMuted} />
      </View>
      {(['92%', '74%', '44%'] as const).map((width) => (
        <View key={width} style={[styles.bar, { width }]} />
      ))}
    </View>
  );
}

interface DetailLineProps {
  text: string;
  /** Absent while the agent works: then its face shows beside the text, and a light runs over the text. */
  icon?: IconName;
  /**
   * Colours the icon only, and has no effect without one.
   */
  warns?: boolean;
}

/**
 * The icon is keyed by its name, so a different icon mounts anew and zooms in again, while a new
 * text alone moves nothing.
 */
export function DetailLine({ text, icon, warns }: DetailLineProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const still = useReducedMotion();
  return (
    <View style={styles.detail}>
      {icon && (
        <Animated.View key={icon} entering={still ? undefined : zoomIn}>
          <Icon name={icon} size={12} color={warns ? c.warningText : c.textFaint} />
        </Animated.View>
      )}
      <Shimmer
        text={text}
        colour={c.textMuted}
        highlight={c.textStrong}
        active={!icon}
        style={styles.detailText}
      />
    </View>
  );
}

/**
 * `ReduceMotion.Never` makes Reanimated play this whatever the system setting is, so the check of
 * `still` in DetailLine is what respects it. Being read only at render, the constant can stand
 * below the component.
 */
const zoomIn = ZoomIn.duration(200).reduceMotion(ReduceMotion.Never);

const useStyles = createStyles((c) => ({
  trail: { gap: 3 },
  trailLine: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  trailDot: { width: 6, height: 6, borderRadius: 3, backgroundColor: c.lineStrong },
  trailText: { ...type.small, flex: 1, color: c.textMuted },
  now: { color: c.textStrong },
  oldest: { color: c.textFaint },
  writing: { gap: 6, paddingTop: 2 },
  bubble: {
    alignSelf: 'flex-start',
    paddingVertical: 8,
    paddingHorizontal: 10,
    borderRadius: 12,
    borderBottomLeftRadius: 4,
    backgroundColor: c.surfaceSelected,
  },
  bar: { height: 7, borderRadius: 3.5, backgroundColor: c.line },
  detail: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  detailText: { ...type.small },
}));
