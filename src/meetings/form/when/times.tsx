/*
 * Offers start times for one day: a grid of half hours and, once opened, a finer list in steps of
 * five minutes. It holds no choice of its own, but marks the slot that equals the given start and
 * reports a press as hour and minute. The caller puts that time on the day.
 */
import { Text, View } from 'react-native';
import { Hint } from '#/ui/controls/text';
import { TimeList } from '#/ui/dateSheet/timeList';
import { useGrowth } from '#/ui/growth';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import type { WallTime } from '../../times/wallTime';
import { clock } from '../../times/words';

/**
 * Without a day, so it can be spread over a start and replace only the clock time.
 */
type TimeOfDay = Pick<WallTime, 'hour' | 'minute'>;

interface TimesProps {
  start: WallTime;
  /** Set when the huddle is today: only later times are offered. */
  after: TimeOfDay | undefined;
  /** Whether times outside office hours and between half hours are shown too. */
  open: boolean;
  onOpen: () => void;
  onChange: (time: TimeOfDay) => void;
}

export function Times({ start, after, open, onOpen, onChange }: TimesProps) {
  const styles = useStyles();
  // Empty once `after` reaches 21:30. A hint then stands in for the grid until the list is opened.
  const slots = halfHours(after);
  const isStart = ({ hour, minute }: TimeOfDay) => hour === start.hour && minute === start.minute;
  // A start between the slots, such as 10:10, marks none of them, so the closed link names it.
  // `TimeList` takes a `Date`, and the year, month and day given to it are arbitrary.
  return (
    <View style={styles.times}>
      {slots.length > 0 && (
        <View role="radiogroup" aria-label="Time" style={styles.slots}>
          {slots.map((time) => (
            <Slot
              key={minuteOfDay(time)}
              label={clock({ ...start, ...time })}
              on={isStart(time)}
              onPress={() => onChange(time)}
            />
          ))}
        </View>
      )}
      {slots.length === 0 && !open && (
        <Hint style={styles.nothing}>Nothing left today. Pick another day, or another time below.</Hint>
      )}
      {open ? (
        <TimeList
          step={5}
          value={{ hours: start.hour, minutes: start.minute }}
          after={after && new Date(2000, 0, 1, after.hour, after.minute)}
          onChange={({ hours, minutes }) => onChange({ hour: hours, minute: minutes })}
        />
      ) : (
        <Pressable role="button" hitSlop={6} onPress={onOpen} style={styles.another}>
          <Text style={styles.link}>
            {slots.some(isStart) ? 'Another time' : `${clock(start)} · another time`}
          </Text>
        </Pressable>
      )}
    </View>
  );
}

/**
 * Both bounds are minutes since midnight, 420 and 1290, and both are slots themselves, which makes
 * 30 on a day without a limit.
 */
const FIRST = 7 * 60;
const LAST = 21 * 60 + 30;

/** The half hours from seven in the morning to half past nine at night that are still to come. */
export function halfHours(after: TimeOfDay | undefined): TimeOfDay[] {
  const slots: TimeOfDay[] = [];
  for (let minute = FIRST; minute <= LAST; minute += 30) {
    // A slot that begins this very minute is left out too. At 10:10, which is 610, the slot at 600
    // is skipped and 630 is the first to stay.
    if (after && minute <= minuteOfDay(after)) continue;
    slots.push({ hour: Math.floor(minute / 60), minute: minute % 60 });
  }
  return slots;
}

/**
 * Differs for each slot of a day, so it also serves as the key in the grid.
 */
function minuteOfDay({ hour, minute }: TimeOfDay): number {
  return hour * 60 + minute;
}

function Slot({ label, on, onPress }: { label: string; on: boolean; onPress: () => void }) {
  const styles = useStyles();
  // Above 1.3 the grid goes from three slots in a row to two.
  const large = useGrowth() > 1.3;
  // `on` comes after `pressed`, so the chosen slot keeps its colour under a finger.
  return (
    <View style={[styles.cell, large && styles.largeCell]}>
      <Pressable
        role="radio"
        aria-checked={on}
        onPress={onPress}
        style={({ pressed }) => [styles.slot, pressed && styles.pressed, on && styles.on]}
      >
        <Text numberOfLines={1} style={[styles.label, on && styles.onLabel]}>
          {label}
        </Text>
      </Pressable>
    </View>
  );
}

/**
 * Each cell has half the gap as padding, 4 on every side, so neighbours stand 8 apart. The
 * negative margin of the grid takes back the 4 at its outer edges.
 */
const GAP = 8;

const useStyles = createStyles((c) => ({
  times: { gap: 12 },
  slots: { flexDirection: 'row', flexWrap: 'wrap', margin: -GAP / 2 },
  // A little less than a third: three exact ones may add up to more than the whole, and the last one wraps.
  cell: { width: '33.3%', padding: GAP / 2 },
  // Three would cut off AM and PM.
  largeCell: { width: '50%' },
  slot: {
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  pressed: { backgroundColor: c.surfaceHover },
  on: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  label: { ...type.ui, color: c.textBody },
  onLabel: { fontWeight: '600', color: c.actionPrimaryText },
  nothing: { marginTop: 0 },
  another: { alignSelf: 'flex-start', marginHorizontal: 2 },
  link: { ...type.ui, fontWeight: '600', color: c.textLink },
}));
