import type { ConversationRecord } from '#/core/records/conversations';

export interface BringSheetProps {
  conversation: ConversationRecord;
  initialAgentId?: string;
  initialBrief?: string;
  onClose: () => void;
}

/** Brings an agent into a conversation, with as much of it as the person lets it read. */
export function BringSheet(_: BringSheetProps) {
  return null;
}
