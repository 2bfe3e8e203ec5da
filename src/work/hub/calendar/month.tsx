/*
 * Draws one month as a page of weeks, with its name, arrows to the months beside it and a row of
 * weekday names. The page is state of its own, while the selected day belongs to the caller and
 * changes through onPick. Turning the page changes both: the page moves and a day in the new month
 * is picked. The tasks are narrowed once to the days of the page, and every week places its bars
 * from that smaller list.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { WorkItem } from '#/core/records/work';
import { useToday } from '#/core/today';
import { IconButton } from '#/ui/controls/button';
import { formatDate } from '#/ui/dateSheet/moments';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { monthWeeks } from '../../rules/calendar';
import { dayNumber, taskDays } from '../../rules/days';
import { Week } from './week';

/**
 * Names stand over the columns by position alone, so their order has to be that of the days in a
 * row from monthWeeks.
 */
const WEEKDAYS = ['Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat', 'Sun'];

interface MonthProps {
  tasks: readonly WorkItem[];
  selected: Date;
  onPick: (day: Date | undefined) => void;
}

export function Month({ tasks, selected, onPick }: MonthProps) {
  const styles = useStyles();
  const today = useToday();
  // Read from selected on mounting only. A tap on a faint day of a neighbouring month selects it
  // and leaves the page where it is.
  const [first, setFirst] = useState(() => new Date(selected.getFullYear(), selected.getMonth(), 1));
  const weeks = monthWeeks(first.getFullYear(), first.getMonth());
  const shown = tasksWithin(tasks, weeks);

  // Date carries a month outside 0 to 11 into the year: from January, -1 gives December of the
  // year before.
  const turn = (by: number) => {
    const month = new Date(first.getFullYear(), first.getMonth() + by, 1);
    setFirst(month);
    // In the current month undefined stands for today. In others the first of the month is
    // selected.
    onPick(isMonthOf(month, today) ? undefined : month);
  };

  return (
    <View style={styles.month}>
      <View style={styles.head}>
        <View aria-live="polite" style={{ flex: 1 }}>
          <Text role="heading" aria-level={2} style={styles.title}>
            {formatDate(first, 'month')}
          </Text>
        </View>
        <IconButton icon="chevron-left" label="Previous month" onPress={() => turn(-1)} />
        <IconButton icon="chevron-right" label="Next month" onPress={() => turn(1)} />
      </View>
      <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.weekdays}>
        {WEEKDAYS.map((name) => (
          <Text key={name} style={styles.weekday}>
            {name}
          </Text>
        ))}
      </View>
      {weeks.map((days) => (
        <Week
          key={dayNumber(days[0] ?? first)}
          days={days}
          tasks={shown}
          month={first.getMonth()}
          today={today}
          selected={selected}
          onSelect={onPick}
        />
      ))}
    </View>
  );
}

/**
 * The year counts too, or the same month of another year would pass for this one.
 */
function isMonthOf(month: Date, day: Date): boolean {
  return month.getFullYear() === day.getFullYear() && month.getMonth() === day.getMonth();
}

/** The tasks of this page. Each week then doesn't have to go through thousands. */
function tasksWithin(tasks: readonly WorkItem[], weeks: readonly Date[][]): WorkItem[] {
  const first = weeks[0]?.[0];
  if (!first) return [];
  const from = dayNumber(first);
  // The last day of the page, itself included: five weeks from day 100 end at 100 + 35 - 1 = 134.
  const to = from + 7 * weeks.length - 1;
  return tasks.filter(({ task }) => {
    const days = taskDays(task);
    // Two ranges overlap when each begins no later than the other ends, so a task from 130 to 140
    // stays on a page that ends at 134. Tasks without days drop out.
    return days && days.from <= to && days.to >= from;
  });
}

const useStyles = createStyles((c) => ({
  month: { borderBottomWidth: 1, borderBottomColor: c.line },
  head: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingRight: 8, paddingTop: 4 },
  title: { ...serif(21, 1.2), color: c.textStrong },
  weekdays: { flexDirection: 'row', paddingVertical: 6 },
  weekday: { ...type.meta, fontSize: 10.5, flex: 1, textAlign: 'center', color: c.textFaint },
}));
