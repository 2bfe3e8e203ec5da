/*
 * Checks that `useConversation` draws its screen again for a new topic but not for unread
 * counters. Events go through the real reducer, and a small component notes what it was given at
 * each draw.
 */
import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import { message, minute, room } from '#/core/workspace/fixtures';
import { mapById } from '#/core/workspace/recordMap';
import { reduce } from '#/core/workspace/reducer';
import { createPlace } from '#/core/workspace/testing';
import { useConversation } from './lookup';

/**
 * One entry for each draw, so the length tells how often the screen was drawn.
 */
const drawn: (ConversationRecord | undefined)[] = [];
function Screen() {
  drawn.push(useConversation('general'));
  return null;
}

test('a message draws nothing of a conversation but its list, also once the server tells that it was read', async () => {
  const place = createPlace([]);
  const general = room('general', { agents: [{ memberId: 'scout' }], archivedAt: null, notifyChosen: false });
  await place.change({ state: { ...place.state(), conversations: mapById([general]) } });
  place.show(<Screen />);

  const tell = (event: WorkspaceEvent) =>
    place.change({
      state: reduce(place.state(), { type: 'event', event, meId: 'ana', meHandle: 'ana', focused: true }),
    });
  // The round trip through JSON gives new objects with equal content, as an answer from a server
  // would. `agents` is therefore no longer the same array, and that alone must not cause a draw.
  const told = (fields: object): WorkspaceEvent => ({
    type: 'conversation.updated',
    conversation: JSON.parse(JSON.stringify({ ...general, ...fields })),
  });
  await tell({ type: 'message.created', message: message('new', 5) });
  expect(place.state().conversations.get('general')?.unread).toBe(1);
  await tell(told({ unread: 0, lastReadAt: minute(5) }));
  expect(place.state().conversations.get('general')).toMatchObject({ unread: 0, lastReadAt: minute(5) });
  // The state went from 1 unread to 0 and got a new `lastReadAt`, yet the first draw is still the
  // only one.
  expect(drawn).toHaveLength(1);

  await tell(told({ topic: 'Tides' }));
  expect(drawn.map((one) => one?.topic)).toEqual([undefined, 'Tides']);
});
