import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceValue, type WorkspaceContext } from '#/core/workspace/context';
import { roomLabel } from './rules';

/** The conversation of that id, archived ones included. */
export function findConversation({ state }: WorkspaceContext, id: string): ConversationRecord | undefined {
  return state.conversations.get(id) ?? state.archived.get(id);
}

/**
 * The conversation for its own screen, without its unread counters: they change with every message, and each
 * time the whole screen would be drawn again.
 */
export function useConversation(id: string | null): ConversationRecord | undefined {
  return useWorkspaceValue((workspace) => {
    const conversation = id === null ? undefined : findConversation(workspace, id);
    return conversation && { ...conversation, unread: 0, mentions: 0, lastReadAt: null };
  });
}

/** A conversation's name as it is mentioned elsewhere, rooms with a "#"; empty without a conversation. */
export function conversationName(
  { conversationTitle }: Pick<WorkspaceContext, 'conversationTitle'>,
  conversation: ConversationRecord | undefined,
): string {
  if (!conversation) return '';
  const title = conversationTitle(conversation);
  return conversation.kind === 'room' ? `#${title}` : title;
}

/** Like `conversationName`, but private rooms go without the "#" of those that everybody can find. */
export function placeLabel(
  { conversationTitle }: Pick<WorkspaceContext, 'conversationTitle'>,
  conversation: ConversationRecord,
): string {
  return conversation.kind === 'room' ? roomLabel(conversation) : conversationTitle(conversation);
}

/** The room where an agent is at work. Other conversations aren't named. */
export function workRoom({ state }: WorkspaceContext, roomId: string): string | undefined {
  const room = state.conversations.get(roomId);
  return room?.kind === 'room' ? `#${room.name}` : undefined;
}
