/*
 * Starts automations and records what becomes of each run. start queues a run with the agent and
 * logs it as pending; settle later finds that entry by its run id and fills in the outcome, and
 * count turns failures in a row into a pause. keepTime checks the clock for scheduled automations
 * and logs the times it had to skip. followRuns has to be called for outcomes to reach the log.
 */
import type { AutomationRun } from '#/core/records/integrations';
import type { Run } from '#/core/records/runs';
import { coursesOf, finish, onBegin, onRunChanged, queueRun, tell } from '../../agents/runs';
import { conflict, found } from '../../http/refusal';
import { postSystem } from '../../messages/posting';
import { newId } from '../../state/ids';
import type { Space } from '../../state/space';
import {
  automationsOf,
  nextRunOf,
  pauseOf,
  runsOf,
  type StoredAutomation,
  type StoredRun,
} from './automations';

const TRIAL_MS = 3000;
/** A scheduled run that is later than this has missed its time. */
const LATE_MS = 10 * 60_000;

type Start = Pick<AutomationRun, 'trigger' | 'triggeredBy' | 'payload'>;

/** Hands an automation's instructions to its agent. */
export function start(space: Space, automation: StoredAutomation, how: Start): StoredRun {
  const { agentId, steps, answer, trouble: error } = automation;
  const { name, roomId, createdBy, destination } = automation.record;
  const agent = space.members.get(agentId);
  const room = space.conversations.get(roomId);
  // Checked before anything is posted, so the room never reads that an automation ran when it had
  // no agent.
  if (!agent) throw conflict('Its agent was removed. Pick another one on the desktop.');
  const inThread = destination === 'thread' && how.trigger !== 'trial';
  const system = { event: 'automation_run', agentId } as const;
  // The message comes first because the run needs its id as the root of the thread. Trials post no
  // such message, whatever the destination.
  const head = inThread
    ? postSystem(space, found(room, 'Its room was deleted.'), system, `${name} ran`)
    : null;
  const run = queueRun(space, {
    agent,
    requestedBy: createdBy,
    roomId,
    triggerMessageId: null,
    threadRootId: head?.id ?? '',
  });
  // Filed under the run's id, so it can only happen once the run is queued.
  coursesOf(space).set(run.id, { steps, answer, error });
  // The order matters: note says 'skipped', and the fields after it turn the entry into a pending
  // one.
  const stored: StoredRun = {
    ...note(space, automation, how),
    status: 'pending',
    runId: run.id,
    runStatus: run.status === 'approval' ? 'approval' : 'queued',
  };
  // Appended at the end, which keeps the log oldest first.
  automationsOf(space).runs.push(stored);
  return stored;
}

/**
 * Makes an entry for a run that didn't happen. keepTime adds the reason and logs it so, while
 * start overwrites the status. Revision and room are those of this moment, so later changes to the
 * automation don't alter them.
 */
function note(space: Space, { record }: StoredAutomation, how: Start): StoredRun {
  const { id, roomId, revision } = record;
  return {
    id: newId('automation_run'),
    automationId: id,
    status: 'skipped',
    createdAt: space.stamp(),
    durationMs: null,
    costUsd: null,
    revision,
    roomId,
    ...how,
  };
}

/** Follows what agents make of the runs that automations started. */
export function followRuns(): void {
  onBegin((space, _, run) => {
    const mine = automationsOf(space).runs.find(({ runId }) => runId === run.id);
    const automation = automationsOf(space).automations.get(mine?.automationId ?? '');
    // Runs that no automation started, and those with another destination that aren't trials, are
    // left alone. If the automation was deleted meanwhile, only a trial goes on.
    if (!mine || (mine.trigger !== 'trial' && automation?.record.destination !== 'history')) return false;
    // Only the automation's history keeps what comes of it. So the run goes its course here, where nothing is posted.
    run.activity = (automation?.steps ?? []).map((text) => ({ kind: 'tool', text, at: space.now() }));
    tell(space, run);
    const trouble = automation?.trouble;
    space.world.later(TRIAL_MS, () => {
      // Within these 3 seconds the run may have ended another way, for example because somebody
      // stopped it; then its outcome stands.
      if (run.status === 'running') finish(space, run, trouble ? 'failed' : 'succeeded', trouble);
    });
    return true;
  });
  onRunChanged(settle);
}

/**
 * Looks only for a pending entry, so a run that has its outcome isn't settled, or counted as a
 * failure, a second time.
 */
function settle(space: Space, run: Run): void {
  const mine = automationsOf(space).runs.find(
    ({ runId, status }) => runId === run.id && status === 'pending',
  );
  if (!mine) return;
  // Not over yet: only the finer status moves, and the entry stays pending.
  if (run.status === 'approval' || run.status === 'queued' || run.status === 'running') {
    mine.runStatus = run.status;
    return;
  }
  const { automations } = automationsOf(space);
  const automation = automations.get(mine.automationId);
  const reply = space.messages.get(run.replyMessageId ?? '');
  Object.assign(mine, {
    durationMs: run.durationMs ?? null,
    costUsd: run.costUsd ?? null,
    runStatus: undefined,
  });
  if (run.status === 'succeeded') {
    // A run that posted no reply still gets the automation's own answer as its output.
    const output = reply?.body ?? automation?.answer;
    Object.assign(mine, {
      status: 'completed',
      output,
      replyMessageId: reply?.id,
      threadRootId: reply?.parentId,
    });
  } else if (run.status === 'cancelled' || run.status === 'declined') {
    const skipReason = run.status === 'declined' ? 'its request was declined.' : 'somebody stopped it.';
    Object.assign(mine, { status: 'skipped', skipReason });
  } else {
    Object.assign(mine, { status: 'failed', error: run.error ?? 'It was interrupted.' });
  }
  // Trials leave the count of failures as it is, in either direction.
  if (automation && mine.trigger !== 'trial') count(space, automation, mine);
}

function count(space: Space, automation: StoredAutomation, { status }: StoredRun): void {
  const { record } = automation;
  if (status === 'completed') record.consecutiveFailures = 0;
  // A skipped run neither adds to the count nor resets it.
  if (status !== 'failed') return;
  record.consecutiveFailures += 1;
  // With a limit of 3, the third failure in a row makes 3 < 3 false and pauses. A pause that is
  // already set keeps its reason.
  if (record.consecutiveFailures < record.failureLimit || automation.pause) return;
  automation.pause = { reason: 'failures', by: null, at: space.now() };
}

/** Starts automations when their time has come. */
export function keepTime(space: Space, automation: StoredAutomation): void {
  let due = nextRunOf(space, automation);
  space.world.regularly(() => {
    const now = space.world.clock.now();
    if (!due || Date.parse(due) > now) return;
    // A run due at 09:00 still starts at 09:05, but at 09:12 it is logged as skipped.
    const late = now - Date.parse(due) > LATE_MS;
    // Moved on before the checks below, so each due time is dealt with once. The next one is
    // reckoned from now, so several missed times leave one entry and not a pile.
    due = nextRunOf(space, automation);
    // Times that pass during a pause leave no entry and aren't made up for.
    if (!automationsOf(space).automations.has(automation.record.id) || pauseOf(space, automation)) return;
    const how = { trigger: 'schedule' } as const;
    const busy = runsOf(space, automation).at(-1)?.status === 'pending';
    if (!late && !busy) start(space, automation, how);
    else {
      const skipReason = late ? 'the server was off at that time.' : 'the run before it was still going.';
      automationsOf(space).runs.push({ ...note(space, automation, how), skipReason });
    }
  });
}
