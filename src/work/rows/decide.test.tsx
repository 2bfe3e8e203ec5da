/*
 * Checks that buttons which decide with one tap neither decide for the wrong row nor decide twice.
 * The first test moves rows under the finger on a fake clock; the second holds the server's
 * answers back and gives them by hand.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { Api } from '#/core/server/api';
import { createCalls, createPlace, inside } from '#/core/workspace/testing';
import { TodosProvider } from '../todos';
import { Decide, SuggestionDecision } from './decide';
import { StandStill } from './standStill';

test('the next row takes no tap that was meant for the one that stood there', async () => {
  jest.useFakeTimers();
  const workspace = { state: { approvals: [] as object[] } };
  const onPick = jest.fn();
  const rows = (order: string) => (
    <StandStill order={order}>
      <Decide yes="Approve" no="Decline" onPick={onPick} />
    </StandStill>
  );
  const { rerender } = render(rows('a b'), { wrapper: inside(workspace) });
  const press = () => fireEvent.press(screen.getByRole('button', { name: 'Approve' }));
  // Lets the order count as settled, so that the first press is taken.
  act(() => jest.advanceTimersByTime(500));
  press();
  expect(onPick).toHaveBeenCalledTimes(1);
  // The order goes from "a b" to "b". The press right after it is swallowed and the count stays at
  // 1, until another 500 ms have passed.
  rerender(rows('b'));
  press();
  expect(onPick).toHaveBeenCalledTimes(1);
  act(() => jest.advanceTimersByTime(500));
  press();
  expect(onPick).toHaveBeenCalledTimes(2);

  // The row above grows by what is asked there.
  workspace.state = { approvals: [{ run: { id: 'r1' }, text: '@bot count the tickets' }] };
  // The order passed in is still "b". What unsettles the rows is the approval, which `StandStill`
  // adds to it.
  rerender(rows('b'));
  press();
  expect(onPick).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});

test('a suggestion is decided once, however often its button is pressed before the list knows', async () => {
  const calls = createCalls();
  const place = createPlace([], { api: calls.api('todos', 'decideSuggestion', 'tasks') as unknown as Api });
  const reload = () => calls.api('tasks').tasks();
  place.show(
    <TodosProvider>
      <SuggestionDecision taskId="a" onChanged={reload} />
    </TodosProvider>,
  );
  const press = () => act(async () => void fireEvent.press(screen.getByRole('button', { name: 'Dismiss' })));
  await press();
  await press();
  // The second press found the buttons busy, so there is one call and not two.
  expect(calls.open()).toEqual(['decideSuggestion']);
  await calls.answer('decideSuggestion', undefined);
  await press();
  // The decision is answered but the reload isn't. The buttons stay busy through both, so the
  // third press sent nothing.
  expect(calls.open()).toEqual(['tasks']);
});
