import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';

export interface MessageActionProps {
  message: MessageRecord;
  conversation: ConversationRecord;
}
