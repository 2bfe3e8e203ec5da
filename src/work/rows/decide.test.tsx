import { act, fireEvent, screen } from '@testing-library/react-native';
import type { Api } from '#/core/server/api';
import { createCalls, createPlace } from '#/core/workspace/testing';
import { TodosProvider } from '../todos';
import { SuggestionDecision } from './decide';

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
  expect(calls.open()).toEqual(['decideSuggestion']);
  await calls.answer('decideSuggestion', undefined);
  await press();
  expect(calls.open()).toEqual(['tasks']);
});
