/*
 * Renders the interrupted card in a test workspace to check that it takes one decision at a time,
 * and that it shows the work about to be started again exactly once.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import type { WorkspaceContext } from '#/core/workspace/context';
import { run } from '#/core/workspace/fixtures';
import { createPlace } from '#/core/workspace/testing';
import { InterruptedCard } from './interruptedCard';

// The card stays busy for a while after a decision; fake timers let a test pass that time at once.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('what is decided takes no second decision while its card is still there', async () => {
  const recoverRun = jest.fn(async () => {});
  const api = { recoverRun } as unknown as WorkspaceContext['api'];
  createPlace([], { api, displayName: () => 'Mason' }).show(
    <InterruptedCard item={{ run: run('r'), where: '#general', text: '' }} />,
  );
  const press = (name: string) => act(async () => void fireEvent.press(screen.getByRole('button', { name })));
  await press('Start again');
  await press('Leave it');
  // The second press came while the first decision was still being worked on, so only the restart
  // was sent.
  expect(recoverRun.mock.calls).toEqual([['r', 'restart', false]]);

  // When the run is cut short once more, the card asks about it again.
  await act(async () => jest.advanceTimersByTime(3000));
  await press('Leave it');
  expect(recoverRun).toHaveBeenLastCalledWith('r', 'leave', false);
});

const DROP = 'run this:\n```\nDROP TABLE tickets;\n```';

test.each([
  [DROP, null],
  [`**Tidy up**\n${DROP}`, { title: 'Tidy up' }],
  ['**DROP TABLE tickets**', { title: 'DROP TABLE tickets' }],
])('whoever starts work again reads all of what it is, once: %j', (text, task) => {
  createPlace([], { displayName: () => 'Mason', member: () => undefined }).show(
    <InterruptedCard item={{ run: run('r'), where: '#general', text, task }} />,
  );
  // getByText throws on no match and on several. In the last case the card's title already holds
  // the words, so the text below must not repeat them.
  expect(screen.getByText(/DROP TABLE tickets/)).toBeTruthy();
});
