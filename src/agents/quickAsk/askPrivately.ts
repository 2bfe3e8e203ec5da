import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceContext } from '#/core/workspace/context';
import { isRefusal } from '#/core/workspace/retry';

/** Questions that the server may have though their call failed, with the time of the last message before them. */
const unclear = new Map<string, string>();

/** From now on the same question is a new one. */
export const forgetUnclear = () => unclear.clear();

/**
 * Sends a question to the person's private chat with an agent. Answers that chat, which is made when there is none.
 * Before a second try it looks whether the first has arrived after all: the agent would do the work twice.
 */
export async function askPrivately(
  workspace: WorkspaceContext,
  agentId: string,
  question: string,
): Promise<ConversationRecord> {
  const chat = workspace.agentChat(agentId) ?? (await openChat(workspace, agentId));
  const key = `${chat.id} ${question}`;
  const before = unclear.get(key);
  if (before !== undefined && (await hasArrived(workspace, chat.id, question, before))) {
    unclear.delete(key);
    return chat;
  }
  const newest = workspace.state.latest.get(chat.id)?.createdAt ?? '';
  try {
    await workspace.send(chat.id, question);
    unclear.delete(key);
  } catch (error) {
    if (!isRefusal(error)) unclear.set(key, before ?? newest);
    throw error;
  }
  return chat;
}

async function hasArrived({ api, me }: WorkspaceContext, chatId: string, question: string, since: string) {
  const messages = await api.messages(chatId);
  return messages.some(
    ({ authorMemberId, body, createdAt }) =>
      authorMemberId === me.id && body === question && createdAt > since,
  );
}

async function openChat({ api, upsertConversation }: WorkspaceContext, agentId: string) {
  const answer = api.agentChat(agentId);
  await upsertConversation(answer);
  return answer;
}
