import type { Run } from '#/core/records/runs';
import type { TaskAttempt, TodoAgent } from '#/core/records/work';
import type { Member } from '#/core/records/workspace';
import { coursesOf, finish, onRunChanged, queueRun, workOf } from '../agents/runs';
import { newChatWith } from '../conversations/agentChats';
import { GONE, isIn } from '../conversations/conversations';
import { conflict, found } from '../http/refusal';
import { post } from '../messages/posting';
import { type Conversation, perSpace, type Space } from '../state/space';
import { setDone } from './changes';
import { branchOf, recordWork } from './codeWork';
import { errandFor, type Outcome, toldAs } from './outcomes';
import { changing, note, onTaskChanged, partsOf, type Task, tasksIn } from './tasks';

interface Job {
  taskId: string;
  outcome: Outcome;
  /** How far its run had come when people were last told. */
  told: string;
}

/** What agents were asked to do for tasks, by the message that asked. */
const jobsOf = perSpace((space) => {
  space.world.regularly(() => {
    for (const task of tasksIn(space).values()) startIfDue(space, task);
  });
  return new Map<string, Job>();
});

/** What begins once the agent's work on a task is no longer paused. */
const waitingFor = perSpace(() => new Map<string, () => void>());

export interface Wish extends Pick<TodoAgent, 'report' | 'finish'> {
  agent: Member;
  by: Member;
  instructions: string;
}

/** Gives a task to an agent. It is for the caller to have checked that the agent may be used. */
export function handOver(space: Space, task: Task, { agent, by, instructions, report, finish }: Wish): void {
  const place =
    report === 'thread'
      ? threadOf(space, task, agent, by)
      : { conversation: newChatWith(space, by, agent), rootId: null };
  stopWork(space, task);
  changing(space, task, () => {
    task.record.agent = {
      memberId: agent.id,
      state: 'none',
      handedBy: by.id,
      report,
      finish,
      reportRoomId: place.conversation.record.id,
      reportThreadId: place.rootId,
    };
    const told = instructions === task.record.title ? '' : instructions;
    note(space, task, by.id, 'handoff', [agent.displayName, told].filter(Boolean).join('\n'));
  });
}

/** Sets the task's agent to work, or lets it wait while the task is paused. */
export function startWork(
  space: Space,
  task: Task,
  by: Member,
  kind: TaskAttempt['kind'],
  instructions = '',
): void {
  const begin = () => ask(space, task, { by, kind, instructions });
  if (!task.record.agentPausedAt) {
    begin();
    return;
  }
  waitingFor(space).set(task.record.id, begin);
  changing(space, task, () => Object.assign(task.record.agent ?? {}, { state: 'working', run: null }));
}

export function pause(space: Space, task: Task, paused: boolean): void {
  changing(space, task, () => {
    task.record.agentPausedAt = paused ? space.now() : null;
  });
  const begin = waitingFor(space).get(task.record.id);
  if (paused || !begin) return;
  waitingFor(space).delete(task.record.id);
  begin();
}

interface Request {
  by: Member;
  kind: TaskAttempt['kind'];
  instructions: string;
}

function ask(space: Space, task: Task, { by, kind, instructions }: Request): void {
  const { record } = task;
  const agent = space.members.get(record.agent?.memberId ?? '');
  if (!agent || !record.agent) return;
  const conversation =
    space.conversations.get(record.agent.reportRoomId ?? '') ?? newChatWith(space, by, agent);
  record.agent.reportRoomId = conversation.record.id;
  const errand = errandFor(space, task, { agent, instructions, isAgain: kind === 'send_back' });
  const inThread = conversation.record.kind !== 'agent';
  // Its report may go to a private chat, where only whoever gave it the task can write.
  const isThere = isIn(conversation, by.id);
  const asker = isThere ? by : (space.members.get(record.agent.handedBy) ?? by);
  const wish = isThere ? instructions : `${by.displayName} writes: ${instructions}`;
  // Whoever hands over a task while making it may have named it by the beginning of what they wrote.
  const heading = instructions.startsWith(record.title) ? '' : `**${record.title}**`;
  const text = kind === 'send_back' ? [wish] : [heading, instructions || record.notes];
  const body = [...(inThread ? [`@${agent.handle}`] : []), ...text].filter(Boolean).join('\n\n');
  const message = post(space, conversation, {
    body,
    authorMemberId: asker.id,
    parentId: inThread ? record.agent.reportThreadId : null,
  });
  coursesOf(space).set(message.id, { steps: errand.steps, answer: toldAs(errand.outcome) });
  noteAttempt(
    space,
    task,
    { messageId: message.id, agentId: agent.id, kind, requestedBy: by.id },
    errand.outcome,
  );
  if (errand.outcome.kind === 'result' && errand.outcome.changedFiles) branchOf(space, task, agent);
  // Whoever is called in a conversation has a run by now.
  const run =
    [...workOf(space).runs.values()].find(({ triggerMessageId }) => triggerMessageId === message.id) ??
    queueRun(space, {
      agent,
      requestedBy: asker.id,
      roomId: conversation.record.id,
      triggerMessageId: message.id,
      threadRootId: message.parentId ?? message.id,
    });
  follow(space, run);
}

type Attempt = Pick<TaskAttempt, 'messageId' | 'agentId' | 'kind' | 'requestedBy'>;

function noteAttempt(
  space: Space,
  { record, papers }: Task,
  attempt: Attempt,
  outcome: Outcome,
  createdAt = space.now(),
): void {
  jobsOf(space).set(attempt.messageId, { taskId: record.id, outcome, told: '' });
  const number = papers.attempts.length + 1;
  papers.attempts.push({ ...attempt, number, delegated: 0, createdAt });
}

/** Lets a task wait for a run that was asked for in a conversation: its answer is the result. */
export function followAnswer(space: Space, task: Task, run: Run, summary: string): void {
  const { agent } = task.record;
  const { triggerMessageId: messageId, agentMemberId: agentId, roomId, threadRootId } = run;
  if (!agent || !messageId) return;
  Object.assign(agent, { report: 'thread', reportRoomId: roomId, reportThreadId: threadRootId, run });
  const attempt = { messageId, agentId, kind: 'handoff', requestedBy: agent.handedBy } as const;
  noteAttempt(space, task, attempt, { kind: 'result', summary }, run.createdAt);
}

/** Keeps a task as far as its agent's run is. */
function follow(space: Space, run: Run): void {
  const job = jobsOf(space).get(run.triggerMessageId ?? '');
  const task = tasksIn(space).get(job?.taskId ?? '');
  const agent = task?.record.agent;
  if (!job || !task || !agent || task.papers.attempts.at(-1)?.messageId !== run.triggerMessageId) return;
  const isOpen = ['approval', 'queued', 'running'].includes(run.status);
  // An agent from whom the task was taken has nothing more to say about it.
  if (!isOpen && agent.state !== 'working') return;
  const outcome = outcomeOf(space, run, job);
  const steps = plannedSteps(task, run, outcome);
  const told = `${run.id} ${run.status} ${steps}`;
  if (job.told === told) return;
  job.told = told;
  changing(space, task, () => {
    agent.run = run;
    for (const [i, step] of (task.record.planning?.steps ?? []).entries()) step.done ||= i < steps;
    if (isOpen) Object.assign(agent, { state: 'working', blocker: null, needs: null });
    else if (run.status === 'succeeded') bringBack(space, task, agent, outcome);
    else if (run.status === 'cancelled') agent.state = 'none';
    else {
      Object.assign(agent, { state: 'failed', blocker: run.error ?? 'It was cut short.' });
      note(space, task, agent.memberId, 'failed', agent.blocker ?? '');
    }
    if (isOpen && task.record.status === 'open') task.record.stage = 'doing';
  });
}

/** What the agent said in the end. That isn't always what it set out for: somebody may have denied it a step. */
function outcomeOf(space: Space, run: Run, { outcome }: Job): Outcome {
  const said = space.messages.get(run.replyMessageId ?? '')?.body ?? toldAs(outcome);
  return said === toldAs(outcome) ? outcome : { kind: 'result', summary: said, isOther: true };
}

/** How many steps of an approved plan its agent has behind it. */
function plannedSteps({ record }: Task, { status, activity }: Run, outcome: Outcome): number {
  const { state, steps = [] } = record.planning ?? {};
  if (state !== 'approved') return 0;
  const isDone = status === 'succeeded' && outcome.kind === 'result' && !outcome.isOther;
  return isDone ? steps.length : Math.min(activity.length, steps.length - 1);
}

function bringBack(space: Space, task: Task, agent: TodoAgent, outcome: Outcome): void {
  const { record } = task;
  if (outcome.kind === 'plan') {
    agent.state = 'plan';
    record.plan = { note: outcome.note, items: outcome.items };
    note(space, task, agent.memberId, 'plan', outcome.note);
    return;
  }
  if (outcome.kind === 'question') {
    const { blocker, needs } = outcome;
    Object.assign(agent, { state: 'blocked', blocker, needs });
    task.stageBefore = 'doing';
    Object.assign(record, {
      stage: 'blocked',
      blocked: { needs, byMemberId: agent.memberId, onMemberId: agent.handedBy, at: space.now() },
    });
    note(space, task, agent.memberId, 'blocked', needs);
    return;
  }
  recordWork(space, task, agent.memberId, outcome);
  complete(space, task, agent, outcome.summary, outcome.isOther ? 'review' : agent.finish);
}

function complete(space: Space, task: Task, agent: TodoAgent, summary: string, finish = agent.finish): void {
  agent.summary = summary;
  note(space, task, agent.memberId, 'completed', summary);
  if (finish === 'close') {
    agent.state = 'none';
    setDone(space, task, agent.memberId, true);
  } else {
    agent.state = 'review';
    task.record.stage = 'review';
  }
}

/** Ends what agents still do for a task and its parts. */
export function stopWork(space: Space, task: Task): void {
  for (const one of [task, ...partsOf(space, task.record.id)]) {
    const { agent, id } = one.record;
    waitingFor(space).delete(id);
    if (!agent) continue;
    const run = workOf(space).runs.get(agent.run?.id ?? '');
    if (agent.state !== 'none') {
      changing(space, one, () => {
        Object.assign(agent, { state: 'none', blocker: null, needs: null });
        if (one.record.blocked?.byMemberId === agent.memberId) one.record.blocked = null;
        Object.assign(one.record, { plan: null, agentPausedAt: null });
        if (one.record.status === 'open') one.record.stage = 'todo';
      });
    }
    if (run && ['approval', 'queued', 'running'].includes(run.status)) {
      const waited = run.status === 'approval';
      finish(space, run, 'cancelled');
      if (waited) space.push({ type: 'approvals.changed' });
    }
  }
}

/** The thread of the message that the task was made from. */
function threadOf(
  space: Space,
  { record }: Task,
  agent: Member,
  by: Member,
): { conversation: Conversation; rootId: string | null } {
  const { source } = record;
  if (!source) throw conflict("It didn't come from a message.");
  const conversation = found(space.conversations.get(source.roomId), GONE);
  if (!isIn(conversation, by.id)) throw conflict("You're not in the conversation it came from.");
  const { kind, agents, archivedAt } = conversation.record;
  if (archivedAt) throw conflict('The conversation it came from is archived.');
  if (kind === 'agent') throw conflict('It came from a private chat.');
  if (kind === 'dm' && !agents.some(({ memberId }) => memberId === agent.id)) {
    throw conflict(`${agent.displayName} isn't in that direct message.`);
  }
  const rootId = source.parentId ?? source.messageId;
  return { conversation, rootId: space.messages.has(rootId) ? rootId : null };
}

/** Recurring work begins by itself whenever it falls due. */
function startIfDue(space: Space, task: Task): void {
  const { autoStart, status, dueAt, agent, agentPausedAt } = task.record;
  if (!autoStart || status !== 'open' || !dueAt || agent?.state !== 'none' || agentPausedAt) return;
  const last = task.papers.attempts.at(-1)?.createdAt ?? '';
  const by = space.members.get(agent.handedBy);
  if (by && dueAt <= space.now() && last < dueAt) startWork(space, task, by, 'recurring');
}

/** Keeps agents to what people do with their tasks. */
export function agentWork(): void {
  onRunChanged(follow);
  onTaskChanged((space, task) => {
    const { status, agent, parentId } = task.record;
    if (status === 'done' && agent && agent.state !== 'none') stopWork(space, task);
    const whole = tasksIn(space).get(parentId ?? '');
    if (whole?.record.agent?.state !== 'subtasks') return;
    const parts = partsOf(space, whole.record.id).map(({ record }) => record);
    if (parts.some((part) => part.status === 'open')) return;
    const { agent: lead } = whole.record;
    const summary = ['All parts are done:', '', ...parts.map(({ title }) => `- ${title}`)].join('\n');
    changing(space, whole, () => complete(space, whole, lead, summary));
  });
}
