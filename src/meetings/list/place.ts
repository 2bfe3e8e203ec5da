import { conversationName, findConversation } from '#/conversations/lookup';
import { useWorkspaceValue } from '#/core/workspace/context';

/** Where a huddle is held: what its conversation is called, and whether this person can open that. */
export function usePlace(roomId: string, roomName?: string | null) {
  return useWorkspaceValue((workspace) => {
    const conversation = findConversation(workspace, roomId);
    const name = conversationName(workspace, conversation) || (roomName ? `#${roomName}` : 'a conversation');
    return { name, known: conversation !== undefined };
  });
}
