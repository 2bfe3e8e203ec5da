/*
 * Shows one month as a grid of days and reports the day that is pressed. The chosen day belongs to
 * the caller, but the month on view is kept here, so turning the pages leaves the choice alone.
 * monthGrid tells how many cells stay empty before the first day and which days follow. The row of
 * weekday names and the grid use the same week start and cell width, which keeps names and days in
 * line.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useToday } from '#/core/today';
import { ArrowKeys } from '#/platform/arrowKeys';
import { firstWeekday } from '#/platform/locale';
import { Icon } from '../icon';
import { Pressable } from '../pressable';
import { createStyles, useTheme } from '../theme';
import { type } from '../tokens';
import { formatDate, monthGrid, sameDay } from './moments';

interface CalendarProps {
  value: Date | null;
  onChange: (day: Date) => void;
  /** Days before the day of this moment can't be picked. */
  min?: Date | null;
}

export function Calendar({ value, onChange, min }: CalendarProps) {
  const styles = useStyles();
  const today = useToday();
  // Only the first render reads `value` here: if the caller changes it later, the month on view
  // stays. Without a value the calendar opens at today's month.
  const [month, setMonth] = useState(value ?? today);
  // Counts from Sunday as 0. The names below are made from January 1, 2023, which was a Sunday, so
  // a week start of 1 begins with January 2, a Monday.
  const weekStart = firstWeekday();
  const { empty, days } = monthGrid(month, weekStart);
  // Cut down to midnight, or the day of `min` itself would be closed: with a `min` of March 4,
  // 14:07, March 4 stays open and March 3 is disabled. Without `min` no day is.
  const firstDay = min && new Date(min.getFullYear(), min.getMonth(), min.getDate());
  // Goes to the first of the month, as keeping the day could skip one: "February 31" becomes March
  // 3 in 2026. A month of -1 or 12 rolls over into the year before or after.
  const step = (months: number) => setMonth(new Date(month.getFullYear(), month.getMonth() + months, 1));
  // Places of the chosen day and of today within `days`, or -1 for one that isn't in this month.
  // The first that is found becomes the grid's entry, otherwise 0. With March 10 chosen on March
  // 4, March gives [9, 3] and so 9; April gives [-1, -1] and so 0.
  const entry = [value, today].map((date) => days.findIndex((day) => date && sameDay(day, date)));

  return (
    <View>
      <View style={styles.head}>
        <View aria-live="polite" style={styles.month}>
          <Text style={styles.monthName}>{formatDate(month, 'month')}</Text>
        </View>
        <StepButton icon="chevron-left" label="Previous month" onPress={() => step(-1)} />
        <StepButton icon="chevron-right" label="Next month" onPress={() => step(1)} />
      </View>
      <View aria-hidden style={styles.week}>
        {WEEKDAYS.map((weekday) => (
          <Text key={weekday} style={styles.weekday}>
            {formatDate(new Date(2023, 0, 1 + weekStart + weekday), 'weekday')}
          </Text>
        ))}
      </View>
      <ArrowKeys columns={7} entry={entry.find((index) => index >= 0) ?? 0} style={styles.week}>
        {WEEKDAYS.slice(0, empty).map((cell) => (
          <View key={`empty-${cell}`} style={styles.cell} />
        ))}
        {days.map((day) => (
          <Day
            key={day.getDate()}
            day={day}
            selected={value !== null && sameDay(day, value)}
            today={sameDay(day, today)}
            disabled={Boolean(firstDay && day < firstDay)}
            onPress={() => onChange(day)}
          />
        ))}
      </ArrowKeys>
    </View>
  );
}

/**
 * Gives the offsets for the weekday names and, cut to `empty`, the cells before the first day.
 */
const WEEKDAYS = [0, 1, 2, 3, 4, 5, 6];

interface StepButtonProps {
  icon: 'chevron-left' | 'chevron-right';
  label: string;
  onPress: () => void;
}

/**
 * hitSlop adds 4 points on each side, so the 36 point circle takes presses on 44. The two buttons
 * stand 8 apart, so their areas meet without overlapping.
 */
function StepButton({ icon, label, onPress }: StepButtonProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={label}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.step, pressed && styles.stepPressed]}
    >
      <Icon name={icon} size={18} color={c.textBody} />
    </Pressable>
  );
}

interface DayProps {
  day: Date;
  selected: boolean;
  today: boolean;
  disabled: boolean;
  onPress: () => void;
}

/**
 * The whole cell takes the press, not just the circle, and its label is the full date because the
 * number alone doesn't tell the month. The order of the styles matters: `selected` removes the
 * border that `today` adds, and `selectedNumber` wins over `faint`.
 */
function Day({ day, selected, today, disabled, onPress }: DayProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={formatDate(day, 'fullDay')}
      aria-selected={selected}
      disabled={disabled}
      onPress={onPress}
      style={styles.cell}
    >
      <View style={[styles.circle, today && styles.today, selected && styles.selected]}>
        <Text
          style={[
            styles.number,
            (today || selected) && styles.bold,
            disabled && styles.faint,
            selected && styles.selectedNumber,
          ]}
        >
          {day.getDate()}
        </Text>
      </View>
    </Pressable>
  );
}

// A little less than a seventh: seven exact ones add up to more than the whole on some phones, and the last one wraps.
const DAY_WIDTH = '14.28%';

const useStyles = createStyles((c) => ({
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, marginBottom: 8 },
  month: { flex: 1, marginLeft: 2 },
  monthName: { ...type.bodyLg, fontWeight: '600', color: c.textStrong },
  step: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: c.surfaceSunken,
  },
  stepPressed: { backgroundColor: c.surfaceSelected },
  week: { flexDirection: 'row', flexWrap: 'wrap' },
  weekday: {
    ...type.small,
    width: DAY_WIDTH,
    paddingVertical: 4,
    textAlign: 'center',
    color: c.textFaint,
  },
  cell: { width: DAY_WIDTH, height: 42, alignItems: 'center', justifyContent: 'center' },
  circle: {
    width: 36,
    height: 36,
    borderRadius: 18,
    alignItems: 'center',
    justifyContent: 'center',
  },
  today: { borderWidth: 1, borderColor: c.lineStrong },
  selected: { borderWidth: 0, backgroundColor: c.actionPrimaryBg },
  number: { ...type.body, color: c.textBody },
  bold: { fontWeight: '700' },
  faint: { color: c.textFaint },
  selectedNumber: { color: c.actionPrimaryText },
}));
