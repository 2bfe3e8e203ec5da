/*
 * Drives the task sheets as a member would, by typing and pressing, and checks what reaches
 * ops.save. A helper mounts a sheet within a made-up workspace and task context, and can later put
 * a changed task under the same mounted sheet. Saving is a mock that changes nothing, so a test
 * that needs the task to move on does so itself. The last test calls the function that lists
 * linkable tasks directly.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import type { Todo, TodoAgent, TodoLink } from '#/core/records/work';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { person } from '#/core/workspace/fixtures';
import { todo } from '../../fixtures';
import { taskAccess } from '../access';
import { TaskContext, type TaskOps } from '../taskContext';
import { DescriptionSheet } from './descriptionSheet';
import { LabelsSheet } from './labelsSheet';
import { linkable } from './linkable';
import { PeopleSheet } from './peopleSheet';
import { RepeatSheet } from './repeatSheet';

// Jest lifts this above the imports, so the mock is required inside the function.
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const people = [person('ana'), person('ben'), person('cy')];
/** What the server would tell of the task. */
const told = { notes: 'Old' };
/**
 * Holds only what these sheets read, and the cast hides the rest: a sheet that starts to read
 * another field finds it undefined here.
 */
const place = {
  people,
  api: { todoDetail: async () => ({ todo: todo('task', told) }) },
  member: (id: string) => people.find((one) => one.id === id),
  displayName: () => 'Scout',
  account: { server: 'https://atlas.example' },
  me: { id: 'ana' },
  state: { workspace: { id: 'w1' } },
} as unknown as WorkspaceContext;
/**
 * The workspace never changes during a test, so subscribing does nothing and gives back an empty
 * unsubscribe.
 */
const source = { current: () => place, subscribe: () => () => {} };

/** A sheet over a task, and what it has saved. */
function open(sheet: ReactElement, fields: Partial<Todo>, save = jest.fn(async () => {})) {
  // Builds the whole tree for a state of the task. The fields go over the fixture, not over those
  // given before, so a change has to name everything that should still differ.
  const drawn = (now: Partial<Todo>) => {
    const task = todo('task', now);
    // Access is worked out for ana, who is also the workspace's me. `detailed` passes the call
    // straight through, so awaiting it gives the server's answer.
    const context = {
      todo: task,
      detail: undefined,
      access: taskAccess(task, 'ana'),
      ops: { save, detailed: (call: unknown) => call } as unknown as TaskOps,
    };
    return (
      <WorkspaceSourceContext value={source}>
        <TaskContext value={context}>{sheet}</TaskContext>
      </WorkspaceSourceContext>
    );
  };
  // Rerendering with the same sheet element in the same place keeps it mounted, so text and
  // choices survive a change of the task.
  const { rerender, unmount } = render(drawn(fields));
  return { save, change: (now: Partial<Todo>) => rerender(drawn(now)), unmount };
}

/**
 * The async act lets the promises that a press sets off settle before the test goes on.
 */
const press = (name: string | RegExp, role: 'button' | 'radio' | 'checkbox' = 'button') =>
  act(async () => fireEvent.press(screen.getByRole(role, { name })));
const type = (box: string, text: string) => fireEvent.changeText(screen.getByLabelText(box), text);

test('a description that nobody touched is not sent over what somebody else wrote meanwhile', async () => {
  const { save, change } = open(<DescriptionSheet onClose={() => {}} />, { notes: 'Old' });
  // Typing and then undoing it leaves the text equal to the task's, which must count as untouched.
  type('Description', 'Old!');
  type('Description', 'Old');
  change({ notes: 'New, by Ben' });
  await press('Done');
  expect(save).not.toHaveBeenCalled();
});

test('a description is sent as it was typed, and over one that the phone had not heard of only once it is told', async () => {
  const { save, change } = open(<DescriptionSheet onClose={() => {}} />, { notes: 'Old' });
  type('Description', '  - one\n');
  // Only the server's answer changes here: the context still says 'Old', so the sheet can learn of
  // it only by asking.
  told.notes = 'New, by Ben';
  await press('Done');
  expect(screen.getByText(/^Somebody else has changed this/)).toBeVisible();
  expect(save).not.toHaveBeenCalled();
  // Now the phone has heard of Ben's text too, and the second press may send over it.
  change(told);
  jest.advanceTimersByTime(2000);
  await press('Done');
  // The spaces in front and the line break at the end are still there: nothing is trimmed.
  expect(save).toHaveBeenCalledWith({ notes: '  - one\n' });
});

const scout = { memberId: 'scout', state: 'none', handedBy: 'ana' } as TodoAgent;
// A Wednesday.
const due = { dueAt: new Date(2027, 2, 10, 17).toISOString() };

test.each<[string, Partial<Todo>, string[], object]>([
  ['begins with the day on which it is due', due, ['Every week, on…'], { freq: 'weekly', weekdays: [3] }],
  [
    'keeps the order of the week',
    due,
    ['Every week, on…', 'Fri', 'Mon'],
    { freq: 'weekly', weekdays: [1, 3, 5] },
  ],
])('a weekly repeat %s', async (_, fields, presses, recurrence) => {
  const { save } = open(<RepeatSheet onClose={() => {}} />, fields);
  // The names of the days have three letters and are checkboxes; the longer names are the
  // frequencies, which are radios. In the second case [3] becomes [3, 5] and then [1, 3, 5].
  for (const name of presses) await press(name, name.length > 3 ? 'radio' : 'checkbox');
  await press('Save');
  expect(save).toHaveBeenCalledWith({ recurrence });
});

test('only what repeats and has an agent says who starts it', async () => {
  const { save } = open(<RepeatSheet onClose={() => {}} />, { ...due, agent: scout });
  // The question of who starts it only appears after this press, since the task doesn't repeat
  // yet.
  await press('Every day', 'radio');
  await press('Start Scout automatically', 'radio');
  await press('Save');
  expect(save).toHaveBeenLastCalledWith({ recurrence: { freq: 'daily' }, autoStart: true });
});

test('what no longer repeats says nothing of a start', async () => {
  const { save } = open(<RepeatSheet onClose={() => {}} />, {
    ...due,
    agent: scout,
    recurrence: { freq: 'daily' },
  });
  await press("Doesn't repeat", 'radio');
  await press('Save');
  // The agent is still there, but without a repeat the patch has no autoStart.
  expect(save).toHaveBeenCalledWith({ recurrence: null });
});

test('a label that the task has already, in whatever letters, is not added again', async () => {
  const { save } = open(<LabelsSheet onClose={() => {}} />, { labels: ['Harbour'] });
  type('Add a label', ' harbour ');
  await press('Add');
  expect(save).not.toHaveBeenCalled();
  // Emptied although nothing was saved, as the task has the label already.
  expect(screen.getByLabelText('Add a label').props.value).toBe('');
  type('Add a label', 'Quay');
  await press('Add');
  expect(save).toHaveBeenCalledWith({ labels: ['Harbour', 'Quay'] });
});

test('who does a task can still be changed when one of them has left the team', async () => {
  const { save } = open(<PeopleSheet onClose={() => {}} />, { assigneeIds: ['gone', 'ben'] });
  // ana may press the row of somebody else only because she decides who does the task.
  await press(/^cy/i, 'checkbox');
  // 'gone' isn't among the people, and drops out of the list with the next change.
  expect(save).toHaveBeenCalledWith({ assigneeIds: ['ben', 'cy'] });
});

test('a task is linked with none of its own, and open ones come first', () => {
  const link = (id: string) => ({ id }) as TodoLink;
  const task = todo('task', { parentId: 'whole', dependsOn: [link('before')], related: [link('beside')] });
  const all = [
    task,
    todo('whole'),
    todo('before'),
    todo('beside'),
    todo('part', { parentId: 'task' }),
    todo('offered', { suggestion: 'pending' }),
    todo('a', { status: 'done' }),
    todo('c'),
    todo('b'),
  ];
  // Itself, its parent, its links, its own part and the pending suggestion fall away, which leaves
  // a, c and b. As a is done it goes last, and the open ones follow their titles.
  const found = linkable(task, new Map(all.map((one) => [one.id, one])));
  expect(found.map(({ id }) => id)).toEqual(['b', 'c', 'a']);
});
