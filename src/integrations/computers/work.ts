import { memoized } from '#/core/memoized';
import type { Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';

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
    if (computer) found.set(computer, [...(found.get(computer) ?? []), member]);
  }
  return found;
});

const byAgent = memoized((runs: ReadonlyMap<string, Run>) => {
  const counts = new Map<string, number>();
  for (const { status, waitReason, agentMemberId } of runs.values()) {
    if (status !== 'queued' || waitReason !== 'computer_offline') continue;
    counts.set(agentMemberId, (counts.get(agentMemberId) ?? 0) + 1);
  }
  return counts;
});
