import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';

/** The agents that the person can bring into a conversation. */
export function useAddableAgents(without: readonly string[] = []): Member[] {
  return useWorkspaceValue(({ agents, canUseAgent }) =>
    agents.filter(
      (agent) => canUseAgent(agent) && agent.agent?.job !== 'stand_in' && !without.includes(agent.id),
    ),
  );
}
