import { memoized } from '#/core/memoized';
import type { Gateway, Member } from '#/core/records/workspace';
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

/** How many computers the workspace has, how many of them are online, and how many are the person's. */
export function computersOf(gateways: ReadonlyMap<string, Gateway>, me: Member) {
  const computers = [...gateways.values()];
  return {
    all: computers.length,
    online: computers.filter(({ online }) => online).length,
    own: computers.filter(({ ownerMemberId }) => ownerMemberId === me.id).length,
  };
}
