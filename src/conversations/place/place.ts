import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceContext } from '#/core/workspace/context';

/** Under what a place keeps its unsent text: a thread has its own, and so has everyone who uses the phone. */
export function draftScope({ me, account, state }: WorkspaceContext, roomId: string, rootId?: string | null) {
  return [account.server, state.workspace.id, me.id, rootId ? `thread:${rootId}` : roomId].join('|');
}

/** The conversation of that id, archived ones included. */
export function findConversation({ state }: WorkspaceContext, id: string): ConversationRecord | undefined {
  return state.conversations.get(id) ?? state.archived.get(id);
}

/** What a conversation is called where it is told from others; empty without one. */
export function placeName(
  { conversationTitle }: Pick<WorkspaceContext, 'conversationTitle'>,
  conversation: ConversationRecord | undefined,
): string {
  if (!conversation) return '';
  const title = conversationTitle(conversation);
  return conversation.kind === 'room' ? `#${title}` : title;
}
