import type { AcceptedTransfer, AgentTransfer } from '#/core/records/agentSetup';
import { asMember, listOf, number, orElse, recordOf, text, word } from '#/core/records/check';
import type { Calls } from './calls';

const asTransfer = recordOf<AgentTransfer>({ id: text, agentId: text, toKind: word, createdAt: text });
const asAccepted = recordOf<AcceptedTransfer>({
  agent: asMember,
  droppedServers: orElse(listOf(text), []),
  retiredMemories: orElse(number, 0),
});

/** Where an agent runs under its new owner. */
export interface Takeover {
  gatewayId: string | null;
  /** Who pays for it, for agents of the workspace alone. */
  funding?: string;
}

/** Who looks after agents, how they change hands, and what becomes of them when their owner leaves. */
export function ownershipCalls({ send, read }: Calls) {
  const agent = (id: string, rest: string) => `/api/agents/${encodeURIComponent(id)}/${rest}`;
  const transfer = (id: string, rest: string) => `/api/agent-transfers/${encodeURIComponent(id)}/${rest}`;

  return {
    addMaintainer: (agentId: string, memberId: string) =>
      read(asMember, 'POST', agent(agentId, 'maintainers'), { memberId }),
    removeMaintainer: (agentId: string, memberId: string) =>
      read(asMember, 'DELETE', agent(agentId, `maintainers/${encodeURIComponent(memberId)}`)),

    /** Offers the agent to a member, or to the "workspace". */
    handOver: (agentId: string, to: string) => read(asTransfer, 'POST', agent(agentId, 'transfers'), { to }),
    /** The offers that wait: those made to the person, and those of agents that they decide about. */
    transfers: () => read(listOf(asTransfer), 'GET', '/api/agent-transfers'),
    accept: (transferId: string, takeover: Takeover) =>
      read(asAccepted, 'POST', transfer(transferId, 'accept'), takeover),
    decline: (transferId: string) => send('POST', transfer(transferId, 'decline'), {}),
    cancel: (transferId: string) => send('POST', transfer(transferId, 'cancel'), {}),

    /** Makes a computer the workspace's, or its owner's again. */
    workspaceComputer: (gatewayId: string, on: boolean) =>
      send('PUT', `/api/gateways/${encodeURIComponent(gatewayId)}/workspace`, { on }),
    /** Answers how many of the person's agents now wait for a new owner. */
    removeMember: (memberId: string) =>
      read(
        recordOf<{ agentsWaiting: number }>({ agentsWaiting: orElse(number, 0) }),
        'DELETE',
        `/api/workspace/members/${encodeURIComponent(memberId)}`,
      ),
  };
}
