import type { ConversationRecord } from '#/core/records/conversations';
import type { Run } from '#/core/records/runs';
import { openConversation, openThread } from '#/ui/navigation';

/** Shows a run where its answer is, or will be. Private chats with agents have no threads. */
export function openRun(
  { roomId, threadRootId, replyMessageId }: Pick<Run, 'roomId' | 'threadRootId' | 'replyMessageId'>,
  conversation: Pick<ConversationRecord, 'kind'> | undefined,
): void {
  const at = { message: replyMessageId ?? undefined };
  if (threadRootId && conversation?.kind !== 'agent') openThread(roomId, threadRootId, at);
  else openConversation(roomId, at);
}
