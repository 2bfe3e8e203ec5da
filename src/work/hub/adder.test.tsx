/*
 * Checks that `Adder` keeps the place it was opened with. It is drawn for a project, gets a title
 * typed in, is drawn again with the scope `you`, and the task then made must still carry the first
 * project.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { inside } from '#/core/workspace/testing';
import { todo } from '../fixtures';
import type { Scope } from '../rules/scope';
import { TodosProvider } from '../todos';
import { Adder } from './adder';

// Jest lifts this call above the imports, so the factory has to `require` the mock itself.
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);
jest.useFakeTimers();

test('a task is added where its sheet was opened, also once the member has lost that project', async () => {
  const createTodo = jest.fn(async (_: object) => todo('a'));
  const wrapper = inside({
    api: { todos: async () => [], createTodo },
    account: { server: 'https://atlas.example' },
    me: { id: 'ana' },
    state: { workspace: { id: 'w1' } },
  });
  const over = (scope: Scope) => (
    <TodosProvider>
      <Adder
        scope={scope}
        filter=""
        adding={{ title: 'New task', start: {} }}
        projects={[]}
        picked={null}
        onPick={() => {}}
        onAdded={() => {}}
        onClose={() => {}}
      />
    </TodosProvider>
  );
  const { rerender } = render(over('project:boats'), { wrapper });
  fireEvent.changeText(screen.getByLabelText('Task title'), 'Paint it');
  // The same components in the same positions keep their state, so this changes the props of the
  // open sheet instead of mounting a new one.
  rerender(over('you'));
  // The async `act` lets the promises started by the press settle before the check.
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Add task' })));
  expect(createTodo).toHaveBeenCalledWith(expect.objectContaining({ projectId: 'boats' }));
});
