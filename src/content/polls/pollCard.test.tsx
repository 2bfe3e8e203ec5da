/*
 * Tests the poll card against server calls that the tests answer by hand, so that they decide what
 * arrives first: a vote's answer, a newer poll in the message, or an older question's answer. Each
 * test draws its card with open(), which returns a function to draw it again with another poll or
 * for other members. Presses and answers run inside act, so their effects are on screen before the
 * next check.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';
import type { Poll } from '#/core/records/polls';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { message, person, workspace } from '#/core/workspace/fixtures';
import { PollCard } from './pollCard';

/**
 * Jest moves jest.mock above the imports and lets its factory use only outside variables whose
 * names begin with 'mock'. The object is read when commandCalls is called, by which time it
 * exists.
 */
const mockCalls = { poll: jest.fn(), vote: jest.fn(), addPollOption: jest.fn(), closePoll: jest.fn() };
jest.mock('#/core/server/commands', () => ({ commandCalls: () => mockCalls }));

/**
 * Ids count from 0 in the order of the votes: options(3, 0) gives 'Pier 0' with 3 votes and 'Pier
 * 1' with none.
 */
const options = (...votes: number[]) => votes.map((count, id) => ({ id, text: `Pier ${id}`, votes: count }));
const poll = (fields: Partial<Poll> = {}): Poll => ({
  question: 'Where?',
  options: options(0, 0),
  ...fields,
});

let lastId = 0;

/** Draws a poll of its own for each test, once for each of the members that are given. */
function open(first: Poll) {
  // A new message id for each test keeps it apart from anything remembered for an earlier test's
  // message.
  lastId += 1;
  const shown = message(`poll-${lastId}`, 0);
  const draw = (sent: Poll, ...members: string[]) => (
    <View>
      {members.map((id, i) => {
        // Holds just these few fields, hence the cast: a card that reads another one gets
        // undefined here.
        const read = {
          me: person(id),
          account: { server: 'here', token: '' },
          state: { workspace },
          displayName: (who: string) => who,
          member: () => undefined,
        } as unknown as WorkspaceContext;
        // This source never announces a change, so new data reaches the card only when it is drawn
        // again.
        const source = { current: () => read, subscribe: () => () => {} };
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: the same member may look twice.
          <WorkspaceSourceContext key={i} value={source}>
            <PollCard message={shown} poll={sent} />
          </WorkspaceSourceContext>
        );
      })}
    </View>
  );
  render(draw(first, 'ana'));
  // Called without members, it draws no card at all, which unmounts the ones that were there.
  return (sent: Poll, ...members: string[]) => act(async () => screen.rerender(draw(sent, ...members)));
}

/**
 * A promise that the test settles when it wants. The executor runs at once, so the real resolver
 * is in place before anybody can call answer.
 */
function later<T>() {
  let answer = (_: T) => {};
  const promise = new Promise<T>((resolve) => {
    answer = resolve;
  });
  return { promise, answer: (value: T) => act(async () => answer(value)) };
}

const press = (name: RegExp) => act(async () => fireEvent.press(screen.getByRole('radio', { name })));

test('an answer shows at once, unless the message has brought a newer poll meanwhile', async () => {
  const sent = poll();
  const show = open(sent);
  mockCalls.vote.mockResolvedValueOnce(poll({ options: options(1, 0) }));
  await press(/^Pier 0/);
  screen.getByRole('radio', { name: 'Pier 0, 1 vote' });

  const slow = later<Poll>();
  mockCalls.vote.mockReturnValueOnce(slow.promise);
  await press(/^Pier 1/);
  await press(/^Pier 0/);
  // One call from the first press and one from the slow vote: the press made while that was under
  // way sent nothing.
  expect(mockCalls.vote).toHaveBeenCalledTimes(2);
  await show(poll({ options: options(5, 5) }), 'ana');
  // This vote began before the poll with 5 votes each came in, so its count of 1 must not replace
  // the newer one.
  await slow.answer(poll({ options: options(1, 1) }));
  screen.getByRole('radio', { name: 'Pier 1, 5 votes' });
});

test('an anonymous vote is remembered for the member alone, and not undone by an older answer', async () => {
  const sent = poll({ anonymous: true, options: options(3, 0) });
  const first = later<Poll>();
  // The first question is answered by hand further down; later ones stay open for good and can't
  // disturb the result.
  mockCalls.poll.mockReturnValueOnce(first.promise).mockReturnValue(later<Poll>().promise);
  const show = open(sent);
  const voted = { ...sent, mine: [0] };
  mockCalls.vote.mockClear().mockResolvedValueOnce(voted);
  await press(/^Pier 0/);
  // What the person had picked wasn't known yet, so it was no vote to take back.
  expect(mockCalls.vote).toHaveBeenCalledWith(expect.any(String), 0);
  // This question was asked before the vote, so its empty answer is the older news and must not
  // wipe out the pick.
  await first.answer({ ...sent, mine: [] });
  // The poll sent here doesn't say what anybody picked. Both of ana's cards must still know it,
  // and ben's must not: two matches, not three.
  await show(sent, 'ana', 'ana', 'ben');
  expect(screen.getAllByRole('radio', { name: /your answer/ })).toHaveLength(2);
});

test('a poll closes by the clock of the phone', async () => {
  jest.useFakeTimers();
  open(poll({ closesAt: new Date(Date.now() + 3_600_000).toISOString() }));
  // One second short of the hour, so voting is still open; the next step ends 1 ms past it.
  act(() => jest.advanceTimersByTime(3_599_000));
  screen.getByText(/pick one/);
  act(() => jest.advanceTimersByTime(1001));
  screen.getByText('0 votes · closed on time');
  expect(screen.getByRole('radio', { name: /Pier 0/ })).toBeDisabled();
  jest.useRealTimers();
});

test('an answer that is being written outlives its row and a refusal', async () => {
  const sent = poll({ allowAdding: true });
  const show = open(sent);
  fireEvent.press(screen.getByRole('button', { name: 'Add an answer' }));
  fireEvent.changeText(screen.getByLabelText('Add an answer'), 'Pier 9 ');
  // Takes the row away and brings it back, so the typed text has to be kept outside the row.
  await show(sent);
  await show(sent, 'ana');
  mockCalls.addPollOption.mockRejectedValueOnce(new Error('Too late.'));
  await act(async () => fireEvent.press(screen.getByRole('button', { name: 'Add' })));
  // The server gets the trimmed text, while the field keeps its trailing space after the refusal.
  expect(mockCalls.addPollOption).toHaveBeenCalledWith(expect.any(String), 'Pier 9');
  expect(screen.getByLabelText('Add an answer').props.value).toBe('Pier 9 ');
});
