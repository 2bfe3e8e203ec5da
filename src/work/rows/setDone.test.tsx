/*
 * Checks ticking a task off in a list and taking that back, by pressing the row's checkbox and the
 * toast's Undo button. Each test brings a small server of its own, whose answers decide what the
 * undo has to repair: the place the task stood in, a tick whose answer got lost, or the date of a
 * repeating task.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { Todo } from '#/core/records/work';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import { createPlace } from '#/core/workspace/testing';
import { ToastProvider } from '#/ui/toast';
import { row, todo } from '../fixtures';
import { TodosProvider } from '../todos';
import { TaskRow } from './taskRow';

/**
 * Only `needs` and `onMemberId` are to come back in the move; `placeOf` leaves the other two out.
 */
const blocked = {
  needs: 'the contract',
  byMemberId: 'ana',
  onMemberId: 'ben',
  at: '2027-03-10T09:00:00.000Z',
};

// No test advances this clock, so the toast, shown for 4000 ms, still stands when Undo is pressed.
jest.useFakeTimers();

/** Shows a task in a list, with a server that answers as `api` does. */
const showTask = (fields: Partial<Todo>, api: object) =>
  createPlace([], { api: api as Api, member: () => undefined }).show(
    <ToastProvider>
      <TodosProvider>
        <TaskRow item={row('a', fields)} inProject={null} onChanged={() => {}} />
      </TodosProvider>
    </ToastProvider>,
  );

test.each<[string, Partial<Todo>, unknown[]]>([
  ['to do', {}, []],
  ['in review', { stage: 'review' }, [{ stage: 'review' }]],
  ['in a status of its project', { statusId: 'proofs' }, [{ statusId: 'proofs' }]],
  [
    'blocked',
    { stage: 'blocked', blocked },
    [{ stage: 'blocked', blocked: { needs: 'the contract', onMemberId: 'ben' } }],
  ],
])('taking back that a task is done leaves it where it was: %s', async (_, fields, moves) => {
  const moveTask = jest.fn(async () => todo('a', fields));
  const api = {
    todos: async () => [],
    updateTodo: async (_id: string, { status }: Partial<Todo>) =>
      todo('a', { status, stage: status === 'done' ? 'done' : 'todo' }),
    moveTask,
  };
  showTask(fields, api);
  await act(async () => void fireEvent.press(screen.getByRole('checkbox')));
  await act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Undo' })));
  expect(moveTask.mock.calls.map(([, move]: unknown[]) => move)).toEqual(moves);
});

test.each<[string, Partial<Todo>, Partial<Todo>]>([
  ['a task', {}, { status: 'done', stage: 'done' }],
  [
    'a repeating one, which has come round by then,',
    { dueAt: '2027-03-10T09:00:00.000Z', recurrence: { freq: 'daily' } },
    { dueAt: '2027-03-11T09:00:00.000Z' },
  ],
])('%s whose tick got no answer counts as done, unless the tick got lost itself', async (_, fields, done) => {
  let now = todo('a', fields);
  const updateTodo = jest.fn().mockRejectedValue(new ApiError('No connection.', 0));
  const api = { todos: async () => [], updateTodo, todoDetail: async () => ({ todo: now }) };
  showTask(fields, api);
  await act(async () => void fireEvent.press(screen.getByRole('checkbox')));
  expect(screen.getByText('No connection.')).toBeTruthy();
  // The first tick did reach the server; only its answer was lost.
  now = { ...now, ...done };
  await act(async () => void fireEvent.press(screen.getByRole('checkbox')));
  expect(screen.getByText(/^Done/)).toBeTruthy();
  // A second tick would skip the repeating one's next date.
  expect(updateTodo).toHaveBeenCalledTimes(1);
});

// Ticking moves the date from 10 to 11 March. Undo sends the old `dueAt` along with status 'open',
// and the task is back on 10 March.
test('taking back that a repeating task is done brings its date back, once it has come round', async () => {
  const repeating = { dueAt: '2027-03-10T09:00:00.000Z', recurrence: { freq: 'daily' as const } };
  let now = todo('a', repeating);
  const updateTodo = async (_id: string, { status, ...fields }: Partial<Todo>) => {
    // The fields sent are stored first, and the next date goes over them only for 'done', so the
    // date sent by Undo is kept.
    now = { ...now, ...fields, ...(status === 'done' && { dueAt: '2027-03-11T09:00:00.000Z' }) };
    return now;
  };
  const api = { todos: async () => [], updateTodo };
  showTask(repeating, api);
  await act(async () => void fireEvent.press(screen.getByRole('checkbox')));
  // Makes sure the date moved at all, or the last check would pass without any undo.
  expect(now.dueAt).not.toBe(repeating.dueAt);
  await act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Undo' })));
  expect(now.dueAt).toBe(repeating.dueAt);
});
