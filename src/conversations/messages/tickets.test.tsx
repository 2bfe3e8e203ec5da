/*
 * Renders `Tickets` with one run that waits for approval, and checks that the request's text is
 * quoted only when the message that triggered the run isn't the thread's root.
 */
import { screen } from '@testing-library/react-native';
import type { Api } from '#/core/server/api';
import { agent, room, run } from '#/core/workspace/fixtures';
import { createPlace } from '#/core/workspace/testing';
import { Tickets } from './tickets';

test.each([
  ['the message above', 'root', 0],
  ['a reply that may be out of sight', 'reply', 1],
])('a request to approve is repeated only if it is not %s', (_, triggerMessageId, shown) => {
  // Both cases share the thread root; only the triggering message differs.
  const asked = run('r1', { status: 'approval', requestedBy: 'ben', threadRootId: 'root', triggerMessageId });
  const bot = agent('bot');
  const tickets = [asked];
  const place = createPlace([], {
    api: {} as Api,
    member: (id) => (id === 'bot' ? bot : undefined),
    displayName: () => 'Ben',
    agentGateway: () => undefined,
    ticketsFor: () => tickets,
  });
  Object.assign(place.state(), {
    approvals: [{ run: asked, where: '#general', text: '@bot delete the tickets' }],
    conversations: new Map([['general', room('general')]]),
  });
  place.show(<Tickets rootId="root" />);
  expect(screen.getByText('Approve')).toBeTruthy();
  // The quote leaves out the leading mention of the agent. `queryAllByText` allows for a count of
  // zero, where `getByText` would throw.
  expect(screen.queryAllByText('“delete the tickets”')).toHaveLength(shown);
});
