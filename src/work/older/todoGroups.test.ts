/*
 * Checks which group a to-do lands in, how groups and rows are ordered, and what each filter lets
 * through. The clock is passed in as a fixed value, so the results don't depend on the day of the
 * run.
 */
import type { Todo } from '#/core/records/work';
import { todo } from '../fixtures';
import { groupTodos, type TodoFilter } from './todoGroups';

/** A Wednesday at noon. */
const NOW = new Date(2027, 2, 10, 12);
/**
 * Built from local parts, as NOW is, so a given day means the same local day in any time zone.
 * Months count from zero: 2 is March.
 */
const at = (day: number, hours: number) => new Date(2027, 2, day, hours).toISOString();
const agent = (state: 'working' | 'review') => ({ memberId: 'scout', state, handedBy: 'ana' });

/**
 * Flattens each group to its title followed by its ids, so one comparison covers both the order of
 * groups and the order of rows.
 */
const groupsOf = (todos: Todo[], filter?: TodoFilter) =>
  groupTodos(todos, 'ana', filter, NOW).map(({ title, todos: shown }) => [
    title,
    ...shown.map(({ id }) => id),
  ]);

// The times sit close to the borders. At noon, 9:00 is overdue, yet an all-day to-do stamped 1:00
// still belongs to today, and 0:00 on the 11th is upcoming. An agent's to-do for tonight stays
// under "Today", while the one for tomorrow moves to "With agents".
test('each to-do stands where it asks for the most attention, and only there', () => {
  expect(
    groupsOf([
      todo('review, late', { agent: agent('review'), dueAt: at(9, 9) }),
      todo('review, done', { agent: agent('review'), status: 'done', completedAt: at(8, 9) }),
      todo('done later', { status: 'done', completedAt: at(9, 9) }),
      todo('suggested, late', { suggestion: 'pending', dueAt: at(9, 9) }),
      todo('this morning', { dueAt: at(10, 9) }),
      todo('all day', { dueAt: at(10, 1), allDay: true }),
      todo('tonight, low', { dueAt: at(10, 20), priority: 'low' }),
      todo('tonight, high', { dueAt: at(10, 20), priority: 'high' }),
      todo('agent, tonight', { dueAt: at(10, 21), agent: agent('working') }),
      todo('agent, tomorrow', { dueAt: at(11, 9), agent: agent('working') }),
      todo('just after midnight', { dueAt: at(11, 0) }),
      todo('older', { createdAt: at(1, 9) }),
      todo('newer', { createdAt: at(2, 9) }),
      todo('placed', { position: 3 }),
    ]),
  ).toEqual([
    ['Needs you', 'review, late'],
    ['Suggested by agents', 'suggested, late'],
    ['Overdue', 'this morning'],
    ['Today', 'all day', 'tonight, high', 'tonight, low', 'agent, tonight'],
    ['Upcoming', 'just after midnight'],
    ['No date', 'placed', 'newer', 'older'],
    ['With agents', 'agent, tomorrow'],
    ['Done', 'done later', 'review, done'],
  ]);
});

test.each<[TodoFilter, ...string[]]>([
  ['all', 'own', 'to myself', 'to Ben', "Ben's", 'agent'],
  ['mine', 'to myself', "Ben's"],
  ['byMe', 'to myself', 'to Ben'],
  ['agents', 'agent'],
])('of the filters "%s" leaves these', (filter, ...left) => {
  // None of these has a due date, so what passes the filter lands in "No date". The agent's state
  // is 'none' here, which shows that the "agents" filter asks only whether there is an agent.
  const todos = [
    todo('own'),
    todo('to myself', { assigneeId: 'ana' }),
    todo('to Ben', { assigneeId: 'ben' }),
    todo("Ben's", { ownerId: 'ben', assigneeId: 'ana' }),
    todo('agent', { agent: { ...agent('working'), state: 'none' } }),
  ];
  expect(groupsOf(todos, filter)).toEqual([['No date', ...left]]);
});
