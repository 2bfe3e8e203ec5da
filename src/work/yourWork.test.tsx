/*
 * Checks how often the to-dos and the member's tasks are asked for while a workspace starts,
 * connects and hears events. Calls to the fake server stay open until a test answers them, and
 * time moves only through `pass`.
 */
import { act } from '@testing-library/react-native';
import { Text } from 'react-native';
import type { Api } from '#/core/server/api';
import { emitConnected, emitWorkspaceEvent } from '#/core/workspace/buses';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { row } from './fixtures';
import { TodosProvider } from './todos';
import { useYourWork, YourWorkProvider } from './yourWork';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function Needs() {
  return <Text>{useYourWork().needs}</Text>;
}

async function start() {
  const calls = createCalls();
  const place = createPlace(['work-one'], { api: calls.api('todos', 'tasks') as unknown as Api });
  place.show(
    <TodosProvider>
      <YourWorkProvider>
        <Needs />
      </YourWorkProvider>
    </TodosProvider>,
  );
  const pass = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
  // The event goes out before the change is awaited, so neither has settled when the other
  // arrives.
  const connect = async () => {
    const drawn = place.change({ connection: 'online' });
    emitConnected();
    await drawn;
  };
  const wait = (...ids: string[]) =>
    place.change({ state: { ...place.state(), approvals: ids.map((id) => ({ run: { id } })) as never } });
  return { calls, pass, connect, wait };
}

test('a start asks once for what there is, when events come in', async () => {
  const { calls, pass, connect, wait } = await start();
  // Less than the 1000 ms after which the other test finds both calls open without a connection.
  await pass(900);
  await connect();
  await pass(900);
  expect(calls.open().sort()).toEqual(['tasks', 'todos']);
  await calls.answer('tasks', [row('a')]);
  await calls.answer('todos', []);
  await wait('r1');
  await pass(900);
  // A new approval in the state loads nothing; the event below does, and then only the tasks.
  expect(calls.open()).toEqual([]);

  emitWorkspaceEvent({ type: 'approvals.changed' });
  await wait('r1', 'r2');
  await pass(900);
  expect(calls.open()).toEqual(['tasks']);
});

test('without a connection it begins all the same, and makes that good later', async () => {
  const { calls, pass, connect } = await start();
  await pass(1000);
  expect(calls.open().sort()).toEqual(['tasks', 'todos']);
  await connect();
  // Two from the start, still unanswered, and two more that the connection set off.
  expect(calls.open()).toHaveLength(4);
});
