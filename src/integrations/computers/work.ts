import { memoized } from '#/core/memoized';
import type { Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { groupsOf } from '#/core/workspace/derived';

const none: Member[] = [];

/** The agents that run on a computer. */
export function agentsOn(computerId: string, agents: Member[]): Member[] {
  return byComputer(agents).get(computerId) ?? none;
}

/** How many requests to these agents wait until their computer is back. */
export function waitingFor(agents: Member[], runs: ReadonlyMap<string, Run>): number {
  const waiting = byAgent(runs);
  return agents.reduce((sum, { id }) => sum + (waiting.get(id) ?? 0), 0);
}

// Every card asks, with every change of the workspace: the lists are gone through once for all of them.
const byComputer = memoized((agents: Member[]) => {
  const found = new Map<string, Member[]>();
  for (const member of agents) {
    const computer = member.agent?.gatewayId;
    if (!computer) continue;
    const others = found.get(computer);
    if (others) others.push(member);
    else found.set(computer, [member]);
  }
  return found;
});

const byAgent = groupsOf<Run, number>(
  ({ status, waitReason, agentMemberId }) =>
    status === 'queued' && waitReason === 'computer_offline' && agentMemberId,
  ({ length }) => length,
);
