/*
 * Offers the routes for watching, stopping, approving, repeating, handing over and recovering
 * runs, and for deciding on permissions. Runs live in workOf, and those cut short also have an
 * entry in interruptedOf until somebody decides. Routes first find the run and check the caller
 * through helpers such as seenRun and waitingRun, then check its status, and only then change it,
 * mostly through the functions of the runs module.
 */
import type { Approval, InterruptedRun, Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { canUseAgent, isAgentOwner } from '#/core/workspace/rules';
import { note } from '../account/audit';
import { readable } from '../conversations/conversations';
import { usableAgent } from '../conversations/rooms';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { onPosted } from '../messages/posting';
import { perSpace, type Space } from '../state/space';
import { callAgents } from './calling';
import {
  decide,
  finish,
  handTo,
  manages,
  placeLabel,
  questionOf,
  queueRun,
  seesRun,
  startNext,
  tell,
  workOf,
} from './runs';

/** Runs that were cut short, until somebody decides about them. */
export const interruptedOf = perSpace(() => new Map<string, Omit<InterruptedRun, 'run'>>());

export function runRoutes(routes: Router): void {
  // This ties posting to runs: callAgents is handed over here as a listener for posted messages.
  // It happens on each call of runRoutes, so the routes should be set up once.
  onPosted(callAgents);
  const recovery = routes.needing('run-leases');

  routes.member('GET /api/rooms/:roomId/runs', ({ space, me, params }) => {
    const { id } = readable(space, params.roomId, me).record;
    // Access to the room isn't enough, as each run is also checked on its own.
    return runsIn(space).filter((run) => run.roomId === id && seesRun(space, run, me));
  });

  routes.member('GET /api/activity/runs', ({ space, me, query }) => {
    // Times are compared as text, so since has to be in the same ISO form as createdAt.
    const since = query.get('since') ?? '';
    return runsIn(space).filter((run) => run.createdAt >= since && seesRun(space, run, me));
  });

  routes.member('POST /api/runs/:runId/cancel', ({ space, me, params }) => {
    const run = seenRun(space, params.runId, me);
    const mayStop = run.requestedBy === me.id || manages(space, run.agentMemberId, me);
    if (!mayStop) throw forbidden("You can't stop that run.");
    if (!['approval', 'queued', 'running'].includes(run.status)) throw conflict('That run is over already.');
    // This has to be read before finish changes the status. Only a run that was waiting for
    // approval alters the list of approvals.
    const waited = run.status === 'approval';
    finish(space, run, 'cancelled');
    if (waited) space.push({ type: 'approvals.changed' });
    auditRun(space, 'run.cancelled', run, me);
  });

  routes.member('POST /api/runs/:runId/approve', ({ space, me, params }) => {
    const run = waitingRun(space, params.runId, me);
    // The run has to be queued before startNext looks for work. startNext gets the agent and not
    // the run, so it is the agent's queue that moves on.
    run.status = 'queued';
    tell(space, run);
    startNext(space, run.agentMemberId);
    space.push({ type: 'approvals.changed' });
    auditRun(space, 'run.approved', run, me);
  });

  routes.member('POST /api/runs/:runId/decline', ({ space, me, params }) => {
    const run = waitingRun(space, params.runId, me);
    // The reason uses only the part of the name before the first space.
    finish(space, run, 'declined', `${me.displayName.split(' ')[0]} declined.`);
    space.push({ type: 'approvals.changed' });
    auditRun(space, 'run.declined', run, me);
  });

  routes.member('POST /api/runs/:runId/retry', ({ space, me, params }) => {
    const run = seenRun(space, params.runId, me);
    // Only a run that ended without success can be repeated. It keeps its record, and again queues
    // a new one.
    if (!['failed', 'cancelled', 'declined'].includes(run.status))
      throw conflict("That run can't be tried again.");
    again(space, run, me);
  });

  routes.member('POST /api/runs/:runId/reassign', ({ space, me, params, fields }) => {
    const run = seenRun(space, params.runId, me);
    const agent = usableAgent(space, fields.text('agentId'), me);
    if (run.status !== 'queued') throw conflict('That run has started already.');
    // handTo gives the run to another agent, so the earlier one is noted first. It gets a
    // startNext of its own, since its queue has changed.
    const before = run.agentMemberId;
    handTo(space, agent, run);
    startNext(space, before);
  });

  recovery.member('GET /api/runs/interrupted', ({ space, me }): InterruptedRun[] =>
    [...interruptedOf(space)].flatMap(([runId, details]) => {
      const run = workOf(space).runs.get(runId);
      return run && decidesInterrupted(space, run, me) ? [{ run, ...details }] : [];
    }),
  );

  recovery.member('POST /api/runs/:runId/recover', ({ space, me, params, fields }) => {
    const run = seenRun(space, params.runId, me);
    const details = found(interruptedOf(space).get(run.id), 'Somebody decided about that run already.');
    if (!decidesInterrupted(space, run, me)) throw forbidden("That isn't yours to decide.");
    const action = fields.oneOf('action', ['resume', 'restart', 'leave']);
    // Leaving a run as it is passes all three checks. Uncertain actions block both resuming and
    // restarting, and acknowledging doesn't help; it only gets a restart past its warnings.
    if (action !== 'leave' && details.uncertainActions) throw conflict('Check first what it did elsewhere.');
    if (action === 'resume' && details.resumeBlockedBy) throw conflict(details.resumeBlockedBy);
    if (action === 'restart' && details.restartWarnings?.length && !fields.flag('acknowledge')) {
      throw conflict(details.restartWarnings.join(' '));
    }
    interruptedOf(space).delete(run.id);
    if (action === 'resume') {
      // Resuming puts the same run back in the queue under its id, cleared of its error and end.
      // Restarting queues a separate run through again.
      Object.assign(run, { status: 'queued', error: null, finishedAt: null });
      startNext(space, run.agentMemberId);
    }
    if (action === 'restart') again(space, run, me);
    space.push({ type: 'interrupted.changed' });
  });

  routes.member('GET /api/approvals', ({ space, me }) =>
    runsIn(space)
      .filter((run) => run.status === 'approval' && owns(space, run, me))
      .map((run): Approval => {
        const where = placeLabel(space, space.conversations.get(run.roomId));
        // Its owner decides whether the agent may answer. What is asked in private stays there.
        return { run, where, text: run.ephemeral ? 'A private answer' : questionOf(space, run) };
      }),
  );

  routes.member('GET /api/permissions', ({ space, me }) =>
    [...workOf(space).permissions.values()].filter(
      (request) => request.status === 'pending' && decidesFor(space, request.agentMemberId, me),
    ),
  );

  routes.member('POST /api/permissions/:permissionId/decide', ({ space, me, params, fields }) => {
    const request = found(workOf(space).permissions.get(params.permissionId), 'That request is gone.');
    if (!decidesFor(space, request.agentMemberId, me)) throw forbidden("That isn't yours to decide.");
    if (request.status !== 'pending') throw conflict('Somebody decided that already.');
    // Both ways of allowing reach decide as true, and only deny as false.
    decide(space, request, fields.oneOf('decision', ['allow', 'allow_run', 'deny']) !== 'deny');
  });
}

function runsIn(space: Space): Run[] {
  return [...workOf(space).runs.values()];
}

function seenRun(space: Space, id: string, me: Member): Run {
  const run = workOf(space).runs.get(id);
  // A run that the caller may not see gets the same refusal as one that doesn't exist.
  return found(run && seesRun(space, run, me) ? run : null, 'That run is gone.');
}

function waitingRun(space: Space, id: string, me: Member): Run {
  const run = found(workOf(space).runs.get(id), 'That run is gone.');
  if (!owns(space, run, me)) {
    // Called for its refusal only: whoever can't see the run hears that it is gone, and whoever
    // sees it without owning the agent gets the reason below.
    seenRun(space, id, me);
    throw forbidden("Only the agent's owner can decide that.");
  }
  if (run.status !== 'approval') throw conflict('Somebody decided that already.');
  return run;
}

function owns(space: Space, run: Run, me: Member): boolean {
  // If the agent is no longer a member, nobody owns its runs and the answer is false.
  const info = space.members.get(run.agentMemberId)?.agent;
  return info !== undefined && isAgentOwner(info, me);
}

function decidesFor(space: Space, agentId: string, me: Member): boolean {
  const info = space.members.get(agentId)?.agent;
  return info !== undefined && (isAgentOwner(info, me) || (info.maintainers ?? []).includes(me.id));
}

function decidesInterrupted(space: Space, run: Run, me: Member): boolean {
  // Whoever asked for the run may decide about it even without owning the agent.
  return run.requestedBy === me.id || owns(space, run, me);
}

/** Asks for the same thing once more. */
function again(space: Space, run: Run, me: Member): void {
  const agent = found(space.members.get(run.agentMemberId), 'That agent was deleted.');
  // Access is checked as it stands now and for the person repeating the run, who may not be the
  // one who first asked.
  if (!canUseAgent(agent, me)) throw forbidden(`${agent.displayName} isn't shared with you.`);
  const { roomId, triggerMessageId, threadRootId } = run;
  if (!triggerMessageId || !threadRootId) throw badRequest('The message that asked for it is gone.');
  queueRun(space, { agent, requestedBy: me.id, roomId, triggerMessageId, threadRootId });
}

function auditRun(space: Space, action: string, run: Run, me: Member): void {
  // actorId is whoever acted on the run and requesterId whoever asked for it; they can be the same
  // person.
  note(space, { action, actorId: me.id, agentId: run.agentMemberId, requesterId: run.requestedBy });
}
