import { act, renderHook } from '@testing-library/react-native';
import { useIsFocused } from 'expo-router';
import type { Todo } from '#/core/records/work';
import { emitWorkspaceEvent } from '#/core/workspace/buses';
import { inside } from '#/core/workspace/testing';
import { todo } from '../fixtures';
import { TodosProvider, useTodosValue } from '../todos';
import { useSeen } from './seen';

jest.mock('expo-router', () => ({ useIsFocused: jest.fn() }));

test('whatever comes while a task is on screen has been seen, and what came last when it is left', async () => {
  const todoSeen = jest.fn(async () => {});
  const Place = inside({ api: { todos: async () => [], todoSeen }, me: { id: 'ana' } });
  jest.mocked(useIsFocused).mockReturnValue(true);
  const { rerender } = renderHook(({ task }: { task?: Todo }) => useSeen(task), {
    initialProps: {},
    wrapper: ({ children }) => (
      <Place>
        <TodosProvider>{children}</TodosProvider>
      </Place>
    ),
  });
  // Clears the count first, so each number belongs to one rerender alone.
  const calls = async (task: Partial<Todo>) => {
    todoSeen.mockClear();
    await act(async () => rerender({ task: todo('a', task) }));
    return todoSeen.mock.calls.length;
  };
  expect(await calls({})).toBe(0);
  expect(await calls({ unread: true, updatedAt: '1' })).toBe(1);
  expect(await calls({ unread: true, updatedAt: '2' })).toBe(1);
  expect(await calls({ unread: false, updatedAt: '2' })).toBe(0);
  jest.mocked(useIsFocused).mockReturnValue(false);
  // Without focus the hook has no id: the cleanup for 'a' makes this one call, and the news '3'
  // makes none of its own.
  expect(await calls({ unread: true, updatedAt: '3' })).toBe(1);
});

test.each(['an event', 'its answer'])(
  'a task that stays unread, as %s says, is told of once for each visit',
  async (by) => {
    // Goes up with each call, so every answer looks like fresh news. Without the hook's guard, one
    // visit would go on calling until this stops at 20.
    let changes = 0;
    const unread = () => todo('a', { unread: true, updatedAt: `${changes}` });
    const todoSeen = jest.fn(async () => {
      // An end for the test, should the phone know none.
      changes = Math.min(changes + 1, 20);
      if (by === 'an event') emitWorkspaceEvent({ type: 'todo.updated', todo: unread() });
    });
    const api = { todos: async () => [unread()], todoSeen, todoDetail: async () => ({ todo: unread() }) };
    const Place = inside({ api, me: { id: 'ana' }, connection: 'online' });
    const visit = async (focused: boolean) => {
      jest.mocked(useIsFocused).mockReturnValue(focused);
      await act(async () => rerender({}));
      return todoSeen.mock.calls.length;
    };
    const { rerender } = renderHook(() => useSeen(useTodosValue(({ todos }) => todos.get('a'))), {
      wrapper: ({ children }) => (
        <Place>
          <TodosProvider>{children}</TodosProvider>
        </Place>
      ),
    });
    // Arriving tells of the news, leaving tells through the cleanup, and coming back lowers the
    // guard, so one more call goes out.
    expect(await visit(true)).toBe(1);
    expect(await visit(false)).toBe(2);
    expect(await visit(true)).toBe(3);
  },
);
