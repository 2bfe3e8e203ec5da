import type { Member } from '#/core/records/workspace';
import { writable } from '../conversations/conversations';
import { badRequest } from '../http/refusal';
import type { Conversation, Space } from '../state/space';

/** Only rooms follow what happens elsewhere, and whoever writes there decides it. */
export function followableRoom(space: Space, id: string, me: Member): Conversation {
  const conversation = writable(space, id, me);
  if (conversation.record.kind !== 'room') throw badRequest('That only works in a room.');
  return conversation;
}
