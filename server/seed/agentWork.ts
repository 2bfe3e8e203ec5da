/*
 * Puts agents in the middle of their work: runs that wait, run, failed or were cut off, and the
 * things that people still have to answer. Runs are built by runFor from messages that already
 * exist, so the conversations must be seeded before this. Where a record belongs to an event in a
 * room, the event is inserted first, because the record has to carry the id of its message.
 */
import type { Run } from '#/core/records/runs';
import { note } from '../account/audit';
import { lessonsOf } from '../agents/answers';
import { requestsIn } from '../agents/capabilityRequests';
import { followupsIn } from '../agents/followups';
import { heldIn } from '../agents/heldKnowledge';
import { interruptedOf } from '../agents/runRoutes';
import { askPermission, goOnOnceSeen, placeLabel, workOf } from '../agents/runs';
import type { Space } from '../state/space';
import { LESSONS } from './lessons';
import { insertEvent, momentOf } from './talkScript';

/** What agents are in the middle of, and what they wait for. */
export function seedAgentWork(space: Space): void {
  // Here the time comes first and the days second, the other way round from momentOf, since most
  // moments are of today and can leave the days out.
  const at = (time: string, workdaysAgo = 0) => momentOf(space.world.clock.now(), workdaysAgo, time);
  lessonsOf(space).push(...LESSONS);
  askedAndWaiting(space, at);
  underWay(space);
  leftOpen(space, at);
}

type At = (time: string, workdaysAgo?: number) => string;

function askedAndWaiting(space: Space, at: At): void {
  // Kept in a variable because the audit note at the end names this run's agent and the person who
  // asked.
  const owner = runFor(space, 'norvik-sales', 'ledger', { status: 'approval' });
  const asks = runFor(space, 'receipts-map', 'mason', {
    status: 'running',
    startedAt: at('-2h49'),
    activity: [
      { kind: 'status', text: 'Thinking: about where the receipts page gets its footer', at: at('-2h49') },
      { kind: 'tool', text: 'Searching code for "loadMap"', at: at('-2h48') },
      { kind: 'tool', text: 'Reading src/pages/receipts.tsx', at: at('-2h48') },
      { kind: 'tool', text: 'Editing src/parts/footer.tsx', at: at('-2h46') },
      { kind: 'tool', text: 'Running npm test', at: at('-2h45') },
    ],
  });
  // runFor above would already have thrown if mason were missing, so this check mainly satisfies
  // the type. The permission is asked on the very run object that was stored.
  const mason = space.byHandle('mason');
  if (mason) askPermission(space, mason, asks, 'git push origin receipts-without-map', []);
  runFor(space, 'other-lines', 'pilot', { status: 'queued', waitReason: 'computer_offline', position: 0 });
  note(space, {
    action: 'run.sent_back_for_approval',
    agentId: owner.agentMemberId,
    requesterId: owner.requestedBy,
  });
}

/** Proof is at it while people arrive, and gives its answer a little later. */
function underWay(space: Space): void {
  // Counts in seconds, because this run must look as if it had just begun: it started 50 seconds
  // ago and its latest step is 30 seconds old.
  const moment = (secondsAgo: number) => new Date(space.world.clock.now() - secondsAgo * 1000).toISOString();
  const run = runFor(space, 'review-again', 'proof', {
    status: 'running',
    startedAt: moment(50),
    activity: [
      { kind: 'status', text: 'Thinking: about what #431 changes', at: moment(45) },
      { kind: 'tool', text: 'Reading the changes of #431', at: moment(30) },
    ],
  });
  const proof = space.byHandle('proof');
  // The list holds the steps still to come. They are handed over here and not put into the
  // activity, which only tells what has already happened.
  if (proof) goOnOnceSeen(space, proof, run, ['Running npm test']);
}

function leftOpen(space: Space, at: At): void {
  // The duration is written by hand and has to fit the two times: 15:41 to 15:44 is three minutes,
  // or 180,000 milliseconds.
  runFor(space, 'review-431', 'proof', {
    status: 'failed',
    error: 'its computer ran out of disk space.',
    startedAt: at('15:41', 1),
    finishedAt: at('15:44', 1),
    durationMs: 180_000,
  });
  // This run is used twice more below: its interruption is stored under its id, and the request to
  // install a program names it as its origin.
  const cut = runFor(space, 'wrong-day-again', 'mason', {
    status: 'interrupted',
    error: 'Ben’s Mac Studio lost its connection for more than ten minutes.',
    startedAt: at('16:22', 1),
  });
  // The place and the text are looked up from the run's room and its triggering message, so they
  // follow the seeded conversation. Only the last activity, the worktree and the warnings are
  // written out here.
  interruptedOf(space).set(cut.id, {
    where: placeLabel(space, space.conversations.get(cut.roomId)),
    text: space.messages.get(cut.triggerMessageId ?? '')?.body ?? '',
    lastActivity: 'Running npm test',
    worktree: { branch: 'mason/evening-tomorrow', uncommitted: 3, computerName: 'Ben’s Mac Studio' },
    uncertainActions: 0,
    restartWarnings: ['Three changed files of the first attempt would be written again.'],
  });

  // These fields go both into the event in the room and into the stored record, so the two can't
  // drift apart.
  const held = {
    id: 'held_refunds',
    agentId: 'agent_scout',
    kind: 'note',
    title: 'Refunds',
    requesterId: 'member_ana',
  };
  // Inserted before the record, which needs the id of this message.
  const heldMessage = insertEvent(space, 'room_support', at('-2h30'), 'Scout wants to add to “Refunds”', {
    event: 'knowledge_held',
    held: { ...held, status: 'held' },
  });
  heldIn(space).set(held.id, {
    ...held,
    pageId: 'page_refunds',
    from: 'a private chat',
    audience: 'everyone in Harbor Studio',
    text: 'Most refunds are for the wrong day, since “Today” and “Tomorrow” look alike.',
    body: '+ 94 of last month’s 212 refunds were for the wrong day: “Today” and “Tomorrow” look alike.',
    messageId: heldMessage.id,
  });

  // The event and the record must agree on the id need_optipng and on the status. The record takes
  // its creation time from the event.
  const request = insertEvent(space, 'room_engineering', at('16:05', 1), 'Mason needs a program installed', {
    event: 'capability_request',
    requestId: 'need_optipng',
    status: 'open',
  });
  requestsIn(space).set('need_optipng', {
    id: 'need_optipng',
    agentId: 'agent_mason',
    kind: 'install',
    status: 'open',
    what: 'optipng, to make the new icons smaller',
    why: 'The build step for icons calls it, and it is missing on this computer.',
    installCommand: 'brew install optipng',
    createdAt: request.createdAt,
    runId: cut.id,
    messageId: request.id,
  });

  const tomorrow = new Date(space.world.clock.now());
  // Adds a calendar day and not 24 hours, so the hour set next holds even when the clocks change.
  // A month's end rolls over by itself: 31 January becomes 1 February.
  tomorrow.setDate(tomorrow.getDate() + 1);
  tomorrow.setHours(9, 30, 0, 0);
  const followup = {
    id: 'followup_norvik',
    agentId: 'agent_scout',
    status: 'pending',
    dueAt: tomorrow.toISOString(),
    note: 'Look at the letters from Norvik after the first day on 3.0.',
    askedBy: 'member_ana',
    where: '#release-3',
    roomId: 'room_release',
    threadRootId: null,
  } as const;
  const planned = insertEvent(space, 'room_release', at('-2h20'), 'Scout will check back', {
    event: 'followup',
    followup,
  });
  // The event holds the followup without a message id, since the message didn't exist yet; the
  // stored record adds it.
  followupsIn(space).set(followup.id, { ...followup, messageId: planned.id });
}

/** A run that a message of the seed asked for, with its parts that differ from a fresh one. */
function runFor(space: Space, messageName: string, agentHandle: string, fields: Partial<Run>): Run {
  const message = space.messages.get(`msg_${messageName}`);
  const agent = space.byHandle(agentHandle);
  // A misspelt name stops the seed at once, rather than leaving out a run that other records refer
  // to.
  if (!message || !agent) throw new Error(`The seed has no message ${messageName} for ${agentHandle}.`);
  // The run takes its id from the message name, so review-431 gives run_review-431, and a second
  // run for the same message would replace the first. A reply keeps the thread of its parent,
  // while a message without a parent starts its own. The given fields come last and win over the
  // defaults.
  const run: Run = {
    id: `run_${messageName}`,
    roomId: message.roomId,
    status: 'queued',
    agentMemberId: agent.id,
    requestedBy: message.authorMemberId,
    gatewayId: agent.agent?.gatewayId,
    threadRootId: message.parentId ?? message.id,
    triggerMessageId: message.id,
    createdAt: message.createdAt,
    activity: [],
    permissions: [],
    ...fields,
  };
  // The object that is stored is also the one returned, so callers that pass it on work with the
  // stored run.
  workOf(space).runs.set(run.id, run);
  return run;
}
