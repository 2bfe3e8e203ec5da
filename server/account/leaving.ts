/*
 * Removes a member at an owner's request, along with what depended on them. Their agents and
 * gateways are dealt with first, then their tokens, and `takeOut` comes last, since it deletes the
 * seat. Each change is pushed as it happens, so that open apps follow.
 */
import type { Member } from '#/core/records/workspace';
import type { Agent } from '../agents/agentRoutes';
import { stopRuns } from '../agents/runs';
import { leaveBehind } from '../agents/transfers';
import { isIn, pushConversation } from '../conversations/conversations';
import { personIn } from '../conversations/rooms';
import { conflict } from '../http/refusal';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import { ownersOnly } from './access';
import { revokeToken, tokensOf } from './apiTokens';
import { note } from './audit';

export function leavingRoutes(all: Router): void {
  const routes = all.needing('agent-ownership');
  routes.member('DELETE /api/workspace/members/:memberId', (call) => {
    ownersOnly(call);
    const { space, me, params } = call;
    const person = personIn(space, params.memberId);
    if (person.id === me.id) throw conflict("You can't remove yourself. Another owner can.");
    const agents = [...space.members.values()].filter(
      (member): member is Agent => member.agent?.ownerMemberId === person.id,
    );
    // Agents with a job are removed below, those that the workspace owns stay as they are, and the
    // rest wait. With one of each of the first two and two others, `agentsWaiting` is 2.
    const waiting = agents.filter((agent) => !agent.agent.job && agent.agent.ownership !== 'workspace');
    for (const agent of waiting) waitForOwner(space, agent);
    for (const { id } of agents.filter(({ agent }) => agent.job)) {
      space.members.delete(id);
      space.push({ type: 'member.removed', memberId: id });
    }
    // Comes after the waiting agents have let go of their gateway, so none of them points to one
    // that is gone. Gateways that the workspace owns stay.
    for (const { id, ownerMemberId, workspaceOwned } of space.gateways.values()) {
      if (ownerMemberId !== person.id || workspaceOwned) continue;
      space.gateways.delete(id);
      space.push({ type: 'gateway.removed', gatewayId: id });
    }
    // Tokens belong to a member and not to a login, so they are ended one by one. `revokeToken`
    // passes over those that have ended already.
    for (const token of tokensOf(space).kept)
      if (token.memberId === person.id) revokeToken(space, token, me.id);
    takeOut(space, person);
    note(space, { action: 'member.removed', actorId: me.id });
    return { agentsWaiting: waiting.length };
  });
}

/** Nobody's login runs it any more. It waits, off that person's computer, until someone takes it over. */
function waitForOwner(space: Space, agent: Agent): void {
  leaveBehind(space, agent);
  const since = space.now();
  // One time serves for both, so the agent is paused from the moment it needs an owner.
  Object.assign(agent.agent, { needsOwnerSince: since, pausedAt: since, gatewayId: null });
  stopRuns(space, ({ agentMemberId, status }) => agentMemberId === agent.id && status === 'running');
  space.push({ type: 'member.updated', member: agent });
}

/** What they wrote stays, under the name that they had. */
function takeOut(space: Space, { id, displayName, handle }: Member): void {
  // The name is copied onto each message because the member's record, where it was found, is about
  // to go.
  for (const message of space.messages.values()) {
    if (message.authorMemberId === id) message.formerAuthor = { displayName, handle };
  }
  for (const conversation of space.conversations.values()) {
    if (!isIn(conversation, id)) continue;
    const { record, seats } = conversation;
    // A direct message keeps them: it is still the one with them, and not a note to oneself.
    if (record.kind !== 'dm') record.memberIds = record.memberIds.filter((other) => other !== id);
    record.observerIds = record.observerIds.filter((other) => other !== id);
    seats.delete(id);
    pushConversation(space, conversation);
  }
  space.unseat(id);
  // Member ids differ between workspaces, so the person's connections to other workspaces stay
  // open. Connections without a seat don't match either. The removal is pushed after this, to
  // those who remain.
  space.world.sockets.drop((seated) => seated?.memberId === id);
  space.push({ type: 'member.removed', memberId: id });
}
