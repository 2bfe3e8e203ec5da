import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';

export interface MessageSheetProps {
  message: MessageRecord;
  conversation: ConversationRecord;
  inThread?: boolean;
  /** Opens on the emoji picker, for reacting. */
  startWithEmoji?: boolean;
  onClose: () => void;
}

/** What can be done with a message. */
export function MessageSheet(_: MessageSheetProps) {
  return null;
}
