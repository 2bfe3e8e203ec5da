/*
 * Tests what `useKnowledge` gives to a screen, by way of a small component that prints the error,
 * the title or a placeholder. One test changes the account while an overview is shown, the other
 * compares the words for a 404 with and without the feature. Both replace the global `fetch` with
 * canned answers.
 */
import { act } from '@testing-library/react-native';
import { Text } from 'react-native';
import { person } from '#/core/workspace/fixtures';
import { initialState } from '#/core/workspace/state';
import { createPlace } from '#/core/workspace/testing';
import { useKnowledge } from './knowledge';

/**
 * The error goes before the title, so finding a title also proves that no error was given.
 */
function Shown() {
  const { overview, error } = useKnowledge();
  return <Text>{error ?? overview?.index.title ?? 'nothing yet'}</Text>;
}

const answerWith = (status: number, body: object) => {
  globalThis.fetch = jest.fn().mockResolvedValue({ status, text: async () => JSON.stringify(body) });
};
const index = (title: string) => ({ index: { id: 'i', kind: 'index', title }, pages: [], proposals: [] });

test('another sign-in shows nothing of the one before', async () => {
  answerWith(200, index('Hers'));
  const state = { ...initialState({ id: 'w1', name: 'Atlas' }, person('ana')), ready: true };
  const place = createPlace(['knowledge'], { state });
  const screen = await place.show(<Shown />);
  await act(async () => {});
  screen.getByText('Hers');

  // This answer is held back until the test calls `answer`, which leaves time to look at the
  // screen between the change of account and the reply. A title leaking over from the first
  // account would show up there.
  let answer = (_: object) => {};
  globalThis.fetch = jest.fn(() => new Promise((resolve) => (answer = resolve))) as never;
  await place.change({ account: { server: 'https://atlas.example', token: 'next' } as never });
  screen.getByText('nothing yet');
  await act(async () => answer({ status: 200, text: async () => JSON.stringify(index('His')) }));
  screen.getByText('His');
});

test.each([
  ['without', [], "This needs a newer Wickloft server (Atlas's is out of date)."],
  ['with', ['knowledge'], 'No such workspace.'],
])('what a 404 says on a server %s the feature', async (name, features, words) => {
  answerWith(404, { error: 'No such workspace.' });
  const place = createPlace(features, { account: { server: 'https://atlas.example', token: name } as never });
  const screen = await place.show(<Shown />);
  await act(async () => {});
  screen.getByText(words);
});
