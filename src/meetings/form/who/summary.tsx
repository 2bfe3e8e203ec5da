/*
 * Sums up the chosen date, time, repeat and title in a card that leads back to changing them.
 * Everything is derived from `form` in each render, so the card follows the plan without any state
 * of its own.
 */
import { Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { later } from '../../times/wallTime';
import { clock, formatWall, meetingRepeat } from '../../times/words';
import type { MeetingForm } from '../useMeetingForm';

/** What was chosen in the first step, and the way back to it. */
export function Summary({ form, onPress }: { form: MeetingForm; onPress: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { plan, schedule, title } = form;
  const { start } = plan.when;
  // Without a repeat this is undefined, and the line below the title ends after the time. It is
  // lowercased because it continues that line after the dot.
  const repeat = meetingRepeat(schedule)?.toLowerCase();
  // The end is not stored but worked out from the start and the length: 14:00 and 45 minutes give
  // 14:45. The day is written for the start alone, also when the meeting runs past midnight.
  const when = `${formatWall(start, 'longWeekday')}, ${clock(start)}–${clock(later(start, plan.minutes))}`;
  return (
    <Pressable
      role="button"
      aria-label="Change when"
      onPress={onPress}
      style={({ pressed }) => [styles.summary, pressed && styles.pressed]}
    >
      <View style={styles.tile}>
        <Text style={styles.month}>{formatWall(start, 'shortMonth').toUpperCase()}</Text>
        <Text style={styles.day}>{start.day}</Text>
      </View>
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <Text numberOfLines={2} style={styles.when}>
          {repeat ? `${when} · ${repeat}` : when}
        </Text>
      </View>
      <Icon name="pencil" size={17} color={c.textFaint} />
    </Pressable>
  );
}

/**
 * The tile centres its content, so `month` needs `alignSelf: 'stretch'` to fill the full width
 * with colour. `overflow: 'hidden'` then cuts that band to the tile's rounded corners.
 */
const useStyles = createStyles((c) => ({
  summary: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 12,
    borderWidth: 1,
    borderRadius: radius.xl,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  tile: {
    width: 50,
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: c.line,
    overflow: 'hidden',
  },
  month: {
    ...type.meta,
    alignSelf: 'stretch',
    paddingVertical: 1,
    textAlign: 'center',
    fontWeight: '600',
    color: '#FFFFFF',
    backgroundColor: c.success,
  },
  day: { ...type.bodyLg, paddingVertical: 4, fontSize: 20, fontWeight: '700', color: c.textStrong },
  words: { flex: 1, gap: 2 },
  title: { ...type.bodyLg, fontWeight: '600', color: c.textStrong },
  when: { ...type.small, color: c.textMuted },
}));
