/*
 * Lets the person choose whether a huddle repeats, on which days and for how long. Presses change
 * only the plan, while the days shown as chosen are read from the schedule worked out from it.
 * That way the weekday of the start is shown even if nobody picked it.
 */
import { Text, View } from 'react-native';
import { WEEKDAYS } from '#/core/text/format';
import { Label } from '#/ui/controls/text';
import { Pills } from '#/ui/pills';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { weekdayIn } from '../../times/wallTime';
import { formatWall } from '../../times/words';
import type { MeetingForm } from '../useMeetingForm';

/**
 * A number as the end counts weeks, while a string is a last day. `scheduleOf` tells them apart by
 * type.
 */
const WEEKS = [4, 8, 12, 26];
/**
 * Sunday is 0, as in the schedule, and only the order on screen starts with Monday.
 */
const FROM_MONDAY = [1, 2, 3, 4, 5, 6, 0];

/** On which days the huddle comes again, and until when. */
export function Repeats({ form }: { form: MeetingForm }) {
  const styles = useStyles();
  const { plan, choose, schedule, meeting } = form;
  const { choice, picked } = plan.repeat;
  const choices = [
    { id: 'never', label: "Doesn't repeat" },
    { id: 'weekly', label: `Every ${formatWall(plan.when.start, 'longWeekday')}` },
    { id: 'weekdays', label: 'Every weekday' },
    { id: 'custom', label: 'Pick days' },
  ] as const;
  // The meeting's own last day is offered first, because a plan made from it holds that date as
  // its end and no other pill would match it.
  const ends: { id: typeof plan.end; label: string }[] = [
    ...(meeting?.repeatUntil ? [{ id: meeting.repeatUntil, label: `Until ${meeting.repeatUntil}` }] : []),
    { id: 0, label: 'Until you stop it' },
    ...WEEKS.map((weeks) => ({ id: weeks, label: `For ${weeks} weeks` })),
  ];
  // Undefined when nothing repeats, and also for a repeat without a list of days, such as a
  // monthly one. The choice of an end is then hidden.
  const days = schedule.repeat?.days;
  const startDay = weekdayIn(schedule.startsAt, schedule.timeZone);
  // The order of `picked` doesn't matter, as the schedule sorts the days. If the start moves from
  // Monday to Tuesday with [1, 3] picked, the days become 1, 2 and 3.
  const toggle = (day: number) => {
    const next = picked.includes(day) ? picked.filter((other) => other !== day) : [...picked, day];
    choose({ repeat: { choice, picked: next } });
  };

  // `picked` is passed on with each choice, so going from "Pick days" to another one and back
  // brings the same days again.
  return (
    <>
      <Label>Repeats</Label>
      <View style={styles.groups}>
        <Pills
          label="Repeats"
          options={choices}
          value={choice}
          onPress={(id) => choose({ repeat: { choice: id, picked } })}
        />
        {choice === 'custom' && (
          <View role="group" aria-label="Days" style={styles.days}>
            {FROM_MONDAY.map((day) => (
              <DayToggle
                key={day}
                day={day}
                on={Boolean(days?.includes(day))}
                fixed={day === startDay}
                onPress={() => toggle(day)}
              />
            ))}
          </View>
        )}
        {days && (
          <Pills small label="Ends" options={ends} value={plan.end} onPress={(end) => choose({ end })} />
        )}
      </View>
    </>
  );
}

interface DayToggleProps {
  day: number;
  on: boolean;
  /** The huddle begins on this day. */
  fixed: boolean;
  onPress: () => void;
}

/**
 * The day of the start can't be switched off: the schedule would add it again at once.
 */
function DayToggle({ day, on, fixed, onPress }: DayToggleProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="checkbox"
      aria-label={WEEKDAYS[day]}
      aria-checked={on}
      disabled={fixed}
      onPress={onPress}
      style={[styles.day, on && styles.on]}
    >
      <Text style={[styles.dayName, on && styles.onName]}>{WEEKDAYS[day]?.slice(0, 2)}</Text>
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  groups: { gap: 12 },
  days: { flexDirection: 'row', gap: 6 },
  day: {
    flex: 1,
    minHeight: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: radius.lg,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  on: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  dayName: { ...type.small, fontWeight: '600', color: c.textMuted },
  onName: { color: c.actionPrimaryText },
}));
