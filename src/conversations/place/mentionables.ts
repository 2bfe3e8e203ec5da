import type { Mentionable } from '#/composer/types';
import { useWorkspaceValue } from '#/core/workspace/context';

/** Whom a message may mention: agents that answer the person, then everybody else. */
export function useMentionables(peopleOnly = false): Mentionable[] {
  const { people, agents, meId, canUseAgent, agentOnline } = useWorkspaceValue((workspace) => ({
    people: workspace.people,
    agents: workspace.agents,
    meId: workspace.me.id,
    canUseAgent: workspace.canUseAgent,
    agentOnline: workspace.agentOnline,
  }));
  const usable = peopleOnly
    ? []
    : agents.filter((agent) => canUseAgent(agent) && agent.agent?.job !== 'stand_in');
  return [
    ...usable.map((agent) => ({
      id: agent.id,
      name: agent.displayName,
      handle: agent.handle,
      kind: 'agent' as const,
      purpose: agent.agent?.purpose,
      offline: !agentOnline(agent.id),
    })),
    ...people
      .filter(({ id }) => id !== meId)
      .map(({ id, displayName, handle, photoUrl }) => ({
        id,
        name: displayName,
        handle,
        kind: 'human' as const,
        photo: photoUrl,
      })),
  ];
}
