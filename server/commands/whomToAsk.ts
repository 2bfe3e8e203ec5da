import type { Member } from '#/core/records/workspace';
import { canUseAgent } from '#/core/workspace/rules';
import { usableAgent } from '../conversations/rooms';
import { conflict } from '../http/refusal';
import type { MemberCall } from '../http/router';
import { type Conversation, perSpace } from '../state/space';

/** The agent that each person asks in private when they name none. */
export const usualAgents = perSpace(() => new Map<string, string>());

/** The agent that a private request names, else the person's usual one. */
export function askedAgent({ space, me, fields }: MemberCall, conversation: Conversation): Member {
  const named = fields.optionalText('agentId');
  const agent = named
    ? usableAgent(space, named, me)
    : space.members.get(usualAgents(space).get(me.id) ?? '');
  if (!agent || !canUseAgent(agent, me)) throw conflict('Which agent? Name one.');
  const { kind, agents } = conversation.record;
  if (kind === 'dm' && !agents.some(({ memberId }) => memberId === agent.id)) {
    throw conflict(`${agent.displayName} isn't in this conversation. Bring it in first, so it can read it.`);
  }
  if (fields.flag('remember')) usualAgents(space).set(me.id, agent.id);
  return agent;
}
