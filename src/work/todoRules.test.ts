/*
 * Checks when a to-do needs a member, the words that say why, whether it stands in the member's
 * list, and whose task waits on it. Small helpers build the fields of a blocked, planned or
 * agent-run to-do, and the fixture makes `ana` its owner. The first table runs each case through
 * `needsYou` and `needLine` together, because the line makes sense only where the member is
 * needed.
 */
import type { Planning, Todo, TodoAgent } from '#/core/records/work';
import { todo } from './fixtures';
import { inYourList, needLine, needsYou, waitingOnYou } from './todoRules';

/**
 * `cleo` handed the work over without owning the to-do, so she is needed through `handedBy` alone.
 */
const agent = (state: TodoAgent['state'], fields: Partial<TodoAgent> = {}): Partial<Todo> => ({
  agent: { memberId: 'scout', state, handedBy: 'cleo', ...fields },
});
const blocked = (fields: object = {}): Partial<Todo> => ({
  stage: 'blocked',
  blocked: { byMemberId: 'ben', onMemberId: 'ana', at: '', ...fields },
});
/**
 * Without `proposedBy`, the line names the first of the planners, `mason`.
 */
const planned = (state: Planning['state'], proposedBy?: string): Partial<Todo> => ({
  planning: { state, proposedBy, agentIds: ['mason', 'scout'] } as Planning,
});
/**
 * Even a plan without items counts, since the rules only ask whether there is one.
 */
const plan = { items: [] };

// In "by nobody" the agent is at work, yet the block is what counts. As `byMemberId` is null, the
// line names the agent instead.
test.each<[string, Partial<Todo>, who: string | null, says: string]>([
  ['blocked on the member', blocked({ needs: 'a key' }), 'ben', 'needs you: a key'],
  ['for a reason not given', blocked(), 'ben', "needs you: it's blocked"],
  [
    'by nobody',
    { ...agent('working'), ...blocked({ byMemberId: null }) },
    'scout',
    "needs you: it's blocked",
  ],
  ['planned', planned('proposed', 'scout'), 'scout', 'has a plan for you to approve'],
  ['planned by several', planned('proposed'), 'mason', 'has a plan for you to approve'],
  ['planners disagree', planned('escalated'), 'mason', "the planners couldn't agree: you decide"],
  ['split by its agent', { ...agent('working'), plan }, 'scout', 'has a plan for you to approve'],
  ['finished', agent('review'), 'scout', 'is ready for your review'],
  ['stuck', agent('blocked', { blocker: 'no login' }), 'scout', 'is blocked: no login'],
  ['stuck without words', agent('blocked'), 'scout', 'is blocked: needs you'],
  ['failed', agent('failed'), 'scout', "couldn't finish"],
])('%s needs its owner, in words that say what for', (_, fields, who, says) => {
  expect(needsYou(todo('a', fields), 'ana')).toBe(true);
  expect(needLine(todo('a', fields), 'ana')).toEqual({ who, says });
  // The same fields on a done to-do need nobody: the status is checked before all else.
  expect(needsYou(todo('a', { ...fields, status: 'done' }), 'ana')).toBe(false);
  expect(needsYou(todo('a', fields), 'somebody')).toBe(false);
});

// Being listed is wider than being needed. A done to-do that is blocked on `cleo` stays in her
// list, because the check for the block ignores the status, while `ben`, who only marked it, gets
// neither.
test.each<[string, string, Partial<Todo>, needs: boolean, listed: boolean]>([
  ['an agent at work', 'ana', agent('working'), false, true],
  ['who handed it over', 'cleo', agent('review'), true, true],
  ['one of those who do it', 'emi', { ...agent('review'), assigneeIds: ['ben', 'emi'] }, true, true],
  ['who marked it blocked', 'ben', blocked(), false, false],
  [
    'blocked on the member, and done',
    'cleo',
    { ...blocked({ onMemberId: 'cleo' }), status: 'done' },
    false,
    true,
  ],
])('%s', (_, memberId, fields, needs, listed) => {
  const task = todo('a', fields);
  expect({ needs: needsYou(task, memberId), listed: inYourList(task, memberId) }).toEqual({ needs, listed });
});

test('somebody waits on whoever does a task, not on its owner', () => {
  const link = (id: string, doerId: string, status: 'open' | 'done' = 'open') => {
    return { id, title: id, status, visible: true, doerId };
  };
  // `own` is ben's own work and `over` is done already, so only `waits` is somebody else's open
  // task.
  const blocking = [link('own', 'ben'), link('over', 'cleo', 'done'), link('waits', 'cleo')];
  expect(waitingOnYou(todo('a', { assigneeId: 'ben', blocking }), 'ben')?.id).toBe('waits');
  // `ana` owns the to-do, but with an assignee set the owner no longer counts as the one who does
  // it.
  expect(waitingOnYou(todo('a', { assigneeId: 'ben', blocking }), 'ana')).toBeUndefined();
});
