/*
 * Sorts work items into the titled groups that a screen shows: the member's own view, the list of
 * a team or project, and its board. Each view narrows the items first, gathers them under a key
 * with groupBy, and then puts groups in order by due date, place or completion. The time comes in
 * as an argument and nothing is kept between calls. Both lists drop the sections that
 * isWorthShowing turns down, while the board returns its columns even when they are empty.
 */
import type { NewTodo, Stage, Todo, WorkItem } from '#/core/records/work';
import { assigneesOf } from '../todoRules';
import { type Column, columnOf, moveTo } from './columns';
import { dayNumber, dueDefault, isOverdue } from './days';
import { type Filter, listed, NO_FILTER, passes, topLevel } from './filter';
import { asksYou } from './needs';
import { byCompletion, byDue, byPlace } from './order';
import { stageOf } from './stages';

/** The fields that a task starts with when it is added at a certain place. */
export type TaskStart = Omit<Partial<NewTodo>, 'title'>;

export interface Section {
  key: string;
  title: string;
  items: WorkItem[];
  tone?: 'warning' | 'danger';
  /**
   * Set where a section stands for a stage. Sections by day, such as Today, have none.
   */
  kind?: Stage;
  /** Present where a task can be added. */
  add?: TaskStart;
  addLabel?: string;
  collapsible?: boolean;
}

/** The member's own view: what waits on them first, then by day. */
export function forYouSections(
  items: readonly WorkItem[],
  memberId: string,
  filter: Filter = NO_FILTER,
  now: Date,
): Section[] {
  const shown = listed(items).filter(({ task }) => passes(task, filter, memberId));
  const groups = groupBy(shown, (item) => placeForYou(item, memberId, now));
  // A place that no task fell into has no entry in the map and reads as an empty list.
  const of = (place: Place) => groups.get(place) ?? [];

  // This is the order of the returned sections. Where a task goes is settled by the order of the
  // tests in placeForYou, which is a different one.
  const sections: Section[] = [
    needsSection(of('needs')),
    { key: 'suggested', title: 'Suggested by agents', items: of('suggested') },
    { key: 'blocked', title: 'Blocked', items: of('blocked'), kind: 'blocked' },
    { key: 'overdue', title: 'Overdue', items: byDue(of('overdue')), tone: 'danger' },
    {
      key: 'today',
      title: 'Today',
      items: byDue(of('today')),
      add: { dueAt: dueDefault('today', now) },
      addLabel: 'Add a task for today',
    },
    { key: 'upcoming', title: 'Upcoming', items: byDue(of('upcoming')) },
    { key: 'undated', title: 'No date', items: byPlace(of('undated')), add: {}, addLabel: 'Add a task' },
    { key: 'moving', title: 'Moving without you', items: byDue(of('moving')) },
    doneSection(of('done')),
  ];
  return sections.filter(isWorthShowing);
}

type Place =
  'needs' | 'suggested' | 'blocked' | 'overdue' | 'today' | 'upcoming' | 'undated' | 'moving' | 'done';

/**
 * The first test that matches wins, so each task lands in one section. A blocked task that was due
 * yesterday goes to Blocked and not to Overdue, and if it asks something of the member it goes to
 * Needs you instead.
 */
function placeForYou(item: WorkItem, memberId: string, now: Date): Place {
  const { task } = item;
  if (asksYou(item)) return 'needs';
  if (task.suggestion === 'pending') return 'suggested';
  if (task.status !== 'open') return 'done';
  if (stageOf(task) === 'blocked') return 'blocked';
  // Stands before the date tests, so a late task that an agent is working on doesn't show as
  // overdue.
  if (isWithOthers(task, memberId)) return 'moving';
  if (!task.dueAt) return 'undated';
  if (isOverdue(task, now)) return 'overdue';
  return dayNumber(task.dueAt) === dayNumber(now) ? 'today' : 'upcoming';
}

/** Whether agents are working on the task, or the member has given it to others. */
function isWithOthers(task: Todo, memberId: string): boolean {
  const { agent, planning, ownerId } = task;
  if (agent?.state === 'working' || agent?.state === 'subtasks' || planning?.state === 'planning')
    return true;
  const assignees = assigneesOf(task);
  // With ana as owner, the assignees [ben] give true and [ana, ben] false. An empty list gives
  // false too, since nobody else has the task then.
  return ownerId === memberId && assignees.length > 0 && !assignees.includes(memberId);
}

/** What stands still comes first, and what hasn't begun last. */
const LIST_ORDER: readonly Stage[] = ['blocked', 'review', 'doing', 'todo'];

/** The tasks of a team or a project as a list. */
export function columnSections(items: readonly WorkItem[], columns: readonly Column[]): Section[] {
  const shown = listed(items).filter(({ task }) => task.suggestion !== 'pending');
  const open = shown.filter(({ task }) => task.status === 'open');
  // Tasks that ask something of the member are left out here because they go into the needs
  // section below, and would otherwise show twice.
  const byColumn = groupBy(
    open.filter((item) => !asksYou(item)),
    ({ task }) => columnOf(task, columns),
  );
  const start = columns.find(({ kind }) => kind === 'todo');
  // Columns of the same stage keep their given order. LIST_ORDER has no 'done', so done columns
  // drop out, and finished tasks are added below by their status.
  const sections = LIST_ORDER.flatMap((stage) => columns.filter(({ kind }) => kind === stage)).map(
    (column): Section => {
      const { key, name, kind } = column;
      const rows = byDue(byColumn.get(column) ?? []);
      const section = { key, title: name, kind, items: rows };
      if (column === start) return { ...section, add: moveTo(column), addLabel: 'Add a task' };
      if (kind !== 'doing' || rows.length === 0) return section;
      return { ...section, add: moveTo(column), addLabel: `Add to ${name}` };
    },
  );
  const done = shown.filter(({ task }) => task.status === 'done');
  return [needsSection(open.filter(asksYou)), ...sections, doneSection(done)].filter(isWorthShowing);
}

/** The tasks as a board. There, a task that waits on the member stays in its column. */
export function boardColumns(
  items: readonly WorkItem[],
  columns: readonly Column[],
): { column: Column; items: WorkItem[] }[] {
  const shown = topLevel(items).filter(({ task }) => task.suggestion !== 'pending');
  const byColumn = groupBy(shown, ({ task }) => columnOf(task, columns));
  return columns.map((column) => {
    const rows = byColumn.get(column) ?? [];
    return { column, items: column.kind === 'done' ? byCompletion(rows) : byDue(rows) };
  });
}

function needsSection(items: WorkItem[]): Section {
  return { key: 'needs', title: 'Needs you', items, tone: 'warning' };
}

function doneSection(items: WorkItem[]): Section {
  return { key: 'done', title: 'Done', items: byCompletion(items), kind: 'done', collapsible: true };
}

/** An empty section only shows where a task can be added to it. */
function isWorthShowing({ items, add }: Section): boolean {
  return items.length > 0 || add !== undefined;
}

/**
 * Items keep their order within a group. A Map compares objects by identity, so a lookup by column
 * only works with the very object that `keyOf` returned.
 */
function groupBy<K>(items: readonly WorkItem[], keyOf: (item: WorkItem) => K): Map<K, WorkItem[]> {
  const groups = new Map<K, WorkItem[]>();
  for (const item of items) {
    const key = keyOf(item);
    const group = groups.get(key);
    if (group) group.push(item);
    else groups.set(key, [item]);
  }
  return groups;
}
