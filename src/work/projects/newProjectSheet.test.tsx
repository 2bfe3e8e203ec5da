/*
 * Plays the sheet for a new project against a server whose answers can get lost, and checks that
 * pressing again neither makes a second project nor changes someone else's. The first test answers
 * each call by hand, so it can tell which calls are out at each step. The others use openForm,
 * which keeps projects in memory, and compare the descriptions left there, in the order the
 * projects were added.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import type { Project } from '#/core/records/work';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { NewProjectSheet } from './newProjectSheet';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

/**
 * Matches what the form sends when only the name is filled in, as members only is its choice from
 * the start.
 */
const QUAY = { name: 'New quay', description: '', visibility: 'private' as const };

test('a project is made although its answer got lost, stays as it was sent, and is no older one', async () => {
  const calls = createCalls();
  const api = calls.api('projects', 'project', 'createProject') as unknown as Api;
  const place = createPlace([], { api });
  const onCreated = jest.fn();
  place.show(<NewProjectSheet onClose={() => {}} onCreated={onCreated} />);
  fireEvent.changeText(screen.getByLabelText('Name'), 'New quay');
  await act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Create project' })));
  // The form takes no changes while it is being sent: they would stand in the next new project.
  fireEvent.press(screen.getByRole('radio', { name: /^Listed/ }));
  fireEvent.changeText(screen.getByLabelText('Name'), 'New quays');
  expect(screen.getByRole('radio', { name: /^Members only/ })).toBeChecked();
  expect(screen.getByLabelText('Name').props.value).toBe('New quay');
  const members = [{ memberId: 'ana', role: 'maintainer' }];
  const made = { ...QUAY, id: 'p', myRole: 'maintainer', members };
  // Differs from the new project by its id alone, so its fields can't tell the two apart. What
  // does is that it stood in the first list already.
  const older = { ...made, id: 'older' };
  await calls.answer('projects', [older]);
  await calls.refuse('createProject', new ApiError('Lost.', 0));
  // After the loss the form asks for the list again and doesn't send a second create.
  expect(calls.open()).toEqual(['projects']);
  await calls.answer('projects', [older, made]);
  await calls.answer('project', older);
  await calls.answer('project', made);
  expect(calls.open()).toEqual([]);
  await waitFor(() => expect(onCreated).toHaveBeenCalledWith(made));
});

/** The form beside a server. A lost change takes the line down until the next press. */
function openForm() {
  let there: Project[] = [];
  // With 'answered' the change is made and told. With 'unheard' it is made but the answer is lost,
  // and with 'lost' it never gets to the server. The form sees the same error for the last two.
  let changes: 'answered' | 'unheard' | 'lost' = 'answered';
  let down = false;
  const read = <Answer,>(answer: () => Answer) => {
    if (down) throw new ApiError('Lost.', 0);
    return answer();
  };
  const change = <Answer,>(work: () => Answer) => {
    const answer = changes === 'lost' ? undefined : work();
    // Has to be set before read, which then throws for this very change. It also fails whatever
    // the form asks next, until create brings the line back.
    down = changes !== 'answered';
    return read(() => answer);
  };
  // Ana is in every project, and others join her by id. Ids count up from 0 and stay unique
  // because nothing is ever taken out. The given fields come last and so win over the defaults.
  const add = (fields: Partial<Project>, ...others: string[]) => {
    const members = ['ana', ...others].map((memberId) => ({ memberId, role: 'maintainer' as const }));
    const added = { id: `${there.length}`, state: 'active' as const, myRole: 'maintainer' as const, members };
    there = [...there, { ...QUAY, ...added, ...fields }];
  };
  const api = {
    // The list doesn't tell who is in a project.
    projects: async () => read(() => there.map(({ members: _, ...listed }) => listed)),
    project: async (id: string) => read(() => there.find((one) => one.id === id)),
    createProject: async (fields: Partial<Project>) => change(() => add(fields)),
    updateProject: async (id: string, fields: Partial<Project>) =>
      change(() => {
        there = there.map((one) => (one.id === id ? { ...one, ...fields } : one));
      }),
  };
  createPlace([], { api: api as unknown as Api }).show(
    <NewProjectSheet onClose={() => {}} onCreated={() => {}} />,
  );
  fireEvent.changeText(screen.getByLabelText('Name'), QUAY.name);
  return {
    add,
    api,
    descriptions: () => there.map(({ description }) => description),
    // The mode and the line are set before the press, since the press already starts the calls.
    async create(description: string, how: typeof changes) {
      changes = how;
      down = false;
      fireEvent.changeText(screen.getByLabelText("What it's for"), description);
      await act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Create project' })));
    },
  };
}

test.each([
  ['says something else', { description: 'Of Ben' }, []],
  ['has others in it', { description: 'Mine' }, ['ben']],
])('a project of the same name that came meanwhile stays as it is when it %s', async (_, project, others) => {
  const { add, create, descriptions } = openForm();
  // Nothing is made here, so the project added next isn't the form's own, although it has the same
  // name. One case gives it another description, the other the same description but a second
  // member.
  await create('Mine', 'lost');
  add(project, ...others);
  await create('All mine', 'answered');
  expect(descriptions()).toEqual([project.description, 'All mine']);
});

test('a project is made though the phone could not ask for older ones first, and changes none of them', async () => {
  const { add, api, create, descriptions } = openForm();
  add({ description: 'Mine' });
  // Fails the first list only. The spy sits on the very object the form was given, so the form
  // runs into it.
  jest.spyOn(api, 'projects').mockRejectedValueOnce(new ApiError('Not now.', 503));
  await create('Mine', 'unheard');
  await create('All mine', 'answered');
  // The older project, the one made unheard and a third. With no list from before the first
  // create, nothing shows which 'Mine' is the form's own, so both stay and a new one is made.
  expect(descriptions()).toEqual(['Mine', 'Mine', 'All mine']);
});

test.each([
  ['again', 'Third'],
  ['back', 'First'],
])(
  'a project whose answers all got lost is one, and says what was asked last: corrected %s',
  async (_, last) => {
    // In the case that goes back to 'First', the server may hold 'Second' by the last press. The
    // form can't skip sending a text just because it has sent it before.
    const { create, descriptions } = openForm();
    await create('First', 'unheard');
    await create('Second', 'unheard');
    await create(last, 'answered');
    expect(descriptions()).toEqual([last]);
  },
);
