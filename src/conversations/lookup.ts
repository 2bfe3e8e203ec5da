import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { roomLabel } from './rules';

/** The conversation of that id, archived ones included. */
export function findConversation({ state }: WorkspaceContext, id: string): ConversationRecord | undefined {
  return state.conversations.get(id) ?? state.archived.get(id);
}

/**
 * The same for its own screen, which tells nothing of what is unread: that moves with every message, and would have all
 * of the screen drawn again.
 */
export function useConversation(id: string | null): ConversationRecord | undefined {
  return useWorkspaceValue((workspace) => {
    const conversation = id === null ? undefined : findConversation(workspace, id);
    return conversation && { ...conversation, unread: 0, mentions: 0, lastReadAt: null };
  });
}

/** What a conversation is called where it is told from others; empty without one. */
export function conversationName(
  { conversationTitle }: Pick<WorkspaceContext, 'conversationTitle'>,
  conversation: ConversationRecord | undefined,
): string {
  if (!conversation) return '';
  const title = conversationTitle(conversation);
  return conversation.kind === 'room' ? `#${title}` : title;
}

/** The same, but private rooms go without the "#" of those that everybody can find. */
export function placeLabel(
  { conversationTitle }: Pick<WorkspaceContext, 'conversationTitle'>,
  conversation: ConversationRecord,
): string {
  return conversation.kind === 'room' ? roomLabel(conversation) : conversationTitle(conversation);
}

/** Where an agent is at work: only rooms are told by their name. */
export function workRoom({ state }: WorkspaceContext, roomId: string): string | undefined {
  const room = state.conversations.get(roomId);
  return room?.kind === 'room' ? `#${room.name}` : undefined;
}
