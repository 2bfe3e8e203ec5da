import type { Member } from '#/core/records/workspace';
import { isIn } from '../conversations/conversations';
import type { Space } from '../state/space';

/** What belongs to a room is changed by whoever made it or the room, and by workspace owners who are in it. */
export function mayChange(
  space: Space,
  { roomId, createdBy }: { roomId: string; createdBy: string },
  me: Member,
): boolean {
  const room = space.conversations.get(roomId);
  if (!room || !isIn(room, me.id)) return false;
  return createdBy === me.id || room.record.createdBy === me.id || me.role === 'owner';
}
