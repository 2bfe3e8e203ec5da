import type { WorkItem } from '#/core/records/work';
import { compareNames } from '#/core/text/collation';
import { dayNumber, taskDays } from './days';
import { byDue } from './order';

/** The tasks of a date. */
export function tasksOn(items: readonly WorkItem[], date: Date): WorkItem[] {
  const day = dayNumber(date);
  return byDue(
    items.filter(({ task }) => {
      const days = taskDays(task);
      return days !== null && days.from <= day && days.to >= day;
    }),
  );
}

/** The dates of a month's page: whole weeks from Monday, with days of the months around it. `month` counts from 0. */
export function monthWeeks(year: number, month: number): Date[][] {
  const lead = (new Date(year, month, 1).getDay() + 6) % 7;
  const length = new Date(year, month + 1, 0).getDate();
  return Array.from({ length: Math.ceil((lead + length) / 7) }, (_, week) =>
    Array.from({ length: 7 }, (__, day) => new Date(year, month, 1 + 7 * week + day - lead)),
  );
}

/** A task as a bar across the days of one week. */
export interface WeekBar {
  item: WorkItem;
  /** The first day it covers, from 0. */
  column: number;
  /** How many days it covers. */
  span: number;
  /** Its row among the bars, from 0. */
  lane: number;
  /** The task began before this week, or goes on after it. */
  before: boolean;
  after: boolean;
}

/** Longer bars lie above shorter ones that start with them, each as high up as there is room. */
export function weekBars(items: readonly WorkItem[], week: readonly Date[]): WeekBar[] {
  const [monday] = week;
  if (!monday) return [];
  const first = dayNumber(monday);
  const last = first + 6;
  const covering = items.flatMap((item) => {
    const days = taskDays(item.task);
    return days && days.from <= last && days.to >= first ? { item, ...days } : [];
  });
  covering.sort((a, b) => {
    return a.from - b.from || b.to - a.to || compareNames(a.item.task.title, b.item.task.title);
  });

  /** The last day taken in each lane. */
  const lanes: number[] = [];
  return covering.map(({ item, from, to }) => {
    const start = Math.max(from, first);
    const end = Math.min(to, last);
    const free = lanes.findIndex((taken) => taken < start);
    const lane = free < 0 ? lanes.length : free;
    lanes[lane] = end;
    return {
      item,
      column: start - first,
      span: end - start + 1,
      lane,
      before: from < first,
      after: to > last,
    };
  });
}
