/*
 * Keeps the requests that agents make for something they lacked, and lets the people who manage
 * them decide. Both routes load a request through stored, which checks that the caller may see it,
 * and answer through requestFor. A decision changes the stored request, possibly the agent's
 * permissions, then the message that shows the request; some actions also queue the interrupted
 * work again.
 */
import type { CapabilityRequest } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { isAt } from '../conversations/conversations';
import { conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { changed } from '../messages/posting';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { addedRules, agentIn } from './agentRoutes';
import { manages, queueRun, workOf } from './runs';

/**
 * Both ids are for the server's own use, and requestFor takes them out of every answer.
 */
interface StoredRequest extends CapabilityRequest {
  /** The run that went without what it lacked. */
  runId: string;
  /** The message that shows it. */
  messageId: string;
}

export const requestsIn = perSpace(() => new Map<string, StoredRequest>());

/** What each decision makes of a request, and its words. */
const DECISIONS = {
  installed: { status: 'granted', words: 'Installed' },
  allow: { status: 'allowed', words: 'Always allowed' },
  ask_mode: { status: 'allowed', words: 'It asks from now on' },
  dismiss: { status: 'dismissed', words: 'Dismissed' },
} as const;

export function capabilityRequestRoutes(routes: Router): void {
  routes.member('GET /api/capability-requests/:id', ({ space, me, params }) => {
    return requestFor(space, stored(space, params.id, me), me);
  });

  routes.member('POST /api/capability-requests/:id/decide', ({ space, me, params, fields }) => {
    const request = stored(space, params.id, me);
    const agent = agentIn(space, request.agentId);
    if (!manages(space, request.agentId, me)) throw forbidden("That isn't yours to decide.");
    const action = fields.oneOf('action', ['installed', 'retry', 'allow', 'ask_mode', 'dismiss']);
    // A retry has no entry in DECISIONS. It leaves status and permissions alone, so it also works
    // on a request that is decided already.
    if (action !== 'retry') {
      if (request.status !== 'open') throw conflict('Somebody decided that already.');
      const { status, words } = DECISIONS[action];
      Object.assign(request, { status, decision: words, decidedBy: me.id, decidedAt: space.now() });
      if (action === 'ask_mode') agent.agent.permissionMode = 'ask';
      if (action === 'allow') {
        // The request and each of its denials may lack a rule, and flatMap drops those. With no
        // rule on the request and two denials that carry one, two rules are added.
        const rules = [request.rule, ...(request.denials ?? []).map(({ rule }) => rule)].flatMap(
          (rule) => rule ?? [],
        );
        const added = rules.map((rule) => ({ id: newId('rule'), rule, source: 'approval' }));
        addedRules(space).set(agent.id, [...(addedRules(space).get(agent.id) ?? []), ...added]);
      }
      space.push({ type: 'member.updated', member: agent });
      showDecision(space, request);
    }
    // Installing closes the request and repeats the work in one step. Allowing or switching to ask
    // mode only changes the setup, and the work waits for a retry.
    if (action === 'retry' || action === 'installed') tryAgain(space, request, me);
    return requestFor(space, request, me);
  });
}

function stored(space: Space, id: string, me: Member): StoredRequest {
  const request = found(requestsIn(space).get(id), 'That request is gone.');
  // Seeing the message's room is enough to read a request, as is managing the agent. Anyone else
  // gets the same refusal as for an id that doesn't exist.
  const seen =
    isAt(space, space.messages.get(request.messageId)?.roomId, me) || manages(space, request.agentId, me);
  return found(seen ? request : null, 'That request is gone.');
}

function requestFor(
  space: Space,
  { runId: _, messageId: __, ...request }: StoredRequest,
  me: Member,
): CapabilityRequest {
  // canDecide depends on who asks, so it is worked out for each answer and not stored.
  return { ...request, canDecide: manages(space, request.agentId, me) };
}

function showDecision(space: Space, { id: requestId, messageId, status }: StoredRequest): void {
  const message = space.messages.get(messageId);
  if (message?.system?.event !== 'capability_request') return;
  message.system = { ...message.system, requestId, status };
  changed(space, message);
}

function tryAgain(space: Space, { runId, agentId }: StoredRequest, me: Member): void {
  const run = workOf(space).runs.get(runId);
  // Without its trigger message or thread there is nothing to repeat. No run is queued then, but a
  // decision made just before still stands.
  if (!run?.triggerMessageId || !run.threadRootId) return;
  const { roomId, triggerMessageId, threadRootId } = run;
  // The new run is requested by whoever decided, not by the person behind the first run, which
  // itself stays unchanged.
  queueRun(space, {
    agent: agentIn(space, agentId),
    requestedBy: me.id,
    roomId,
    triggerMessageId,
    threadRootId,
  });
}
