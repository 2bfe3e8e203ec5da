import type { ConversationRecord } from '#/core/records/conversations';

/** Whether an agent takes part only once somebody has brought it in. */
export function needsBringIn(conversation: ConversationRecord | null | undefined): boolean {
  return conversation?.kind === 'dm' || (conversation?.kind === 'room' && Boolean(conversation.private));
}
