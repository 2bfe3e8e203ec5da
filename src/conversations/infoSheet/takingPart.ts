import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { callableAgents } from '../rules';

/** Those of a conversation's members that the workspace still has. */
export function useConversationMembers({ memberIds }: ConversationRecord): Member[] {
  return useWorkspaceValue(({ member }) => memberIds.flatMap((id) => member(id) ?? []));
}

/** The agents that were brought into a conversation. */
export function useConversationAgents({ agents = [] }: ConversationRecord): Member[] {
  return useWorkspaceValue(({ member }) =>
    agents.flatMap(({ memberId }) => member(memberId) ?? []).filter(({ hidden }) => !hidden),
  );
}

/** In a public room agents aren't brought in: whoever may use one can call it there. */
export function useAgentsThere(conversation: ConversationRecord): Member[] {
  const broughtIn = useConversationAgents(conversation);
  const callable = useWorkspaceValue(callableAgents);
  return conversation.kind === 'room' && !conversation.private ? callable : broughtIn;
}
