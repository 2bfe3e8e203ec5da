/*
 * Checks which lines entriesOf makes of sections, and in which order, by comparing their keys.
 * Each case changes a few fields of one base, so the expected keys show the effect of just those.
 * A second test looks at the heading where runs and tasks stand together.
 */
import type { Approval } from '#/core/records/runs';
import { row } from '../fixtures';
import type { Section } from '../rules/sections';
import { entriesOf, type Shown } from './entries';

/**
 * One section is empty, one has a task that can be added to, and one can be closed.
 */
const sections: Section[] = [
  { key: 'today', title: 'Today', items: [], add: {}, addLabel: 'Add a task for today' },
  { key: 'undated', title: 'No date', items: [row('a')], add: {} },
  { key: 'done', title: 'Done', items: [row('b', { status: 'done' })], collapsible: true },
];
/**
 * Only the id of the run is filled in, as entriesOf reads nothing else of an approval.
 */
const approval = { run: { id: 'r1' } } as Approval;
const shown: Shown = { approvals: [], open: false, canAdd: true, searching: false };
const keys = (changes: Partial<Shown>) => entriesOf(sections, { ...shown, ...changes }).map(({ key }) => key);

// A search opens the done tasks even though open is false.
test.each<[Partial<Shown>, string[]]>([
  [{}, ['head:today', 'add:today', 'head:undated', 'a', 'add:undated', 'head:done']],
  [{ canAdd: false, open: true }, ['head:undated', 'a', 'head:done', 'b']],
  [{ searching: true }, ['head:undated', 'a', 'head:done', 'b']],
  [{ approvals: [approval], canAdd: false }, ['head:needs', 'run:r1', 'head:undated', 'a', 'head:done']],
])('lists the sections with %j', (changes, expected) => {
  expect(keys(changes)).toEqual(expected);
});

test('runs to approve stand above the tasks that need the member, and count with them', () => {
  // With this section there already no second heading is made, and one run and one task count as
  // 2.
  const needs: Section = { key: 'needs', title: 'Needs you', items: [row('a')], tone: 'warning' };
  const [head, ...rest] = entriesOf([needs], { ...shown, approvals: [approval] });
  expect(head).toMatchObject({ count: 2, tone: 'warning', open: null });
  expect(rest.map(({ key }) => key)).toEqual(['run:r1', 'a']);
});
