/*
 * Checks how tasks are sorted into the sections of a list and the columns of a board, and how many
 * things are counted as waiting on the member. Most tests build rows from a few fields, run them
 * through the grouping and compare short lines of section key and task ids, so both the place and
 * the order of each task are checked. The clock is fixed, since overdue, today and upcoming depend
 * on it.
 */
import type { ProjectStatus, Todo, TodoAgentState } from '#/core/records/work';
import { row, todo } from '../fixtures';
import { columnOf, columnsFor } from './columns';
import { looseApprovals, waitingCount } from './needs';
import { boardColumns, columnSections, forYouSections, type Section } from './sections';
import { stageOf } from './stages';

const now = new Date('2027-03-10T11:00');
/**
 * The day is padded to two digits because the date string needs them: 3 becomes "2027-03-03".
 */
const on = (day: number, time = '15:00') =>
  new Date(`2027-03-${String(day).padStart(2, '0')}T${time}`).toISOString();
const agent = (state: TodoAgentState, runId = 'r1') =>
  ({ agent: { memberId: 'bot', state, handedBy: 'ana', run: { id: runId } } }) as Partial<Todo>;

/** "today: a b" */
const told = (sections: Section[]) =>
  sections.map(({ key, items }) => `${key}: ${items.map(({ task }) => task.id).join(' ')}`.trim());

test('the member sees each task in one place, and only once', () => {
  // The member is `ana`. The third argument is what the server says the row needs, which is not
  // always still true: `unblocked` has an agent at work again, `idea` is only suggested and
  // `finished` is done, so none of them belongs under needs.
  const items = [
    row('late', { dueAt: on(10, '09:00') }),
    row('all-day', { dueAt: on(10, '00:00'), allDay: true }),
    row('last-week', { dueAt: on(3), allDay: true }),
    row('later', { dueAt: on(11) }),
    row('whenever'),
    row('given-away', { assigneeIds: ['ben'], dueAt: on(10) }),
    row('shared', { assigneeIds: ['ben', 'ana'], dueAt: on(10, '16:00') }),
    row('stuck', { stage: 'blocked' }),
    row('unblock', { stage: 'blocked' }, 'unblock'),
    row('unblocked', agent('working'), 'blocked'),
    row('idea', { suggestion: 'pending' }, 'review'),
    row('finished', { status: 'done', stage: 'done' }, 'review'),
    row('part', { parentId: 'whenever' }),
    row('asking-part', { parentId: 'whenever' }, 'plan'),
    row('part-of-another', { parentId: 'elsewhere' }),
  ];
  // At 11:00 `late`, due at 09:00, is overdue, but `all-day` is not, as its whole day counts.
  // `part` is missing because its task is listed; `asking-part` has the same parent but stays
  // since it asks for something.
  expect(told(forYouSections(items, 'ana', undefined, now))).toEqual([
    'needs: unblock asking-part',
    'suggested: idea',
    'blocked: stuck',
    'overdue: last-week late',
    'today: all-day shared',
    'upcoming: later',
    'undated: whenever part-of-another',
    'moving: given-away unblocked',
    'done: finished',
  ]);
  // With no tasks at all these two sections are still there, while the others go.
  expect(told(forYouSections([], 'ana', undefined, now))).toEqual(['today:', 'undated:']);
});

test('rows are in the order of urgency, or as the member has put them', () => {
  const undated = forYouSections(
    [
      row('old'),
      row('new', { createdAt: on(11) }),
      row('second', { position: 2 }),
      row('first', { position: 1 }),
    ],
    'ana',
    undefined,
    now,
  );
  // Placed rows come first by position. Those without one rank equal after them, the newest first.
  expect(told(undated)).toContain('undated: first second new old');
  const dueAt = on(12);
  const due = columnSections(
    [
      row('undated', { priority: 'high' }),
      row('low', { dueAt, priority: 'low' }),
      row('high', { dueAt, priority: 'high' }),
      row('normal', { dueAt }),
      row('sooner', { dueAt: on(11), priority: 'low' }),
    ],
    columnsFor(null),
  );
  // The date goes before priority, so `sooner` leads although it is low, and `undated` comes last
  // although it is high.
  expect(told(due)).toEqual(['todo: sooner high normal low undated']);
});

const status = (id: string, kind: ProjectStatus['kind'], position: number, builtIn = false) => ({
  id,
  name: id,
  kind,
  position,
  builtIn,
});

test("a project's own statuses make its columns, and a task without one goes to its stage's", () => {
  // Given out of order on purpose: the columns have to follow `position`.
  const columns = columnsFor([
    status('Shipped', 'done', 4, true),
    status('Building', 'doing', 3, true),
    status('Ideas', 'todo', 1),
    status('Next', 'todo', 2, true),
  ]);
  const place = (fields: Partial<Todo>) => columnOf(todo('a', fields), columns)?.key;
  expect(place({ statusId: 'Ideas' })).toBe('Ideas');
  expect(place({ statusId: 'gone' })).toBe('Next');
  // No column is of kind `review`, so there is no place for it.
  expect(place({ stage: 'review' })).toBeUndefined();

  const items = [
    row('a', { stage: 'doing' }),
    row('b', { stage: 'doing' }, 'review'),
    row('c', { statusId: 'Next' }),
  ];
  const sections = columnSections(items, columns);
  // Here `b` moves up to needs, and the empty Shipped is left out while the empty Ideas stays.
  expect(told(sections)).toEqual(['needs: b', 'Building: a', 'Ideas:', 'Next: c']);
  expect(sections.map(({ addLabel }) => addLabel)).toEqual([
    undefined,
    'Add to Building',
    'Add a task',
    undefined,
  ]);
  // The board keeps each column, also an empty one, and leaves `b` in Building. The spread only
  // gives the columns the shape that `told` takes.
  expect(
    told(boardColumns(items, columns).map(({ column, ...rest }) => ({ ...column, title: '', ...rest }))),
  ).toEqual(['Ideas:', 'Next: c', 'Building: a b', 'Shipped:']);
});

test.each([
  [{ stage: 'todo', ...agent('working') }, 'todo'],
  [{ stage: null, ...agent('none') }, 'todo'],
  [{ stage: null, ...agent('plan') }, 'doing'],
  [{ stage: null, status: 'done', ...agent('blocked') }, 'done'],
] as const)('%j stands at %s', (fields, stage) => {
  // A stage that is set wins over the agent's state. Without one the agent's state decides, except
  // that a done task is done even if its agent is blocked.
  expect(stageOf(todo('a', fields as Partial<Todo>))).toBe(stage);
});

test("an approval for a listed task's run counts with the task", () => {
  const approvals = ['r1', 'r2', 'r3'].map((id) => ({ run: { id }, where: '', text: '' })) as never;
  const items = [row('a', agent('working', 'r1'), 'approve'), row('b', {}, 'review'), row('c')];
  expect(looseApprovals(approvals, items)).toHaveLength(2);
  // `a` and `b` ask for something, and r2 and r3 belong to no listed task: 2 + 2 = 4. The 9 is not
  // used, as there is a list.
  expect(waitingCount(items, approvals, 9)).toBe(4);
  // Without a list no approval can be matched to a task, so all three are added to the given
  // count: 9 + 3 = 12.
  expect(waitingCount(undefined, approvals, 9)).toBe(12);
});
