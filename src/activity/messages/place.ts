import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { placeLine } from '../inboxRules';

/** Where a message was written, in words: the given ones for a conversation that the phone doesn't know. */
export function usePlace({ roomId }: MessageRecord, where: string, namesAgent = false) {
  return useWorkspaceValue(({ state, member }) => {
    const conversation = state.conversations.get(roomId);
    const agentName = () => (namesAgent && member(conversation?.agentId)?.displayName) || 'an agent';
    return placeLine(conversation, where, agentName);
  });
}
