/*
 * Gives the meeting lists their shared row: a column for the time or a tile, the words, something
 * at the end, and an optional block below. `Row` lays these out, while `TimeColumn` and `KindTile`
 * are made to fill its first slot. Colours are passed as names of theme colours and looked up when
 * drawn, so they follow the theme.
 */
import { Children, type ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type Colours, fonts, radius, type } from '#/ui/tokens';

interface RowProps {
  /** A `TimeColumn`, or a tile in its place. */
  time: ReactNode;
  title: string;
  /** Stands after the title, and stays when that is cut short. */
  mark?: string;
  /**
   * Empty and false entries are dropped, so callers can write a condition in place.
   */
  lines: (string | false | null | undefined)[];
  /** Stands at the end. */
  trail?: ReactNode;
  /**
   * Without it the row is disabled and has no button role.
   */
  onPress?: () => void;
  tint?: string;
  /** Its last line tells of something that went wrong. */
  danger?: boolean;
  /** Stand below the words, and are pressed by themselves. */
  children?: ReactNode;
}

export function Row({ time, title, mark, lines, trail, onPress, tint, danger, children }: RowProps) {
  const styles = useStyles();
  // Dropping comes before counting: of `['', 'With Ana']` one line is left, at index 0, so it
  // isn't faint, and with `danger` it is the one coloured. The text is also the key, so the lines
  // of a row must differ.
  const shown = lines.flatMap((line) => line || []);
  // The tint lies on the outer view and so reaches behind the children too. These stand outside
  // the `Pressable`, so that touching them doesn't press the row. `Children.toArray` leaves out
  // null and false, so a condition that fails adds no empty padded block.
  return (
    <View style={{ backgroundColor: tint }}>
      <Pressable
        role={onPress && 'button'}
        disabled={!onPress}
        onPress={onPress}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        {time}
        <View style={styles.words}>
          <View style={styles.head}>
            <Text numberOfLines={1} style={[styles.title, styles.name]}>
              {title}
            </Text>
            {mark && (
              <Text numberOfLines={1} style={[styles.title, styles.mark]}>
                {mark}
              </Text>
            )}
          </View>
          {shown.map((line, index) => (
            <Text
              key={line}
              numberOfLines={2}
              style={[
                styles.line,
                index > 0 && styles.faint,
                danger && index === shown.length - 1 && styles.danger,
              ]}
            >
              {line}
            </Text>
          ))}
        </View>
        {trail}
      </Pressable>
      {Children.toArray(children).length > 0 && <View style={styles.below}>{children}</View>}
    </View>
  );
}

interface TimeColumnProps {
  big: string;
  small: string;
  tone?: keyof Colours;
}

/**
 * Passing undefined as `tone` gives the default, so callers can set a colour on a condition. A
 * long `big` shrinks to fit the fixed width, while `small` may take two lines.
 */
export function TimeColumn({ big, small, tone = 'textStrong' }: TimeColumnProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.time}>
      <Text numberOfLines={1} adjustsFontSizeToFit style={[styles.big, { color: c[tone] }]}>
        {big}
      </Text>
      <Text numberOfLines={2} style={styles.small}>
        {small}
      </Text>
    </View>
  );
}

/**
 * `satisfies` checks the icons and colours but keeps the exact keys, from which `KindTile` takes
 * the kinds it accepts.
 */
const TILES = {
  missed: { icon: 'phone-off', background: 'dangerSoft', ink: 'dangerText' },
  /** A huddle that nobody had planned. */
  now: { icon: 'headphones', background: 'successSoft', ink: 'successText' },
  scheduled: { icon: 'calendar-days', background: 'surfaceSunken', ink: 'textMuted' },
} as const satisfies Record<string, { icon: IconName; background: keyof Colours; ink: keyof Colours }>;

export function KindTile({ kind }: { kind: keyof typeof TILES }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { icon, background, ink } = TILES[kind];
  return (
    <View style={[styles.tile, { backgroundColor: c[background] }]}>
      <Icon name={icon} size={16} color={c[ink]} />
    </View>
  );
}

/**
 * These three are shared so that what stands below lines up with the words: 12 + 70 + 10 = 92 from
 * the left. That fits rows with a `TimeColumn`; beside a tile, 34 wide, the words begin at 56.
 */
const TIME_WIDTH = 70;
const EDGE = 12;
const GAP = 10;

const useStyles = createStyles((c) => ({
  row: {
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: GAP,
    paddingVertical: 10,
    paddingHorizontal: EDGE,
  },
  pressed: { backgroundColor: c.surfaceHover },
  words: { flex: 1, gap: 1 },
  head: { flexDirection: 'row', gap: 4 },
  name: { flexShrink: 1 },
  mark: { flexShrink: 0 },
  title: { ...type.ui, fontSize: 15, lineHeight: 20, fontWeight: '600', color: c.textStrong },
  line: { ...type.small, color: c.textMuted },
  faint: { color: c.textFaint },
  danger: { color: c.dangerText },
  below: { gap: 10, paddingLeft: EDGE + TIME_WIDTH + GAP, paddingRight: EDGE, paddingBottom: 12 },

  time: { width: TIME_WIDTH },
  big: {
    fontFamily: fonts.sans,
    fontSize: 15,
    lineHeight: 20,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
  },
  small: { ...type.small, color: c.textFaint },
  tile: {
    width: 34,
    height: 34,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.lg,
  },
}));
