/*
 * Draws a day's times as a horizontal row of buttons and reports the one tapped. The slots come
 * from `timeSlots` and are compared as minutes since midnight, both to disable those up to `after`
 * and to find where the row should start. That start index serves as the scroll position and as
 * the entry for the arrow keys. The chosen time is held by the caller.
 */
import { useEffect, useEffectEvent, useRef } from 'react';
import { Text } from 'react-native';
import { useOnChange } from '#/core/onChange';
import { clock } from '#/core/text/format';
import { ArrowKeys } from '#/platform/arrowKeys';
import { ScrollView } from '#/platform/scrollView';
import { useGrowth } from '../growth';
import { Pressable } from '../pressable';
import { createStyles } from '../theme';
import { type } from '../tokens';
import { type TimeOfDay, timeSlots } from './moments';

interface TimeListProps {
  value: TimeOfDay | null;
  onChange: (time: TimeOfDay) => void;
  /** Minutes from one time to the next. */
  step?: number;
  /** Times up to the time of day of this moment can't be picked. */
  after?: Date | null;
}

const SLOT_WIDTH = 78;
const GAP = 6;

export function TimeList({ value, onChange, step = 15, after }: TimeListProps) {
  const styles = useStyles();
  const width = SLOT_WIDTH * useGrowth();
  const list = useRef<ScrollView>(null);
  const slots = timeSlots(step);
  // Stays -1 when there is no value or it falls between slots: 9:10 matches nothing at a step of
  // 15.
  const selected = slots.findIndex(
    ({ hours, minutes }) => hours === value?.hours && minutes === value.minutes,
  );
  // Without a limit this is -1, below midnight's 0, so no slot counts as too early.
  const tooEarly = after ? minuteOf({ hours: after.getHours(), minutes: after.getMinutes() }) : -1;
  const usual = selected < 0 ? slots.findIndex(({ hours }) => hours === 9) : selected;
  // The later of the two wins: at a step of 15, 9:00 is slot 36, but with `after` at 14:00 the
  // first free slot is 57, 14:15. When no slot is left, `findIndex` gives -1 and the usual one
  // stands.
  const start = Math.max(
    usual,
    slots.findIndex((time) => minuteOf(time) > tooEarly),
  );

  // At a growth of 1, slot 36 lies at 36 * 84 = 3024 and the row scrolls to 2904, which keeps some
  // earlier times in view.
  const goToStart = useEffectEvent(() =>
    list.current?.scrollTo({ x: Math.max(0, start * (width + GAP) - 120), animated: false }),
  );
  // Once: afterwards the list stays where the finger left it.
  useEffect(() => {
    const timer = setTimeout(goToStart, 30);
    return () => clearTimeout(timer);
  }, []);
  // The list moves again only for a day on which early times can't be picked, and when such a day is left.
  useOnChange(Boolean(after), goToStart);

  return (
    <ScrollView
      ref={list}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
    >
      <ArrowKeys entry={start} style={styles.row}>
        {slots.map((time, index) => {
          const disabled = minuteOf(time) <= tooEarly;
          return (
            <Pressable
              key={minuteOf(time)}
              role="button"
              aria-selected={index === selected}
              disabled={disabled}
              onPress={() => onChange(time)}
              style={[
                styles.slot,
                { width },
                index === selected && styles.selected,
                disabled && styles.disabled,
              ]}
            >
              <Text style={[styles.time, index === selected && styles.selectedTime]}>
                {clock(new Date(2000, 0, 1, time.hours, time.minutes))}
              </Text>
            </Pressable>
          );
        })}
      </ArrowKeys>
    </ScrollView>
  );
}

/**
 * Minutes since midnight, so that times compare as single numbers: 14:15 is 855.
 */
function minuteOf({ hours, minutes }: TimeOfDay): number {
  return hours * 60 + minutes;
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', gap: GAP },
  slot: {
    minHeight: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: c.surfaceSunken,
  },
  selected: { backgroundColor: c.actionPrimaryBg },
  disabled: { opacity: 0.35 },
  time: { ...type.ui, color: c.textBody },
  selectedTime: { color: c.actionPrimaryText },
}));
