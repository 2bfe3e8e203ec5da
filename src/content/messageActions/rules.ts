import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';

type MaybeConversation = ConversationRecord | null | undefined;

/** Whether relays may be sent a message from its menu. */
export function offersRelayActions(conversation: MaybeConversation, message: MessageRecord): boolean {
  return conversation?.kind === 'room' && !conversation.archivedAt && message.kind === 'message';
}

/** Whether a page can be made from a message: everybody must be able to read where it was written. */
export function offersKnowledge(conversation: MaybeConversation, message: MessageRecord): boolean {
  return (
    offersRelayActions(conversation, message) &&
    !conversation?.private &&
    !conversation?.purpose &&
    !message.taskCard &&
    Boolean(message.body?.trim())
  );
}
