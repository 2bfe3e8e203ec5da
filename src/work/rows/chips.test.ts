/*
 * Checks the words of the chips under a task's title, and their order. Every case runs a task
 * through `aroundTask` and then `chipsOf`, as a row does, against one small workspace seen by Ana
 * at a fixed time.
 */
import type { Todo, WorkItem } from '#/core/records/work';
import type { WorkspaceContext } from '#/core/workspace/context';
import { row } from '../fixtures';
import { aroundTask, chipsOf } from './chips';

/**
 * Months count from zero, so this is noon on 10 March 2027, local time.
 */
const NOW = new Date(2027, 2, 10, 12);
const names = new Map([
  ['ana', 'Ana Lima'],
  ['ben', 'Ben Okafor'],
  ['cleo', 'Cleo Martin'],
  ['scout', 'Scout'],
]);
const workspace = {
  me: { id: 'ana' },
  // An unknown id gives `false`, whose `displayName` is undefined, so the fallback words come into
  // play.
  member: (id: string) => names.has(id) && { id, displayName: names.get(id) },
  state: { conversations: new Map([['r1', { kind: 'room', name: 'support' }]]) },
} as unknown as WorkspaceContext;

/**
 * `fields` go into the task, the rest into the item around it. Only the texts come back: icons,
 * tones and keys aren't checked here.
 */
function chips(
  fields: Partial<Todo>,
  { inProject = null as string | null, ...item }: Partial<WorkItem> & { inProject?: string | null } = {},
) {
  const whole = { ...row('t', fields), ...item };
  return chipsOf(whole, aroundTask(whole.task, workspace), inProject, NOW).map(({ text }) => text);
}

// In the third case Ana is an assignee but Ben owns the task, so it is "from Ben", and Cleo, the
// one assignee left, follows after "with". The last case has no `assigneeIds` and relies on the
// single `assigneeId`.
test.each<[string, Partial<Todo>, string[]]>([
  ['one’s own', { assigneeIds: ['ana'] }, []],
  ['given to others', { assigneeIds: ['ben', 'cleo'] }, ['Ben, Cleo']],
  ['from somebody', { ownerId: 'ben', assigneeIds: ['cleo', 'ana'] }, ['from Ben, with Cleo']],
  ['somebody else’s', { ownerId: 'ben' }, ['Ben']],
  ['of one who has left', { ownerId: 'gone', assigneeId: 'ana', assigneeIds: undefined }, ['from Someone']],
])('names the people of a task: %s', (_, fields, expected) => {
  expect(chips(fields)).toEqual(expected);
});

test('leaves out what the place says already', () => {
  const planning = { state: 'proposed', round: 2, roundsLimit: 3 } as Todo['planning'];
  const task = { projectId: 'p1', visibility: 'private', planning } as const;
  const item = { projectName: 'Atlas' };
  expect(chips(task, item)).toEqual(['Atlas', 'Private', 'Plan to approve']);
  // `inProject` equals the task's `projectId`, so the project's name goes.
  expect(chips(task, { ...item, inProject: 'p1' })).toEqual(['Private', 'Plan to approve']);
  // The plan waits on Ana herself, which a badge in front says already, so the planning chip goes.
  expect(chips(task, { ...item, needsYou: 'plan' })).toEqual(['Atlas', 'Private']);
});

// Of two dependencies one is open, hence "Waits on 1". Equal labels both stay, as their keys carry
// the index. The suggester is unknown and becomes "an agent".
test('tells everything else in its order', () => {
  const link = { id: 'x', title: 'x', visible: true };
  expect(
    chips({
      ref: 'OPS-1',
      stage: 'blocked',
      blocked: { needs: 'the key', byMemberId: null, onMemberId: null, at: '' },
      dependsOn: [
        { ...link, status: 'open' },
        { ...link, status: 'done' },
      ],
      agent: { memberId: 'scout', state: 'review', handedBy: 'ana' },
      dueAt: new Date(2027, 2, 9, 23, 59).toISOString(),
      allDay: true,
      recurrence: { freq: 'daily' },
      priority: 'high',
      source: { roomId: 'r1', parentId: null, messageId: 'm', authorId: 'ben', excerpt: '' },
      subtasks: { done: 1, total: 2 },
      labels: ['boat', 'boat'],
      suggestion: 'pending',
      suggestedBy: 'gone',
    }),
  ).toEqual([
    'OPS-1',
    'Scout · ready for review',
    'Needs: the key',
    'Waits on 1',
    'Yesterday',
    'Every day',
    'High',
    '#support',
    '1 of 2 sub-tasks',
    'boat',
    'boat',
    'Suggested by an agent',
  ]);
});
