/*
 * Draws the small marks that stand beside names and in rows: a room's tile, counts, presence dots,
 * badges, a spinner and chips. Where a status or tone decides the look, a plain function turns it
 * and the theme's colours into the colours to use, and the component lays these over the fixed
 * styles from useStyles. No React state is held here: each mark follows from its props and the
 * theme, and only the spinner moves by itself, through a shared value.
 */
import { type ReactNode, useEffect } from 'react';
import { type StyleProp, Text, View, type ViewStyle } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from 'react-native-reanimated';
import { smallLetters } from '#/platform/letterCase';
import { Icon, type IconName } from '../icon';
import { createStyles, useTheme } from '../theme';
import { type Colours, fonts, palette, radius, type } from '../tokens';

/** A room's tile. */
export function RoomGlyph({ icon, locked, size = 40 }: { icon?: IconName; locked?: boolean; size?: number }) {
  const { c } = useTheme();
  const styles = useStyles();
  // Measures are meant for a tile of 40 points and scale from there. At size 20 the scale is 0.5,
  // the corner radius 6 and the glyph Math.round(9.5) = 10.
  const scale = size / 40;
  const glyph = Math.round(19 * scale);
  return (
    <View
      // Makes a new view: Android would keep the old label, and call another room in the same row private.
      key={locked ? 'locked' : 'open'}
      role={locked ? 'img' : undefined}
      aria-label={locked ? 'Private room' : undefined}
      style={[styles.room, { width: size, height: size, borderRadius: 12 * scale }]}
    >
      {locked ? (
        <Icon name="lock" size={Math.round(17 * scale)} color={c.warningText} />
      ) : icon ? (
        <Icon name={icon} size={glyph} color={c.textMuted} />
      ) : (
        <Text style={[styles.roomHash, { fontSize: glyph }]}>#</Text>
      )}
    </View>
  );
}

interface CountProps {
  n: number;
  /** What a screen reader says: a figure alone doesn't tell what it counts. */
  label: string;
  /** Counts what is meant for the person: mentions, or things that wait for them. */
  at?: boolean;
}

export function Count({ n, label, at }: CountProps) {
  const styles = useStyles();
  return (
    <View role="img" aria-label={label} style={[styles.count, at && styles.countAt]}>
      <Text style={[styles.countText, at && styles.countTextAt]}>{at ? `@${n}` : n}</Text>
    </View>
  );
}

/** "waiting" while a connection is being made, "agent" while an agent runs. */
export type Presence = 'on' | 'agent' | 'waiting' | 'off';

/**
 * Null means that the status has no colour of its own, and the callers fill that gap differently:
 * Dot draws a hollow ring, StatusDot a disc in palette.ink300. As 'off' is handled by the default,
 * a status added to Presence would look like 'off' without a type error.
 */
function presenceColour(status: Presence, c: Colours): string | null {
  switch (status) {
    case 'on':
      return c.success;
    case 'agent':
      return palette.signal400;
    case 'waiting':
      return c.warning;
    default:
      return null;
  }
}

interface DotProps {
  status: Presence;
  /** What a screen reader says, where no words beside it do. */
  label?: string;
}

/**
 * Without a label it has no role either, so a screen reader doesn't meet an image without a name.
 */
export function Dot({ status, label }: DotProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const colour = presenceColour(status, c);
  return (
    <View
      role={label ? 'img' : undefined}
      aria-label={label}
      style={[styles.dot, colour ? { backgroundColor: colour } : styles.dotHollow]}
    />
  );
}

/** A presence dot on the lower right corner of the face around it. */
export function StatusDot({ status, size = 12 }: { status: Presence; size?: number }) {
  const { c } = useTheme();
  const styles = useStyles();
  // Five points more than the dot leave a rim of 2.5 on each side: a dot of 12 sits in a disc of
  // 17. The rim has the room surface's colour and sets the dot off from the face behind it.
  const disc = size + 5;
  return (
    <View style={[styles.statusDisc, { width: disc, height: disc, borderRadius: disc / 2 }]}>
      <View
        style={{
          width: size,
          height: size,
          borderRadius: size / 2,
          backgroundColor: presenceColour(status, c) ?? palette.ink300,
        }}
      />
    </View>
  );
}

export type BadgeTone = 'agent' | 'neutral' | 'outline' | 'ok' | 'warning' | 'danger';

/**
 * Has no default on purpose of type checking: with strict null checks, a tone added to BadgeTone
 * without a case here is an error. `line` is set for 'outline' alone, and Badge draws a border
 * only where it is there.
 */
function badgeLook(tone: BadgeTone, c: Colours): { background: string; text: string; line?: string } {
  switch (tone) {
    case 'agent':
      return { background: palette.signal400, text: palette.ink950 };
    case 'neutral':
      return { background: c.surfaceSelected, text: c.textMuted };
    case 'outline':
      return { background: 'transparent', text: c.textMuted, line: c.lineStrong };
    case 'ok':
      return { background: c.successSoft, text: c.successText };
    case 'warning':
      return { background: c.warningSoft, text: c.warningText };
    case 'danger':
      return { background: c.dangerSoft, text: c.dangerText };
  }
}

/**
 * Without children the 'agent' tone writes its own word, while other tones stay empty. `??` falls
 * back for null and undefined only, so a child of 0 is still shown.
 */
export function Badge({ tone = 'agent', children }: { tone?: BadgeTone; children?: ReactNode }) {
  const { c } = useTheme();
  const styles = useStyles();
  const look = badgeLook(tone, c);
  return (
    <View
      style={[
        styles.badge,
        { backgroundColor: look.background, borderColor: look.line, borderWidth: look.line ? 1 : 0 },
      ]}
    >
      <Text style={[styles.badgeText, { color: look.text }]}>
        {children ?? (tone === 'agent' ? 'agent' : null)}
      </Text>
    </View>
  );
}

/** Turns for as long as it is shown, also where motion is reduced: it is the only sign that work goes on. */
export function Spinner({ size = 12, color }: { size?: number; color?: string }) {
  const { c } = useTheme();
  const turn = useSharedValue(0);
  // Each round goes from 0 to 360 degrees in 800 ms. -1 repeats it without end, and false starts
  // again from 0 instead of turning back; 360 and 0 look the same, so no jump shows. Linear easing
  // keeps the speed even across that seam. The timing and the repeat each take their own
  // reduceMotion, so both have to say Never.
  useEffect(() => {
    const round = withTiming(360, { duration: 800, easing: Easing.linear, reduceMotion: ReduceMotion.Never });
    turn.set(withRepeat(round, -1, false, undefined, ReduceMotion.Never));
  }, [turn]);
  // The angle is read inside the animated style, so the view turns without React rendering again.
  const turning = useAnimatedStyle(() => ({ transform: [{ rotate: `${turn.get()}deg` }] }));
  // A whole ring would seem to stand still while it turns. The transparent right border leaves the
  // gap that makes the turning visible.
  return (
    <Animated.View
      role="progressbar"
      aria-label="Working"
      style={[
        {
          width: size,
          height: size,
          borderRadius: size / 2,
          borderWidth: 2,
          borderColor: color ?? c.agentStrong,
          borderRightColor: 'transparent',
        },
        turning,
      ]}
    />
  );
}

export type ChipTone = 'agent' | 'warn' | 'off';

interface ChipProps {
  children: ReactNode;
  tone?: ChipTone;
  icon?: IconName;
  /**
   * Comes before the icon; both can be given together.
   */
  lead?: ReactNode;
  /**
   * Applied last, so it can override the tone's background and border colour.
   */
  style?: StyleProp<ViewStyle>;
}

/**
 * No tone and 'off' differ only in their text: textMuted against textFaint. Every case gives a
 * line colour, as a chip has a border in each tone.
 */
function chipLook(tone: ChipTone | undefined, c: Colours) {
  switch (tone) {
    case 'agent':
      return { background: c.agentWash, text: c.agentInk, line: c.agentLine };
    case 'warn':
      return { background: c.warningSoft, text: c.warningText, line: c.warningLine };
    case 'off':
      return { background: c.surfaceRaised, text: c.textFaint, line: c.line };
    default:
      return { background: c.surfaceRaised, text: c.textMuted, line: c.line };
  }
}

/**
 * The children go into a single line of text that may shrink, so a long one is cut short and
 * leaves the lead and the icon their room.
 */
export function Chip({ children, tone, icon, lead, style }: ChipProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const look = chipLook(tone, c);
  return (
    <View style={[styles.chip, { backgroundColor: look.background, borderColor: look.line }, style]}>
      {lead}
      {icon && <Icon name={icon} size={12} color={look.text} />}
      <Text numberOfLines={1} style={[styles.chipText, { color: look.text }]}>
        {children}
      </Text>
    </View>
  );
}

/**
 * Stands below the components that call it, which works because they run only after the module has
 * loaded. Calling useStyles while the module loads, above this line, would throw.
 */
const useStyles = createStyles((c) => ({
  room: {
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: c.lineFaint,
    backgroundColor: c.surfaceSunken,
  },
  roomHash: { fontFamily: fonts.mono, color: c.textMuted },

  count: {
    minWidth: 20,
    minHeight: 20,
    paddingHorizontal: 6,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.actionPrimaryBg,
  },
  countAt: { backgroundColor: palette.signal400 },
  countText: { fontFamily: fonts.mono, fontSize: 11, fontWeight: '600', color: c.actionPrimaryText },
  countTextAt: { color: palette.ink950 },

  dot: { width: 7, height: 7, borderRadius: 3.5 },
  dotHollow: { borderWidth: 1.5, borderColor: palette.ink400 },
  statusDisc: {
    position: 'absolute',
    right: -1,
    bottom: -1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.surfaceRoom,
  },

  badge: {
    minHeight: 17,
    paddingHorizontal: 6,
    borderRadius: 4,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badgeText: {
    fontFamily: fonts.mono,
    fontSize: 10.5,
    fontWeight: '600',
    textTransform: smallLetters,
    letterSpacing: 0.2,
  },

  chip: {
    minHeight: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 11,
    borderWidth: 1,
    borderRadius: radius.pill,
  },
  chipText: { ...type.meta, fontSize: 12, flexShrink: 1 },
}));
