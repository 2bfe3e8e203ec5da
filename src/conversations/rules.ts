import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';

/** Whether an agent takes part only once somebody has brought it in. */
export function needsBringIn(conversation: ConversationRecord | null | undefined): boolean {
  return conversation?.kind === 'dm' || (conversation?.kind === 'room' && Boolean(conversation.private));
}

/** Whether the person may archive, restore and delete the room. */
export function mayManageRoom(room: ConversationRecord, me: Member): boolean {
  return room.kind === 'room' && !room.purpose && (room.createdBy === me.id || me.role === 'owner');
}

/** A private room goes without the "#" of those that everybody can find. */
export function roomLabel({ name, private: hidden }: Pick<ConversationRecord, 'name' | 'private'>): string {
  return `${hidden ? '' : '#'}${name ?? ''}`;
}
