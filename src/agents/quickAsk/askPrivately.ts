import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceContext } from '#/core/workspace/context';
import { postOnce } from '#/core/workspace/postOnce';

/**
 * Sends a question to the person's private chat with an agent, and returns that chat, which is made when
 * there is none. A second try must not send it twice: the agent would do the work twice.
 */
export async function askPrivately(
  workspace: WorkspaceContext,
  agentId: string,
  question: string,
): Promise<ConversationRecord> {
  const chat = workspace.agentChat(agentId) ?? (await openChat(workspace, agentId));
  await postOnce(workspace, {
    roomId: chat.id,
    asked: question,
    isIt: ({ body }) => body === question,
    post: () => workspace.send(chat.id, question),
  });
  return chat;
}

async function openChat({ api, upsertConversation }: WorkspaceContext, agentId: string) {
  const answer = api.agentChat(agentId);
  await upsertConversation(answer);
  return answer;
}
