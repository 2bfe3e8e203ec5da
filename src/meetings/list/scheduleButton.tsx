/*
 * Holds the fixed pieces around the list of planned meetings: the large button for scheduling, the
 * note on where huddles can be joined, and the dashed panel for an empty calendar. The button and
 * the panel both just report a press, and the caller decides where it leads. They share one style
 * sheet but not their pressed looks, as one is filled and the other is not.
 */
import { Text, View } from 'react-native';
import { Note } from '#/ui/controls/card';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type, withAlpha } from '#/ui/tokens';

/**
 * The `aria-label` is what a screen reader says for the whole button, in place of the two lines of
 * text inside.
 */
export function ScheduleButton({ onPress }: { onPress: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label="Schedule a huddle"
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <View style={styles.tile}>
        <Icon name="calendar-plus" size={20} color={c.surfaceRaised} />
      </View>
      <View style={styles.words}>
        <Text style={styles.title}>Schedule a huddle</Text>
        <Text style={styles.line}>Pick a time and invite people</Text>
      </View>
    </Pressable>
  );
}

/**
 * Takes no props, so it reads the same whether or not a huddle is live.
 */
export function DesktopNote() {
  return (
    <Note icon="headphones">
      Start and join huddles from the Wickloft desktop app. Calls on the phone are coming.
    </Note>
  );
}

/** Stands for an empty calendar. */
export function NothingPlanned({ onPress }: { onPress: () => void }) {
  // The panel has no `aria-label`, so its spoken name comes from its texts.
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.nothing, pressed && styles.nothingPressed]}
    >
      <Icon name="calendar-days" size={22} color={c.textFaint} />
      <Text style={styles.nothingTitle}>Nothing on the calendar</Text>
      <Text style={styles.nothingLine}>Schedule a huddle and it shows here, with who's coming.</Text>
    </Pressable>
  );
}

/**
 * The button turns the theme round: the strong text colour is its ground and the raised surface
 * colour its ink. Its words and icon must therefore keep to `surfaceRaised`, or they fade into the
 * ground in one of the themes.
 */
const useStyles = createStyles((c) => ({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderRadius: radius.xl,
    backgroundColor: c.textStrong,
  },
  pressed: { backgroundColor: c.textBody },
  tile: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.lg,
    backgroundColor: withAlpha(c.surfaceRaised, 0.14),
  },
  words: { flex: 1, gap: 1 },
  title: { ...type.bodyLg, fontWeight: '600', color: c.surfaceRaised },
  line: { ...type.small, color: c.surfaceRaised, opacity: 0.75 },

  nothing: {
    alignItems: 'center',
    gap: 4,
    padding: 20,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.xl,
    borderColor: c.line,
  },
  nothingPressed: { backgroundColor: c.surfaceHover },
  nothingTitle: { ...type.ui, marginTop: 4, fontWeight: '600', color: c.textStrong },
  nothingLine: { ...type.small, textAlign: 'center', color: c.textMuted },
}));
