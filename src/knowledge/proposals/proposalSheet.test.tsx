/*
 * Checks that the proposal sheet ignores a tap on Approve right after the page under the proposal
 * has changed, and takes it again after a pause.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { Proposal } from '#/core/records/knowledge';
import { request } from '#/core/server/request';
import { inside } from '#/core/workspace/testing';
import { ToastProvider } from '#/ui/toast';
import { ProposalSheet } from './proposalSheet';

// Replaces just `request` and keeps the rest of the module real, so approving gets an answer
// without a server.
jest.mock('#/core/server/request', () => ({
  ...jest.requireActual('#/core/server/request'),
  request: jest.fn(async () => ({ pageId: 'tea' })),
}));

jest.useFakeTimers();

test('a proposal whose page changes takes no tap that was meant for the page before', async () => {
  const wrapper = inside({
    account: { server: 'https://atlas.example', token: 't' },
    state: { workspace: { id: 'w1' }, members: new Map() },
    me: { id: 'ana' },
    member: () => undefined,
    displayName: () => 'Scout',
  });
  // `canDecide` is needed for the buttons to be drawn at all.
  const proposal = { id: 'p', pageId: 'tea', title: 'Tea', body: 'Hot.', canDecide: true } as Proposal;
  const draw = (version: number, body: string) => {
    // The new version reaches the sheet through `open`, and its number is what the sheet watches
    // for a change.
    const now = { ...proposal, current: { title: 'Tea', body, version } } as Proposal;
    return (
      <ToastProvider>
        <ProposalSheet proposal={now} open={[now]} onClose={() => {}} onDecided={() => {}} />
      </ToastProvider>
    );
  };
  // Moves the fake clock past the time in which taps are ignored.
  const rest = () => act(async () => jest.advanceTimersByTime(500));
  const approve = () => act(async () => void fireEvent.press(screen.getByText('Approve')));
  const { rerender } = render(draw(1, 'Cold.'), { wrapper });
  // Lets the first drawing settle, so that what blocks the next tap is the new version.
  await rest();
  rerender(draw(2, 'Cold, and with milk.'));
  await approve();
  expect(request).not.toHaveBeenCalled();
  // The same tap now goes through, which shows that the earlier one was held back by time and not
  // by a dead button.
  await rest();
  await approve();
  expect(request).toHaveBeenCalled();
});
