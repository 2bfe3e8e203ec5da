/*
 * Shows a month of tasks and, in the same scrolling list, the tasks of the selected day. The outer
 * component narrows the items and settles the day; the inner one draws the month as the header of
 * the list and the day's tasks as its rows. A day tapped in the month goes up through onPick and
 * takes effect when the caller hands it back as picked. The footer offers to add a task on that
 * day and tells how many open tasks the calendar can't place.
 */
import type { ReactElement } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { WorkItem } from '#/core/records/work';
import { useToday } from '#/core/today';
import { LongList } from '#/platform/longList';
import type { RefreshProps } from '#/platform/types';
import { Hint } from '#/ui/controls/text';
import { formatDate } from '#/ui/dateSheet/moments';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { AddLine } from '../../pieces/addLine';
import { StandStill } from '../../rows/standStill';
import { TaskRow } from '../../rows/taskRow';
import { tasksOn } from '../../rules/calendar';
import { taskDays } from '../../rules/days';
import { topLevel } from '../../rules/filter';
import { Month } from './month';

interface TaskCalendarProps {
  items: readonly WorkItem[];
  inProject: string | null;
  canAdd: boolean;
  refreshControl: ReactElement<RefreshProps>;
  /** Without one it is today. */
  picked: Date | undefined;
  /**
   * Undefined goes back to today.
   */
  onPick: (day: Date | undefined) => void;
  /**
   * Gets the selected day, from the line under the day's tasks.
   */
  onAdd: (day: Date) => void;
  onChanged: () => void;
}

/** The tasks of a month, and below it those of the selected day. */
export function TaskCalendar({ items, picked, ...days }: TaskCalendarProps) {
  const today = useToday();
  // Tasks whose suggestion is pending go here, before anything is drawn, so the bars, the rows and
  // the count of undated tasks all agree.
  const tasks = topLevel(items).filter(({ task }) => task.suggestion !== 'pending');
  return <Days tasks={tasks} selected={picked ?? today} {...days} />;
}

/**
 * The day is settled by now: selected has a value even where picked had none.
 */
interface DaysProps extends Omit<TaskCalendarProps, 'items' | 'picked'> {
  tasks: readonly WorkItem[];
  selected: Date;
}

/**
 * Apart from `TaskCalendar`, which picks the tasks: another day then doesn't lay out the month's bars again.
 */
function Days({ tasks, inProject, canAdd, refreshControl, selected, onPick, onAdd, onChanged }: DaysProps) {
  const styles = useStyles();
  const { bottom } = useSafeAreaInsets();
  const rows = tasksOn(tasks, selected);
  const day = formatDate(selected, 'longDay');
  // The rows use these two besides their item, so the list gets them as extraData as well as
  // through renderItem.
  const around = { inProject, onChanged };
  // The order is a string because strings compare by value. It changes when a task comes, goes or
  // moves, but not when rows is merely a new array.
  return (
    <StandStill order={rows.map(({ task }) => task.id).join()}>
      <LongList
        data={rows}
        extraData={around}
        keyExtractor={({ task }) => task.id}
        estimatedItemSize={90}
        recycleItems
        renderItem={({ item }) => <TaskRow item={item} {...around} />}
        ListHeaderComponent={
          <View>
            <Month tasks={tasks} selected={selected} onPick={onPick} />
            <Text role="heading" aria-level={2} style={styles.day}>{`${day} · ${rows.length}`}</Text>
          </View>
        }
        ListFooterComponent={
          <View>
            {canAdd && <AddLine label={`Add a task on ${day}`} onPress={() => onAdd(selected)} />}
            <Undated tasks={tasks} />
          </View>
        }
        refreshControl={refreshControl}
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
        contentContainerStyle={{ paddingBottom: bottom + 24 }}
      />
    </StandStill>
  );
}

/**
 * Tells of the open tasks that have no days and so appear neither as bars nor as rows. With three
 * undated tasks, one of them done, it says that 2 aren't shown; with none it draws nothing.
 */
function Undated({ tasks }: { tasks: readonly WorkItem[] }) {
  const count = tasks.filter(({ task }) => task.status === 'open' && !taskDays(task)).length;
  if (count === 0) return null;
  return (
    <Hint style={{ marginHorizontal: 16 }}>
      {`${count} without a date ${count === 1 ? "isn't" : "aren't"} shown`}
    </Hint>
  );
}

const useStyles = createStyles((c) => ({
  day: { ...type.label, fontSize: 11.5, lineHeight: 15, color: c.textMuted, padding: 16, paddingBottom: 6 },
}));
