/*
 * Lists the pins of a room and sets or removes them. A pin is held twice, as a flag on the message
 * and as an entry in its conversation, and setPinned keeps the two in step before it tells the
 * members.
 */
import type { Pin } from '#/core/records/messages';
import { readable, writable } from '../conversations/conversations';
import type { Router } from '../http/router';
import { readableMessage } from './routes';

export function pinRoutes(routes: Router): void {
  // New pins are added at the end, so the reversed list starts with the latest. flatMap made a new
  // array, so reversing leaves the stored order alone.
  routes.member('GET /api/rooms/:roomId/pins', ({ space, me, params }) =>
    readable(space, params.roomId, me)
      .pins.flatMap((pin): Pin[] => {
        const message = space.messages.get(pin.messageId);
        return message ? [{ ...pin, message }] : [];
      })
      .reverse(),
  );

  routes.member('POST /api/messages/:messageId/pin', (call) => setPinned(call, call.params.messageId, true));
  routes.member('DELETE /api/messages/:messageId/pin', (call) =>
    setPinned(call, call.params.messageId, false),
  );
}

function setPinned(call: Parameters<typeof readableMessage>[0], messageId: string, pinned: boolean): void {
  const { space, me } = call;
  const { message, conversation } = readableMessage(call, messageId);
  writable(space, conversation.record.id, me);
  // Pinning again changes nothing: the first member and time stay, and no event goes out.
  if (Boolean(message.pinned) === pinned) return;
  message.pinned = pinned;
  conversation.pins = conversation.pins.filter((pin) => pin.messageId !== messageId);
  if (pinned) conversation.pins.push({ messageId, pinnedBy: me.id, pinnedAt: space.now() });
  const { id: roomId, memberIds } = conversation.record;
  space.push({ type: 'pin.changed', roomId, messageId, pinned }, memberIds);
}
