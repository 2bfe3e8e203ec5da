import type { ConversationRecord, PastChat } from '#/core/records/conversations';

export interface PastChatsSheetProps {
  /** A private agent chat. */
  chat: ConversationRecord;
  onClose: () => void;
  /** Called once the sheet has closed. */
  onPick: (past: PastChat) => void;
}

/** The conversations that a private agent chat has been through. */
export function PastChatsSheet(_: PastChatsSheetProps) {
  return null;
}
