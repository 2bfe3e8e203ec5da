/*
 * Keeps the facts that people teach an agent, and decides by scope who sees and changes them. sees
 * settles visibility, both for the list and inside changeable, which the routes that edit or
 * delete a fact go through. Facts leave through shown, which removes the id of the person they are
 * for.
 */
import type { MemoryFact } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { canManageSettings, canUseAgent, isAgentOwner } from '#/core/workspace/rules';
import { note } from '../account/audit';
import { badRequest, forbidden, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace } from '../state/space';
import { type Agent, agentIn, owned } from './agentRoutes';

/** A fact and, when it belongs to a conversation, the person whom it is for. */
type StoredFact = MemoryFact & { forMemberId?: string };

export const factsOf = perSpace(() => new Map<string, StoredFact[]>());

const CONTENT_MAX = 2000;

export function memoryRoutes(routes: Router): void {
  routes.member('GET /api/agents/:agentId/memories', ({ space, me, params }) => {
    const agent = agentIn(space, params.agentId);
    // filter makes a new array, so sorting it newest first doesn't reorder the stored facts.
    return (factsOf(space).get(agent.id) ?? [])
      .filter((fact) => sees(agent, fact, me))
      .sort((a, b) => b.createdAt.localeCompare(a.createdAt))
      .map(shown);
  });

  routes.member('POST /api/agents/:agentId/memories', ({ space, me, params, fields }) => {
    const agent = agentIn(space, params.agentId);
    const roomId = fields.optionalText('roomId');
    const asked = fields.has('scope') ? fields.oneOf('scope', ['owner', 'workspace', 'conversation']) : null;
    const isOwner = isAgentOwner(agent.agent, me);
    // Without a scope, an owner's fact goes to the owner and anybody else's stays in the
    // conversation, the scope that asks the least of them.
    const scope = asked ?? (isOwner ? 'owner' : 'conversation');
    // Managing an agent isn't enough to teach it in the owner scope, which only the owner may do.
    const mayTeach = {
      owner: isOwner,
      workspace: canManageSettings(agent.agent, me),
      conversation: canUseAgent(agent, me) || canManageSettings(agent.agent, me),
    };
    if (!mayTeach[scope]) throw forbidden(`You can't teach ${agent.displayName} that.`);
    // forMemberId is stored whatever the scope, but sees looks at it only for conversation facts.
    const fact: StoredFact = {
      id: newId('fact'),
      content: contentFrom(fields.text('content', 'Write what it should remember.')),
      createdAt: fields.time('createdAt') ?? space.now(),
      updatedAt: null,
      expiresAt: null,
      scope,
      roomId,
      forMemberId: me.id,
    };
    factsOf(space).set(agent.id, [...(factsOf(space).get(agent.id) ?? []), fact]);
    return shown(fact);
  });

  routes.member('DELETE /api/agents/:agentId/memories/:factId', (call) => {
    const { fact, facts, agent } = changeable(call);
    factsOf(call.space).set(
      agent.id,
      facts.filter((other) => other !== fact),
    );
    return { memory: shown(fact) };
  });

  routes.member('PUT /api/agents/:agentId/memories/:factId', (call) => {
    const { fact } = changeable(call);
    const { fields, space } = call;
    // Fields that aren't sent keep their value, while an expiresAt that is sent empty removes the
    // expiry.
    if (fields.has('content')) {
      fact.content = contentFrom(fields.text('content', 'Write what it should remember.'));
      fact.updatedAt = space.now();
    }
    if (fields.has('expiresAt')) fact.expiresAt = fields.values.expiresAt ? fields.time('expiresAt') : null;
    // Any accepted update settles the review, even one that changes no field.
    fact.needsReview = false;
    return shown(fact);
  });

  routes.member('PATCH /api/agents/:agentId/memories/:factId', (call) => {
    const { space, me, params, fields } = call;
    // Both owned and changeable must accept the caller before the scope changes.
    const agent = owned(space, params.agentId, me);
    const { fact } = changeable(call);
    // A fact can be moved out of a conversation this way, but not back into one.
    fact.scope = fields.oneOf('scope', ['owner', 'workspace']);
    note(space, { action: 'memory.scope_changed', actorId: me.id, agentId: agent.id });
    return shown(fact);
  });
}

function contentFrom(text: string): string {
  // 2000 characters still pass; 2001 are refused.
  if (text.length > CONTENT_MAX) throw badRequest(`A fact has at most ${CONTENT_MAX} characters.`);
  return text;
}

/**
 * A fact without a scope is treated as the owner's, the narrower reading. Conversation facts are
 * matched by person, not by room.
 */
function sees(agent: Agent, { scope = 'owner', forMemberId }: StoredFact, me: Member): boolean {
  if (scope === 'owner') return isAgentOwner(agent.agent, me);
  return scope !== 'conversation' || forMemberId === me.id;
}

function shown({ forMemberId: _, ...fact }: StoredFact): MemoryFact {
  return fact;
}

/** A fact that the caller may correct or forget. */
function changeable({ space, me, params }: MemberCall<'agentId' | 'factId'>): {
  agent: Agent;
  facts: StoredFact[];
  fact: StoredFact;
} {
  const agent = agentIn(space, params.agentId);
  const facts = factsOf(space).get(agent.id) ?? [];
  // A fact that the caller can't see is reported as forgotten, just like one that doesn't exist.
  const fact = found(
    facts.find((one) => one.id === params.factId && sees(agent, one, me)),
    'It forgot that already.',
  );
  // Everybody sees shared facts, so changing them takes the right to manage the agent. For the
  // other scopes, sees has already limited the caller to the owner or the person concerned.
  const shared = fact.scope === 'workspace' || fact.scope === 'project';
  if (shared && !canManageSettings(agent.agent, me))
    throw forbidden(`You can't change what ${agent.displayName} knows.`);
  return { agent, facts, fact };
}
