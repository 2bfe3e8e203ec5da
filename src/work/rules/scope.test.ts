/*
 * Checks which scopes are accepted from outside, which project a new task goes to, and how a
 * branch gets its name.
 */
import { branchFor } from './branch';
import { addTarget, scopeFrom } from './scope';

test.each([
  ['you', 'you'],
  ['team', 'team'],
  ['project:p1', 'project:p1'],
  ['project:', null],
  ['project:a b', null],
  ['project:a:b', null],
  ['project:../members', null],
  [['team', 'you'], null],
  [undefined, null],
])('%j as a scope is %j', (value, scope) => {
  expect(scopeFrom(value)).toBe(scope);
});

test('a new task goes where the view is, or to a project that is still in use', () => {
  const projects = [{ id: 'p1' }, { id: 'p2' }] as never;
  expect(addTarget('you', 'p1', 'p2', projects)).toBeNull();
  // The project in view wins even though `p3` is not in the list; only the picked one is looked up
  // there.
  expect(addTarget('project:p3', null, 'p2', projects)).toBe('p3');
  expect(addTarget('team', 'p4', 'p2', projects)).toBe('p4');
  expect(addTarget('team', null, 'p2', projects)).toBe('p2');
  expect(addTarget('team', null, 'archived', projects)).toBe('p1');
  // Undefined means there is no project to add to, unlike the null of a personal task.
  expect(addTarget('team', null, null, [])).toBeUndefined();
});

test.each([
  ['Crème brûlée: burn it, twice!', 'ops-12-creme-brulee-burn-it-twice'],
  ['one two three four five six seven', 'ops-12-one-two-three-four-five-six'],
  [`${'a'.repeat(72)} bc`, `ops-12-${'a'.repeat(72)}`],
  ['日本', 'ops-12'],
])('%s names a branch', (title, branch) => {
  // In the long title "ops-12-" and 72 letters make 79 characters, so the cut at 80 leaves a
  // hyphen at the end, which is dropped.
  expect(branchFor('OPS-12', title)).toBe(branch);
});
