import type { Mentionable, Mentionables } from '#/composer/types';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { findMembers } from '#/core/workspace/findMembers';
import { callableAgents } from '../rules';

/** Whom a message may mention: agents that answer the person, then everybody else. */
export function useMentionables(peopleOnly = false): Mentionables {
  const workspaceNow = useWorkspaceNow();
  const agents = useWorkspaceValue(callableAgents);
  // We get a new function here whenever a member has changed: then the composer looks for people again.
  const agentOnline = useWorkspaceValue((workspace) => workspace.agentOnline);
  return {
    agents: (peopleOnly ? [] : agents).map((agent) => mentionOf(agent, agentOnline(agent.id))),
    findPeople(part, most) {
      const { people, me } = workspaceNow();
      const found = findMembers(people, part, most + 1).filter(({ id }) => id !== me.id);
      return found.slice(0, most).map((person) => mentionOf(person));
    },
  };
}

export function mentionOf(member: Member, online = true): Mentionable {
  const { id, displayName: name, handle, kind, photoUrl, agent } = member;
  return kind === 'agent'
    ? { id, name, handle, kind, purpose: agent?.purpose, offline: !online }
    : { id, name, handle, kind, photo: photoUrl };
}
