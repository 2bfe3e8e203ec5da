/*
 * Lets people name maintainers for an agent and hand it to another member or to the workspace. An
 * offer waits in a map until it is accepted, declined or cancelled, and each of these deletes it,
 * so being in the map means being open. Accepting first checks the offer and the new computer,
 * then strips what belonged to the owner before, and only then writes the new owner onto the
 * agent. Changes to the agent itself are pushed to the space.
 */
import type { AcceptedTransfer, AgentTransfer } from '#/core/records/agentSetup';
import type { Member } from '#/core/records/workspace';
import { canHandOver, isWorkspaceAgent } from '#/core/workspace/rules';
import { note } from '../account/audit';
import { forgetAccess } from '../asks/access';
import { personIn } from '../conversations/rooms';
import type { Fields } from '../http/fields';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { type Agent, addedRules, agentIn } from './agentRoutes';
import { grantsOf } from './grants';
import { factsOf } from './memory';
import { startNext } from './runs';
import { serversOf, toolsOf } from './tools';

/** Offers that nobody has answered yet. */
export const transfersIn = perSpace(() => new Map<string, Omit<AgentTransfer, 'canAccept'>>());

/** Who looks after an agent, and how it changes hands. */
export function transferRoutes(all: Router): void {
  const routes = all.needing('agent-ownership');

  routes.member('POST /api/agents/:agentId/maintainers', ({ space, me, params, fields }) => {
    const agent = disposable(space, params.agentId, me);
    const { id } = personIn(space, fields.text('memberId'));
    const { maintainers = [] } = agent.agent;
    // Filtering before appending keeps each id once: adding a to [a, b] gives [b, a].
    agent.agent.maintainers = [...maintainers.filter((other) => other !== id), id];
    return changed(space, agent);
  });

  routes.member('DELETE /api/agents/:agentId/maintainers/:memberId', ({ space, me, params }) => {
    const agent = agentIn(space, params.agentId);
    // Maintainers may take themselves off; removing somebody else needs the right to hand the
    // agent over.
    if (params.memberId !== me.id) disposable(space, agent.id, me);
    agent.agent.maintainers = agent.agent.maintainers?.filter((id) => id !== params.memberId);
    return changed(space, agent);
  });

  routes.member('POST /api/agents/:agentId/transfers', ({ space, me, params, fields }) => {
    const agent = disposable(space, params.agentId, me);
    const { ownerMemberId, needsOwnerSince, ownership } = agent.agent;
    const to = fields.text('to');
    // An agent has one open offer at most, so two people can't both accept it.
    if (waitingFor(space, agent.id)) throw conflict(`${agent.displayName} is offered to somebody already.`);
    // Offering an agent to the owner it has is refused, except while needsOwnerSince is set: then
    // the member still recorded as owner can be offered it again.
    if (to === 'workspace' ? ownership === 'workspace' : to === ownerMemberId && !needsOwnerSince) {
      throw conflict(`${agent.displayName} is theirs already.`);
    }
    const transfer = {
      id: newId('transfer'),
      agentId: agent.id,
      fromMemberId: isWorkspaceAgent(agent.agent) ? null : me.id,
      toKind: to === 'workspace' ? 'workspace' : 'member',
      toMemberId: to === 'workspace' ? null : personIn(space, to).id,
      createdAt: space.now(),
    };
    transfersIn(space).set(transfer.id, transfer);
    // Whether an offer can be accepted depends on who looks, so it is worked out for each answer
    // and never stored.
    return { ...transfer, canAccept: accepts(transfer, me) };
  });

  routes.member('GET /api/agent-transfers', ({ space, me }): AgentTransfer[] =>
    [...transfersIn(space).values()].flatMap((transfer) => {
      // The agent may have left the space since the offer was made; such an offer is passed over.
      const agent = space.members.get(transfer.agentId) as Agent | undefined;
      const canAccept = accepts(transfer, me);
      return agent && (canAccept || canHandOver(agent.agent, me)) ? [{ ...transfer, canAccept }] : [];
    }),
  );

  routes.member('POST /api/agent-transfers/:id/accept', ({ space, me, params, fields }): AcceptedTransfer => {
    const transfer = offered(space, params.id, me);
    const agent = agentIn(space, transfer.agentId);
    // Both helpers can refuse the request, so they run before leaveBehind, which deletes things
    // for good.
    const next = transfer.toKind === 'workspace' ? forWorkspace(space, fields) : forPerson(space, fields, me);
    const { droppedServers, retiredMemories } = leaveBehind(space, agent);
    // The person who accepts becomes the owner and so drops out of the maintainers and the shares.
    const maintainers = agent.agent.maintainers?.filter((id) => id !== me.id);
    const shares = agent.agent.shares?.filter(({ memberId }) => memberId !== me.id);
    // Without an owner it was paused by nobody.
    const pausedAt = agent.agent.needsOwnerSince ? null : agent.agent.pausedAt;
    // An agent that goes to the workspace gets an ownerMemberId as well: that of the workspace
    // owner who accepted.
    const owner = { ownerMemberId: me.id, needsOwnerSince: null };
    Object.assign(agent.agent, { maintainers, shares, pausedAt, ...owner, ...next });
    transfersIn(space).delete(transfer.id);
    note(space, { action: 'agent.transferred', actorId: me.id, agentId: agent.id });
    changed(space, agent);
    // Comes last, so that whatever starts next finds the new owner, computer and pause state in
    // place.
    startNext(space, agent.id);
    return { agent, droppedServers, retiredMemories };
  });

  routes.member('POST /api/agent-transfers/:id/decline', ({ space, me, params }) => {
    transfersIn(space).delete(offered(space, params.id, me).id);
  });

  routes.member('POST /api/agent-transfers/:id/cancel', ({ space, me, params }) => {
    // Taking an offer back hangs on the right to hand over the agent now, not on having made the
    // offer.
    const transfer = found(transfersIn(space).get(params.id), 'That offer was answered already.');
    disposable(space, transfer.agentId, me);
    transfersIn(space).delete(transfer.id);
  });
}

function waitingFor(space: Space, agentId: string): boolean {
  return [...transfersIn(space).values()].some((transfer) => transfer.agentId === agentId);
}

/**
 * Finds an agent that this member may give away. The job is looked at first, so an agent with a
 * job is refused even to its owner.
 */
function disposable(space: Space, agentId: string, me: Member): Agent {
  const agent = agentIn(space, agentId);
  if (agent.agent.job) throw badRequest(`${agent.displayName} stays with its job.`);
  if (!canHandOver(agent.agent, me)) throw forbidden(`Only the owner of ${agent.displayName} can do that.`);
  return agent;
}

/**
 * An offer to the workspace can be accepted by any member whose role is owner, one to a person by
 * that person alone.
 */
function accepts({ toKind, toMemberId }: Omit<AgentTransfer, 'canAccept'>, me: Member): boolean {
  return toKind === 'workspace' ? me.role === 'owner' : toMemberId === me.id;
}

/**
 * Accepting and declining both come through here, so they hold to the same rule about whose offer
 * it is.
 */
function offered(space: Space, id: string, me: Member): Omit<AgentTransfer, 'canAccept'> {
  const transfer = found(transfersIn(space).get(id), 'That offer was taken back.');
  if (!accepts(transfer, me)) throw forbidden("That isn't offered to you.");
  return transfer;
}

function forWorkspace(space: Space, fields: Fields) {
  const gatewayId = fields.text('gatewayId', 'Choose a workspace computer.');
  // An unknown id finds no computer and is refused in the same way as a personal one.
  if (!space.gateways.get(gatewayId)?.workspaceOwned) throw badRequest("That isn't a workspace computer.");
  return { gatewayId, ownership: 'workspace', funding: fields.text('funding', 'Who pays for it?') };
}

/**
 * A person may take an agent over without choosing a computer. If one is named it has to be their
 * own: an unknown id gives an undefined owner, which differs from me.id, and a workspace computer
 * is refused even when they are its ownerMemberId.
 */
function forPerson(space: Space, fields: Fields, me: Member) {
  const gatewayId = fields.optionalText('gatewayId');
  const computer = space.gateways.get(gatewayId ?? '');
  if (gatewayId && (computer?.ownerMemberId !== me.id || computer.workspaceOwned)) {
    throw badRequest("That computer isn't yours.");
  }
  return { gatewayId, ownership: 'member', funding: null };
}

/** Takes what is the owner's own from an agent. Its instructions, tools and sharing stay. */
export function leaveBehind(space: Space, { id, agent }: Agent): Omit<AcceptedTransfer, 'agent'> {
  const servers = serversOf(space).get(id) ?? [];
  const facts = factsOf(space).get(id) ?? [];
  // A fact without a scope counts as the owner's and goes. Of five facts with two of another
  // scope, two stay and retiredMemories is 3.
  const kept = facts.filter(({ scope = 'owner' }) => scope !== 'owner');
  const viewing = toolsOf(space).get(id)?.view_page;
  // Changes the stored choice in place, so the tool's enabled and note stay.
  if (viewing) viewing.localNetwork = undefined;
  serversOf(space).delete(id);
  factsOf(space).set(id, kept);
  grantsOf(space).delete(id);
  addedRules(space).set(
    id,
    (addedRules(space).get(id) ?? []).filter(({ source }) => source !== 'approval'),
  );
  forgetAccess(space, id);
  Object.assign(agent, { sessionAccess: false, workdir: '' });
  return { droppedServers: servers.map(({ name }) => name), retiredMemories: facts.length - kept.length };
}

function changed(space: Space, agent: Agent): Agent {
  space.push({ type: 'member.updated', member: agent });
  return agent;
}
