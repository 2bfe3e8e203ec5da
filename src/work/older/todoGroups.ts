/*
 * Sorts a member's to-dos into titled groups, ready to be drawn from top to bottom. The filter
 * comes first; then each open to-do that isn't a pending suggestion gets exactly one place, while
 * suggestions and done ones are picked straight from the filtered list. The sorting helpers work
 * on copies, so the list passed in keeps its order.
 */
import type { Todo } from '#/core/records/work';
import { dayNumber, isOverdue } from '../rules/days';
import { assigneesOf, needsYou } from '../todoRules';

/** Which to-dos are shown. */
export type TodoFilter = 'all' | 'mine' | 'byMe' | 'agents';

/**
 * "mine" goes by assignees alone, so a to-do that somebody else owns can pass. "byMe" needs both
 * the ownership and at least one assignee: a member's own to-do without one passes neither.
 */
const PASSES: Readonly<Record<TodoFilter, (todo: Todo, memberId: string) => boolean>> = {
  all: () => true,
  mine: (todo, memberId) => assigneesOf(todo).includes(memberId),
  byMe: (todo, memberId) => todo.ownerId === memberId && assigneesOf(todo).length > 0,
  agents: ({ agent }) => Boolean(agent),
};

export interface TodoGroup {
  /**
   * Has to be unique within a result: the screen builds its row keys from it, and knows the
   * suggestions by it.
   */
  key: string;
  title: string;
  todos: Todo[];
  tone?: 'warning';
  collapsible?: boolean;
}

/** The member's to-dos in the order in which they ask for attention. "No date" is there also when it is empty. */
export function groupTodos(
  list: readonly Todo[],
  memberId: string,
  filter: TodoFilter = 'all',
  now: Date,
): TodoGroup[] {
  const shown = list.filter((todo) => PASSES[filter](todo, memberId));
  // Pending suggestions are held back here because they have a group of their own, so a late one
  // isn't listed as overdue too.
  const active = shown
    .filter(({ status, suggestion }) => status === 'open' && suggestion !== 'pending')
    .map((todo) => ({ todo, place: placeOf(todo, memberId, now) }));
  const at = (wanted: Place) => active.filter(({ place }) => place === wanted).map(({ todo }) => todo);

  const groups: TodoGroup[] = [
    { key: 'needs', title: 'Needs you', todos: at('needs'), tone: 'warning' },
    {
      key: 'suggested',
      title: 'Suggested by agents',
      todos: shown.filter(({ suggestion }) => suggestion === 'pending'),
    },
    { key: 'overdue', title: 'Overdue', todos: byDue(at('overdue')), tone: 'warning' },
    { key: 'today', title: 'Today', todos: byDue(at('today')) },
    { key: 'upcoming', title: 'Upcoming', todos: byDue(at('upcoming')) },
    { key: 'undated', title: 'No date', todos: byPosition(at('undated')) },
    { key: 'agents', title: 'With agents', todos: at('agents') },
    {
      key: 'done',
      title: 'Done',
      todos: byCompletion(shown.filter(({ status }) => status === 'done')),
      collapsible: true,
    },
  ];
  return groups.filter(({ key, todos }) => todos.length > 0 || key === 'undated');
}

type Place = 'needs' | 'overdue' | 'today' | 'agents' | 'upcoming' | 'undated';

/**
 * The first test that holds decides, so their order is the ranking. Due at 9:00 with `now` at
 * noon, a to-do is both late and of today, and it ends up as overdue.
 */
function placeOf(todo: Todo, memberId: string, now: Date): Place {
  const { dueAt, agent } = todo;
  if (needsYou(todo, memberId)) return 'needs';
  if (isOverdue(todo, now)) return 'overdue';
  if (dueAt && dayNumber(dueAt) === dayNumber(now)) return 'today';
  // A to-do that an agent is working on can wait, unless its day has come.
  if (agent?.state === 'working' || agent?.state === 'subtasks') return 'agents';
  return dueAt ? 'upcoming' : 'undated';
}

/**
 * Lower comes first. A priority that isn't listed, such as 'low', counts as 2.
 */
const URGENCY = new Map([
  ['high', 0],
  ['normal', 1],
]);

/**
 * Priority matters only when the due times are equal, since a difference of 0 falls through the
 * `||`. For two at 20:00, high against low gives 0 - 2 = -2, so high comes first.
 */
function byDue(todos: readonly Todo[]): Todo[] {
  const urgencyOf = ({ priority }: Todo) => URGENCY.get(priority) ?? 2;
  return [...todos].sort(
    (a, b) => Date.parse(a.dueAt ?? '') - Date.parse(b.dueAt ?? '') || urgencyOf(a) - urgencyOf(b),
  );
}

/** As the member has put them, and the others below, newest first. */
function byPosition(todos: readonly Todo[]): Todo[] {
  return [...todos].sort((a, b) => {
    // A missing position becomes Infinity and so sorts below every placed one. Equal values must
    // be caught before subtracting, because Infinity - Infinity is NaN, which is no order.
    const [first, second] = [a.position ?? Infinity, b.position ?? Infinity];
    return first === second ? newestFirst(a.createdAt, b.createdAt) : first - second;
  });
}

function byCompletion(todos: readonly Todo[]): Todo[] {
  return [...todos].sort((a, b) => newestFirst(a.completedAt, b.completedAt));
}

/**
 * Compares the dates as text, which follows time for ISO strings of one format. The greater one
 * gets -1 and so comes first.
 */
function newestFirst(a: string | null, b: string | null): number {
  const [first, second] = [a ?? '', b ?? ''];
  return first === second ? 0 : first < second ? 1 : -1;
}
