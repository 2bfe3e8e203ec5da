import type { WorkItem } from '#/core/records/work';

const URGENCY = new Map([
  ['high', 0],
  ['normal', 1],
]);

/** The next due first, then the more urgent, then the newer. */
export function byDue(items: readonly WorkItem[]): WorkItem[] {
  return sortedBy(
    items,
    ({ task }) => (task.dueAt ? Date.parse(task.dueAt) : Infinity),
    ({ task }) => URGENCY.get(task.priority) ?? 2,
  );
}

/** Those without a date, as the member has put them. */
export function byPlace(items: readonly WorkItem[]): WorkItem[] {
  return sortedBy(items, ({ task }) => task.position ?? Infinity);
}

/** The last finished first. */
export function byCompletion(items: readonly WorkItem[]): WorkItem[] {
  const times = new Map(items.map((item) => [item, item.task.completedAt ?? '']));
  return [...items].sort((a, b) => compare(times.get(b) ?? '', times.get(a) ?? ''));
}

type Rank = (item: WorkItem) => number;

/** By both numbers in turn, and newest first where they are the same. Times are read once, not per comparison. */
function sortedBy(items: readonly WorkItem[], first: Rank, second: Rank = () => 0): WorkItem[] {
  return items
    .map((item) => ({ item, first: first(item), second: second(item) }))
    .sort(
      (a, b) =>
        compare(a.first, b.first) ||
        compare(a.second, b.second) ||
        compare(b.item.task.createdAt, a.item.task.createdAt),
    )
    .map(({ item }) => item);
}

function compare<T extends string | number>(a: T, b: T): number {
  return a < b ? -1 : Number(a > b);
}
