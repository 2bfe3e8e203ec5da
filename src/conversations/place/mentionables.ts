/*
 * Brings callable agents and people from the workspace into the one shape that the composer takes,
 * without the person who is writing.
 */
import type { Mentionable } from '#/composer/types';
import { useWorkspaceValue } from '#/core/workspace/context';
import { callableAgents } from '../rules';

/** Whom a message may mention: agents that answer the person, then everybody else. */
export function useMentionables(peopleOnly = false): Mentionable[] {
  const { people, meId, agentOnline } = useWorkspaceValue((workspace) => ({
    people: workspace.people,
    meId: workspace.me.id,
    agentOnline: workspace.agentOnline,
  }));
  // Read even with `peopleOnly`, as a hook can't be skipped between renders; the flag only keeps
  // the agents out of the result.
  const agents = useWorkspaceValue(callableAgents);
  return [
    ...(peopleOnly ? [] : agents).map((agent) => ({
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
