import type { PermissionRequest, Run } from '#/core/records/runs';
import type { Member } from '#/core/records/workspace';
import { canManageSettings } from '#/core/workspace/rules';
import { isAt } from '../conversations/conversations';
import { post } from '../messages/posting';
import { newId } from '../state/ids';
import { type Conversation, perSpace, type Space } from '../state/space';
import { spentBy } from '../usage/spent';
import { answerTo, needsPermission, stepsFor } from './answers';
import { forgetRests, goOn, rest, workedMs } from './rests';

/** How long a step of an agent's work takes. */
const STEP_MS = 1400;

interface Work {
  runs: Map<string, Run>;
  permissions: Map<string, PermissionRequest>;
  workspacePausedAt: string | null;
}

export const workOf = perSpace(
  (): Work => ({ runs: new Map(), permissions: new Map(), workspacePausedAt: null }),
);

interface NewRun {
  agent: Member;
  requestedBy: string;
  roomId: string;
  /** Null for a private answer, which no message asks for. */
  triggerMessageId: string | null;
  threadRootId: string;
  ephemeral?: Run['ephemeral'];
}

export function queueRun(space: Space, { agent, ...fields }: NewRun): Run {
  const run: Run = {
    id: newId('run'),
    ...fields,
    agentMemberId: agent.id,
    status: 'queued',
    createdAt: space.stamp(),
    activity: [],
    permissions: [],
  };
  workOf(space).runs.set(run.id, run);
  handTo(space, agent, run);
  return run;
}

/** Puts a run into an agent's queue. Somebody else's request may have to wait for the owner's OK first. */
export function handTo(space: Space, agent: Member, run: Run): void {
  const { ownerMemberId, requireApproval, gatewayId } = agent.agent ?? {};
  const status = requireApproval && ownerMemberId !== run.requestedBy ? 'approval' : 'queued';
  Object.assign(run, { agentMemberId: agent.id, gatewayId, status, waitReason: null, position: null });
  if (status === 'approval') {
    tell(space, run);
    space.push({ type: 'approvals.changed' });
  } else {
    startNext(space, agent.id);
  }
}

/** Starts the next run of an agent that is free, and tells the others where they stand. */
export function startNext(space: Space, agentId: string): void {
  const agent = space.members.get(agentId);
  const mine = [...workOf(space).runs.values()].filter((run) => run.agentMemberId === agentId);
  const waiting = mine.filter(({ status }) => status === 'queued');
  const busy = isBusy(space, agentId);
  for (const [place, run] of waiting.entries()) {
    run.waitReason = agent ? waitReason(space, agent, run) : null;
    run.position = place + (busy ? 1 : 0);
    tell(space, run);
  }
  const next = waiting.find((run) => !run.waitReason);
  if (!agent || !next || busy) return;
  space.world.later(STEP_MS / 2, () => {
    const isNext = next.status === 'queued' && next.agentMemberId === agentId;
    if (isNext && !waitReason(space, agent, next) && !isBusy(space, agentId)) begin(space, agent, next);
  });
}

/** While a run waits for somebody, its agent takes the next one. */
function isBusy(space: Space, agentId: string): boolean {
  return [...workOf(space).runs.values()].some(
    (run) =>
      run.agentMemberId === agentId &&
      run.status === 'running' &&
      !run.permissions?.length &&
      !heldIn(space).has(run.id),
  );
}

function waitReason(space: Space, { agent }: Member, run: Run): string | null {
  if (workOf(space).workspacePausedAt || agent?.pausedAt) return 'paused';
  if (!space.gateways.get(agent?.gatewayId ?? '')?.online) return 'computer_offline';
  for (const reasonFor of holders) {
    const reason = reasonFor(space, run);
    if (reason) return reason;
  }
  return null;
}

const holders = new Set<(space: Space, run: Run) => string | null>();

/** Lets a subsystem keep requests waiting, as budgets do. It answers why, or null. */
export function holdBack(reasonFor: (space: Space, run: Run) => string | null): void {
  holders.add(reasonFor);
}

function begin(space: Space, agent: Member, run: Run): void {
  forgetRests(space, run);
  Object.assign(run, { status: 'running', startedAt: space.now(), waitReason: null, position: null });
  tell(space, run);
  const isHeld = [...detours].some((detour) => detour(space, agent, run));
  startNext(space, agent.id);
  const steps = courseOf(space, run)?.steps ?? stepsFor(space, agent, questionOf(space, run));
  if (!isHeld) work(space, agent, run, steps);
}

interface Course {
  steps: string[];
  answer: string;
  /** Why there is no answer after all. */
  error?: string;
}

/** What an agent does where that is settled beforehand, by the id of the message, or of a private answer's run. */
export const coursesOf = perSpace(() => new Map<string, Course>());

const courseOf = (space: Space, run: Run) => coursesOf(space).get(run.triggerMessageId ?? run.id);

const detours = new Set<(space: Space, agent: Member, run: Run) => boolean>();

/** Lets a subsystem look at runs that begin. It answers whether it has held the run. */
export function onBegin(detour: (space: Space, agent: Member, run: Run) => boolean): void {
  detours.add(detour);
}

/** Runs that wait for a word from somebody before their work. */
const heldIn = perSpace(() => new Set<string>());

/** Holds a run, and returns what ends it with an answer. */
export function hold(space: Space, agent: Member, run: Run, reason: string): (body: string) => void {
  heldIn(space).add(run.id);
  addStep(space, run, 'tool', reason);
  rest(space, run);
  return (body) => {
    heldIn(space).delete(run.id);
    goOn(space, run);
    if (run.status === 'running') answer(space, agent, run, body);
  };
}

/** Takes the steps one by one, then answers. A run that was stopped meanwhile goes no further. */
function work(space: Space, agent: Member, run: Run, steps: string[]): void {
  const [step, ...left] = steps;
  space.world.later(STEP_MS, () => {
    if (run.status !== 'running') return;
    if (step === undefined) {
      addStep(space, run, 'text', 'Writing');
      space.world.later(STEP_MS, () => run.status === 'running' && answer(space, agent, run));
      return;
    }
    const command = needsPermission(agent, step);
    if (command) askPermission(space, agent, run, command, left);
    addStep(space, run, step.startsWith('Thinking') ? 'status' : 'tool', step);
    if (command) startNext(space, agent.id);
    else work(space, agent, run, left);
  });
}

function addStep(space: Space, run: Run, kind: string, text: string): void {
  run.activity = [...(run.activity ?? []), { kind, text, at: space.now() }];
  tell(space, run);
}

/** How long a run that was under way before anybody came goes on once they are there. */
const SEEN_MS = 60_000;

/** Ends a run that the server started with, a while after somebody came who can see it. */
export function goOnOnceSeen(space: Space, agent: Member, run: Run, left: string[]): void {
  const { clock, sockets } = space.world;
  const since = clock.now();
  let due: number | null = null;
  space.world.regularly(() => {
    const people = space.conversations.get(run.roomId)?.record.memberIds ?? [];
    if (due === null && sockets.reaches(space.id, people)) {
      due = clock.now() + SEEN_MS;
      // The server may have been on for days by then, and nobody works on one thing for that long.
      moveBy(clock.now() - since, run);
      tell(space, run);
    }
    if (due === null || clock.now() < due) return;
    due = Number.POSITIVE_INFINITY;
    work(space, agent, run, left);
  });
}

function moveBy(ms: number, run: Run): void {
  const later = (time: string) => new Date(Date.parse(time) + ms).toISOString();
  run.startedAt = run.startedAt && later(run.startedAt);
  run.activity = run.activity?.map((step) => ({ ...step, at: later(step.at) }));
}

/** What a run does once its permission request is decided. */
const afterPermission = perSpace(() => new Map<string, (allowed: boolean) => void>());

export function askPermission(space: Space, agent: Member, run: Run, command: string, left: string[]): void {
  const { ownerMemberId, maintainers = [] } = agent.agent ?? {};
  const deciderIds = [...new Set([ownerMemberId ?? '', ...maintainers])].filter(Boolean);
  const request: PermissionRequest = {
    id: newId('permission'),
    runId: run.id,
    agentMemberId: agent.id,
    roomId: run.roomId,
    status: 'pending',
    where: placeLabel(space, space.conversations.get(run.roomId)),
    summary: `Run ${command}`,
    input: JSON.stringify({ command }),
    suggestedRule: `Bash(${command.split(' ').slice(0, 2).join(' ')}:*)`,
  };
  workOf(space).permissions.set(request.id, request);
  run.permissions = [{ id: request.id, summary: request.summary, deciderIds }];
  rest(space, run);
  afterPermission(space).set(request.id, (allowed) => {
    run.permissions = [];
    goOn(space, run);
    tell(space, run);
    if (allowed) work(space, agent, run, left);
    else
      answer(
        space,
        agent,
        run,
        `I didn't run \`${command}\`: that was denied. Everything is as it was before.`,
      );
  });
  space.push({ type: 'permissions.changed' }, deciderIds);
}

export function decide(space: Space, request: PermissionRequest, allowed: boolean): void {
  request.status = allowed ? 'allowed' : 'denied';
  space.push({ type: 'permissions.changed' });
  const run = workOf(space).runs.get(request.runId);
  if (run?.status === 'running') afterPermission(space).get(request.id)?.(allowed);
  afterPermission(space).delete(request.id);
}

function answer(space: Space, agent: Member, run: Run, body?: string): void {
  const conversation = space.conversations.get(run.roomId);
  if (!conversation || conversation.record.archivedAt) {
    finish(space, run, 'failed', 'the conversation was closed.');
    return;
  }
  const course = courseOf(space, run);
  if (course?.error) {
    finish(space, run, 'failed', course.error);
    return;
  }
  const settled = body ?? course?.answer;
  if (run.ephemeral) {
    run.ephemeral = { result: settled };
    finish(space, run, 'succeeded');
    return;
  }
  const root = space.messages.has(run.threadRootId ?? '') ? run.threadRootId : null;
  const message = post(space, conversation, {
    body: settled ?? answerTo(space, agent, questionOf(space, run), conversation),
    authorMemberId: agent.id,
    // A private chat is one conversation, not threads.
    parentId: conversation.record.kind === 'agent' ? null : (root ?? null),
  });
  run.replyMessageId = message.id;
  finish(space, run, 'succeeded');
}

export function finish(space: Space, run: Run, status: Run['status'], error: string | null = null): void {
  for (const { id } of run.permissions ?? []) {
    const request = workOf(space).permissions.get(id);
    if (request) request.status = 'expired';
  }
  if (run.permissions?.length) space.push({ type: 'permissions.changed' });
  Object.assign(run, {
    status,
    error,
    finishedAt: space.now(),
    permissions: [],
    position: null,
    waitReason: null,
  });
  run.durationMs = workedMs(space, run);
  run.costUsd = spentBy(space, run)?.costUsd ?? null;
  tell(space, run);
  startNext(space, run.agentMemberId);
}

const OPEN: Run['status'][] = ['approval', 'queued', 'running'];

/** Ends the open runs that a change leaves without their agent or their place, and tells which those were. */
export function stopRuns(space: Space, which: (run: Run) => boolean): Run[] {
  const stopped = [...workOf(space).runs.values()].filter((run) => OPEN.includes(run.status) && which(run));
  for (const run of stopped) finish(space, run, 'cancelled');
  if (stopped.length > 0) space.push({ type: 'approvals.changed' });
  return stopped;
}

const listeners = new Set<(space: Space, run: Run) => void>();

/** Lets a subsystem act on changed runs, as tasks do that an agent works on. */
export function onRunChanged(listener: (space: Space, run: Run) => void): void {
  listeners.add(listener);
}

/** Runs are seen by the people of their conversation, private answers only by whoever asked. */
export function tell(space: Space, run: Run): void {
  const people = space.conversations.get(run.roomId)?.record.memberIds ?? [];
  space.push({ type: 'run.updated', run }, run.ephemeral ? [run.requestedBy ?? ''] : people);
  for (const listener of listeners) listener(space, run);
}

export function manages(space: Space, agentId: string, me: Member): boolean {
  const info = space.members.get(agentId)?.agent;
  return info !== undefined && canManageSettings(info, me);
}

/**
 * Whoever manages an agent sees its runs everywhere, everybody else those of their conversations. A private
 * answer is nobody's but the asker's.
 */
export function seesRun(space: Space, run: Run, me: Member): boolean {
  if (run.ephemeral) return run.requestedBy === me.id;
  return isAt(space, run.roomId, me) || manages(space, run.agentMemberId, me);
}

export function questionOf(space: Space, run: Run): string {
  return space.messages.get(run.triggerMessageId ?? '')?.body ?? '';
}

/** A conversation in words that follow "in". */
export function placeLabel(space: Space, conversation: Conversation | undefined): string {
  if (!conversation) return 'a deleted conversation';
  const { kind, name, memberIds } = conversation.record;
  if (kind === 'room') return `#${name}`;
  if (kind === 'agent') return 'a private chat';
  const names = memberIds.map((id) => space.members.get(id)?.displayName.split(' ')[0] ?? 'someone');
  return `the conversation of ${names.join(', ')}`;
}
