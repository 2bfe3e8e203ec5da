import type { ConversationRecord, LatestPreview } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { mentionsHandle } from '#/core/text/mentions';
import { previewOf } from '#/core/workspace/messages';
import { conflict, found } from '../http/refusal';
import { newId } from '../state/ids';
import type { Conversation, Seat, SharedConversation, Space } from '../state/space';

export const GONE = "That conversation doesn't exist, or you're not in it.";

type NewConversation = Pick<SharedConversation, 'kind' | 'memberIds'> & Partial<SharedConversation>;

export function createConversation(space: Space, fields: NewConversation): Conversation {
  const record: SharedConversation = {
    id: newId(fields.kind),
    agents: [],
    observerIds: [],
    archivedAt: null,
    createdAt: space.now(),
    ...fields,
  };
  const conversation: Conversation = { record, seats: new Map(), messages: [], pins: [], sessions: [] };
  space.conversations.set(record.id, conversation);
  return conversation;
}

/** Its people. Those who only watch are among them. */
export function isIn(conversation: Conversation, memberId: string): boolean {
  return conversation.record.memberIds.includes(memberId);
}

/** Whether a member is in the conversation with this id, which may be gone by now. */
export function isAt(space: Space, id: string | null | undefined, { id: memberId }: Member): boolean {
  const conversation = space.conversations.get(id ?? '');
  return conversation !== undefined && isIn(conversation, memberId);
}

/** The conversation when the member may read it; a refusal otherwise, the same for "not there". */
export function readable(space: Space, id: string, me: Member): Conversation {
  const conversation = space.conversations.get(id);
  return found(conversation && isIn(conversation, me.id) ? conversation : null, GONE);
}

/** The conversation when the member may write in it now. */
export function writable(space: Space, id: string, me: Member): Conversation {
  const conversation = readable(space, id, me);
  refuseArchived(conversation);
  if (conversation.record.observerIds.includes(me.id)) {
    throw conflict("You're only watching this conversation. Step in to post.");
  }
  return conversation;
}

export function refuseArchived(conversation: Conversation): void {
  if (!conversation.record.archivedAt) return;
  throw conflict(
    conversation.record.kind === 'room'
      ? 'This room is archived. Restore it to post.'
      : 'This conversation is archived. Restore it to post.',
  );
}

export function seatOf(conversation: Conversation, memberId: string): Seat {
  const seat: Seat = conversation.seats.get(memberId) ?? {
    lastReadAt: null,
    marks: new Map(),
    notify: 'mentions',
    notifyChosen: false,
  };
  conversation.seats.set(memberId, seat);
  return seat;
}

/** Whether a message is new to a member. */
export function isUnread({ lastReadAt, marks }: Seat, message: MessageRecord, memberId: string): boolean {
  if (message.kind !== 'message' || message.deleted) return false;
  const isNews = message.authorMemberId !== memberId && (!lastReadAt || message.createdAt > lastReadAt);
  return marks.get(message.id) ?? isNews;
}

/** Whether a message calls on a member, by name or with everybody. */
export function mentions({ notify }: Seat, message: MessageRecord, { handle }: Member): boolean {
  return mentionsHandle(message.body, handle) || (Boolean(message.roomMention) && notify !== 'off');
}

/** A conversation as one of its members sees it. */
export function viewOf(space: Space, conversation: Conversation, memberId: string): ConversationRecord {
  const { lastReadAt, notify, notifyChosen } = seatOf(conversation, memberId);
  return {
    ...conversation.record,
    ...countersOf(space, conversation, memberId),
    canPost: !conversation.record.observerIds.includes(memberId),
    pinCount: conversation.pins.length,
    lastReadAt,
    notify,
    notifyChosen,
  };
}

/** What a member hasn't read. */
export function countersOf(
  space: Space,
  conversation: Conversation,
  memberId: string,
): { unread: number; mentions: number } {
  const seat = seatOf(conversation, memberId);
  const me = space.members.get(memberId);
  const unread: MessageRecord[] = [];
  for (let i = conversation.messages.length - 1; i >= 0; i--) {
    const message = conversation.messages[i];
    const isOld = !message || (seat.lastReadAt && message.createdAt <= seat.lastReadAt);
    if (isOld && seat.marks.size === 0) break;
    if (message && isUnread(seat, message, memberId)) unread.push(message);
  }
  return { unread: unread.length, mentions: unread.filter((one) => me && mentions(seat, one, me)).length };
}

/** Tells everyone in a conversation how it is now. What is personal stays as each client has it. */
export function pushConversation(space: Space, conversation: Conversation): void {
  const shared = { ...conversation.record, pinCount: conversation.pins.length };
  space.push({ type: 'conversation.updated', conversation: shared }, conversation.record.memberIds);
}

export function latestOf(conversation: Conversation): LatestPreview | null {
  const message = conversation.messages.findLast(({ kind, deleted }) => kind === 'message' && !deleted);
  return message ? previewOf(message) : null;
}
