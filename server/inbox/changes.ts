import { seatOf, viewOf } from '../conversations/conversations';
import type { MemberCall } from '../http/router';

type Caller = Pick<MemberCall<never>, 'space' | 'me'>;

/** Tells all phones of a member how a conversation is to them: their inboxes ask what has changed. */
export function tellOwner({ space, me }: Caller, conversationId: string): void {
  const conversation = space.conversations.get(conversationId);
  if (!conversation) return;
  space.push({ type: 'conversation.updated', conversation: viewOf(space, conversation, me.id) }, [me.id]);
}

/** Marks messages as read or unread for a member, whatever else is read around them. */
export function mark(call: Caller, messageIds: string[], unread: boolean): void {
  const { space, me } = call;
  const places = new Set<string>();
  for (const id of messageIds) {
    const conversation = space.conversations.get(space.messages.get(id)?.roomId ?? '');
    if (!conversation?.record.memberIds.includes(me.id)) continue;
    seatOf(conversation, me.id).marks.set(id, unread);
    places.add(conversation.record.id);
  }
  for (const place of places) tellOwner(call, place);
}
