import { memoized } from '#/core/memoized';
import type { Member } from '#/core/records/workspace';
import { canManageSettings, canUseAgent } from '#/core/workspace/rules';

/** The ids of the agents that a person may use or manage: their own, and those of others. */
export function agentLists() {
  return memoized((agents: Member[], me: Member) => {
    const listed = agents.filter(
      (agent) => canUseAgent(agent, me) || (agent.agent && canManageSettings(agent.agent, me)),
    );
    const isOwn = ({ agent }: Member) => agent?.ownerMemberId === me.id;
    return {
      own: listed.filter(isOwn).map(({ id }) => id),
      shared: listed.filter((agent) => !isOwn(agent)).map(({ id }) => id),
    };
  });
}
