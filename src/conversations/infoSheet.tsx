import type { ConversationRecord } from '#/core/records/conversations';

export type InfoTab = 'members' | 'pins';

export interface InfoSheetProps {
  conversation: ConversationRecord;
  initialTab?: InfoTab;
  onClose: () => void;
  /** Brings in an agent, where that is needed for it to take part. */
  onBring?: () => void;
  /** Shows a pinned message; `parentId` is its thread's root. */
  onJump: (messageId: string, parentId: string | null) => void;
}

/** A conversation's details. */
export function InfoSheet(_: InfoSheetProps) {
  return null;
}
