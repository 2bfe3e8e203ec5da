import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { mentionsHandle } from '#/core/text/mentions';
import type { Notice } from './context';
import { itemText, updateReaches } from './messages';

/** Whether the person should hear of a new message while another place is on screen. */
export function worthNotifying(
  message: MessageRecord,
  conversation: ConversationRecord | undefined,
  me: Member,
  author: Member | undefined,
  parent: MessageRecord | undefined,
): boolean {
  if (message.kind !== 'message' || message.authorMemberId === me.id) return false;
  if (!conversation || conversation.notify === 'off') return false;
  return (
    conversation.notify === 'all' ||
    conversation.kind !== 'room' ||
    mentionsHandle(message.body, me.handle) ||
    Boolean(message.roomMention) ||
    // An agent answers the person in a thread.
    (author?.kind === 'agent' && parent?.authorMemberId === me.id) ||
    updateReaches(message, conversation)
  );
}

export function noticeOf(
  message: MessageRecord,
  conversation: ConversationRecord,
  author: Member | undefined,
): Notice {
  const name = author?.displayName || message.bot?.name || 'Someone';
  return {
    message,
    title: `${name} in ${placeOf(conversation)}`,
    // A message of nothing but code has no plain text: show the code.
    body: (itemText(message) || message.body.replace(/\s+/g, ' ')).slice(0, 140),
  };
}

function placeOf(conversation: ConversationRecord): string {
  if (conversation.kind === 'room') return `#${conversation.name}`;
  return conversation.kind === 'agent' ? 'your private chat' : 'a direct message';
}
