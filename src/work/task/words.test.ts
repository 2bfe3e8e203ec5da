/*
 * Checks what a task lets a member do, what it asks for, whether an agent's report can reach a
 * room, and how its events and its usage read. The tables hold only the fields that a case is
 * about; the fixtures, or defaults that are spread before those fields, supply the rest. The
 * functions are called directly and their results compared, so no case depends on another.
 */
import type { TaskEvent, TaskUsage, Todo } from '#/core/records/work';
import { agent, person, room } from '#/core/workspace/fixtures';
import { todo } from '../fixtures';
import { askLabel, taskAccess, threadProblem } from './access';
import { describeEvent } from './eventWords';
import { usageLine } from './words';

/**
 * The first member marked it blocked, the second is the one it waits for. If both are `ben`, he
 * gains no `answers`.
 */
const blocked = (byMemberId: string, onMemberId: string): Partial<Todo> => ({
  stage: 'blocked',
  blocked: { needs: 'A key', byMemberId, onMemberId, at: '' },
});

// While nobody is assigned, `ben` decides although he isn't the owner. Once he is an assignee he
// doesn't, but `ana`, who owns the task, still does.
test.each<[who: string, task: Partial<Todo>, rights: string[]]>([
  ['ana', {}, ['canEdit', 'owner', 'decides']],
  ['ana', { assigneeIds: ['ana'] }, ['canEdit', 'owner', 'assigned', 'decides']],
  ['ben', { assigneeIds: ['ben'] }, ['canEdit', 'assigned']],
  ['ben', { canEdit: false }, []],
  ['ben', {}, ['canEdit', 'decides']],
  ['ben', blocked('ana', 'ben'), ['canEdit', 'decides', 'answers']],
  ['ben', blocked('ben', 'ben'), ['canEdit', 'decides']],
])('%s may do with %j: %j', (who, task, rights) => {
  const access = taskAccess(todo('boat', task), who);
  // Keeps the names of the rights that hold, in the key order of `access`. A row must list them in
  // that order, since arrays are compared by position.
  expect(Object.entries(access).flatMap(([right, has]) => (has ? right : []))).toEqual(rights);
});

test('a task asks for the decision that everything else waits for', () => {
  // Both the planners and the finished agent want something here. The planners' disagreement has
  // to win.
  const asking = { planning: { state: 'escalated' }, agent: { state: 'review' } } as Todo;
  expect(askLabel(todo('boat', asking), 'ana')).toBe('Decide: no agreement');
  expect(askLabel(todo('boat', { ...asking, status: 'done' }), 'ana')).toBeNull();
});

test('an agent reports only where it and the member can read', () => {
  const task = todo('boat', { source: { roomId: 'r' } as Todo['source'] });
  const direct = room('r', { kind: 'dm', agents: [{ memberId: 'scout' }] });
  expect(threadProblem(task, direct, 'scout', 'Scout')).toBeNull();
  expect(threadProblem(task, direct, 'mason', 'Mason')).toBe("Mason isn't in that direct message.");
  // Without the room the answer is about the member, even for an agent that would be in it.
  expect(threadProblem(task, undefined, 'scout', 'Scout')).toMatch(/You're not in/);
});

const people = { ana: person('ana').kind, scout: agent('scout').kind };

// A short body becomes part of the line and leaves `body` null, but a handoff with a line break
// keeps its text as the body. For `blocked`, the line depends on the author's kind and on `forId`.
test.each<[event: Partial<TaskEvent>, line: string, body: string | null]>([
  [{ kind: 'comment', body: 'Fine' }, '', 'Fine'],
  [{ kind: 'moved', body: 'Old to-do list' }, 'Moved it to Old task list', null],
  [{ kind: 'moved', body: '' }, 'Moved it to', null],
  [{ kind: 'reopened', body: 'To do' }, 'Reopened it: back in To do', null],
  [{ kind: 'unassigned', body: 'Ben' }, 'Unassigned it (Ben)', null],
  [{ kind: 'handoff', body: 'Scout' }, 'Handed it to Scout', null],
  [{ kind: 'handoff', body: 'Scout\nQuickly' }, 'Handed it to', 'Scout\nQuickly'],
  [{ kind: 'git', body: 'opened #4' }, 'Opened #4', null],
  [{ kind: 'blocked', authorId: 'scout', body: 'A key' }, 'Is blocked', 'A key'],
  [{ kind: 'blocked', authorId: 'scout', forId: 'ana' }, 'Marked it blocked', null],
  [{ kind: 'blocked', authorId: 'ana' }, 'Marked it blocked', null],
])('%j reads "%s"', (event, line, body) => {
  const whole = { id: 'e', authorId: null, body: '', createdAt: '', ...event } as TaskEvent;
  // An event without an author looks up the key `null`, which `people` lacks, so `describeEvent`
  // gets `undefined` as the kind.
  expect(describeEvent(whole, people[whole.authorId as keyof typeof people])).toEqual({ line, body });
});

test.each<[Partial<TaskUsage>, string]>([
  [{}, '1 run · 1:05'],
  [
    { runs: 2, delegatedRuns: 1, costUsd: 2, estimatedRuns: 1 },
    '2 runs (1 delegated to other agents) · 1:05 · $2.00, partly from the price table',
  ],
  [{ unpricedRuns: 2 }, '1 run · 1:05 · 2 with an unknown cost'],
  [{ hiddenCostRuns: 2 }, "1 run · 1:05 · 2 with a cost you can't see"],
  [{ unpricedRuns: 1, hiddenCostRuns: 1 }, '1 run · 1:05 · 2 with an unknown cost'],
])('%j costs "%s"', (fields, line) => {
  // The case's fields are spread last and override these. With `seconds` at 65, each line shows
  // 1:05.
  const none = { delegatedRuns: 0, estimatedRuns: 0, unpricedRuns: 0, hiddenCostRuns: 0 };
  expect(usageLine({ runs: 1, seconds: 65, costUsd: null, ...none, ...fields } as TaskUsage)).toBe(line);
});
