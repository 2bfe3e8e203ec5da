import { conversationName } from '#/conversations/lookup';
import type { WorkspaceContext } from '#/core/workspace/context';

/** What a conversation is called beside the work that is done in it. */
export function placeLabel(
  workspace: Pick<WorkspaceContext, 'state' | 'conversationTitle'>,
  roomId: string,
): string {
  const conversation = workspace.state.conversations.get(roomId);
  if (!conversation) return 'a conversation';
  return conversation.kind === 'agent' ? 'Private chat' : conversationName(workspace, conversation);
}
