import type { Recurrence, TodoPatch, TodoSource } from '#/core/records/work';
import { plainText } from '#/core/text/markdown';
import type { Fields } from '../http/fields';
import { badRequest, found } from '../http/refusal';
import type { MemberCall } from '../http/router';
import { readableMessage } from '../messages/routes';
import type { Space } from '../state/space';
import { note, type SharedTask, STAGE_NAMES, type Standing, type Task } from './tasks';

const TITLE_MAX = 500;

/** What changes more than the field itself. `doersIn` and the routes read these. */
type ReadElsewhere = 'assigneeId' | 'assigneeIds' | 'blocked' | 'projectId' | 'stage' | 'status' | 'statusId';

/** The fields of a task that a call sends, checked. Those that it doesn't send aren't there. */
export function fieldsIn(space: Space, fields: Fields): Partial<SharedTask> {
  const readers: { [Name in Exclude<keyof TodoPatch, ReadElsewhere>]: () => SharedTask[Name] } = {
    title: () => titleIn(fields),
    notes: () => fields.optionalText('notes') ?? '',
    acceptance: () => fields.optionalText('acceptance') || null,
    priority: () => fields.oneOf('priority', ['high', 'normal', 'low']),
    labels: () => fields.ids('labels'),
    dueAt: () => fields.time('dueAt'),
    allDay: () => fields.flag('allDay'),
    startAt: () => fields.time('startAt'),
    remindAt: () => fields.time('remindAt'),
    recurrence: () => recurrenceIn(fields),
    autoStart: () => fields.flag('autoStart'),
    visibility: () => fields.oneOf('visibility', ['private', 'project']),
  };
  const sent = Object.entries(readers).filter(([name]) => fields.has(name));
  return { ...Object.fromEntries(sent.map(([name, read]) => [name, read()])), ...doersIn(space, fields) };
}

function titleIn(fields: Fields): string {
  const title = fields.text('title', 'Give it a title.');
  if (title.length > TITLE_MAX) throw badRequest(`A title has at most ${TITLE_MAX} characters.`);
  return title;
}

function recurrenceIn(fields: Fields): Recurrence | null {
  const rule = fields.record('recurrence');
  if (!rule) return null;
  const freq = rule.oneOf('freq', ['daily', 'weekly', 'monthly']);
  const { weekdays = [] } = rule.values;
  const isDay = (day: unknown) => typeof day === 'number' && [0, 1, 2, 3, 4, 5, 6].includes(day);
  if (!Array.isArray(weekdays) || !weekdays.every(isDay)) throw badRequest('Weekdays go from 0 to 6.');
  return freq === 'weekly' ? { freq, weekdays } : { freq };
}

/** One person or several; the list counts when both are sent. */
function doersIn(space: Space, fields: Fields): Partial<SharedTask> {
  if (!fields.has('assigneeId') && !fields.has('assigneeIds')) return {};
  const one = fields.optionalText('assigneeId');
  const assigneeIds = fields.has('assigneeIds') ? fields.ids('assigneeIds') : one ? [one] : [];
  for (const id of assigneeIds) found(space.members.get(id), 'Whoever should do it has left the workspace.');
  return { assigneeIds, assigneeId: assigneeIds[0] ?? null };
}

/** The message that a new task is made from. */
export function sourceIn(call: Pick<MemberCall, 'space' | 'me' | 'fields'>): TodoSource | null {
  const messageId = call.fields.optionalText('sourceMessageId');
  return messageId ? sourceOf(readableMessage(call, messageId).message) : null;
}

export function sourceOf(message: ReturnType<typeof readableMessage>['message']): TodoSource {
  return {
    roomId: message.roomId,
    parentId: message.parentId ?? null,
    messageId: message.id,
    authorId: message.authorMemberId ?? '',
    excerpt: plainText(message.body).slice(0, 160),
    deleted: false,
  };
}

/** Ticks a task or opens it again. */
export function setDone(space: Space, task: Task, by: string, done: boolean): void {
  if ((task.record.status === 'done') === done) return;
  if (done) task.beforeDone = standingOf(task);
  Object.assign(task.record, {
    status: done ? 'done' : 'open',
    stage: done ? 'done' : 'todo',
    statusId: null,
    blocked: null,
    completedAt: done ? space.now() : null,
  });
  note(space, task, by, done ? 'done' : 'reopened', done ? '' : STAGE_NAMES.todo);
}

function standingOf({ record: { stage, blocked, plan, agent }, stageBefore }: Task): Standing {
  // Work that was cut short doesn't go on by itself, but what an agent waited for can be answered still.
  const waits = agent && ['review', 'blocked', 'plan', 'failed'].includes(agent.state);
  const agentFields = waits ? { state: agent.state, blocker: agent.blocker, needs: agent.needs } : null;
  return { stage, stageBefore, blocked, plan, agent: agent ?? null, agentFields };
}

/** Gives a task that is moved back to where it was ticked off what it had there. */
export function standAgain(task: Task): void {
  const { record, beforeDone } = task;
  if (beforeDone?.stage !== record.stage) return;
  const { stageBefore, blocked, plan, agent, agentFields } = beforeDone;
  task.stageBefore = stageBefore;
  record.blocked = blocked;
  if (!agentFields || record.agent !== agent || agent?.state !== 'none') return;
  Object.assign(agent, agentFields);
  record.plan = plan;
}

/** Writes down who does the task from now on, where that has changed. */
export function noteDoers(space: Space, task: Task, by: string, before: string[]): void {
  const names = (ids: string[]) => ids.map((id) => space.members.get(id)?.displayName ?? '').join(', ');
  const now = task.record.assigneeIds;
  const added = now.filter((id) => !before.includes(id));
  if (added.length > 0) note(space, task, by, 'assigned', names(added));
  else if (now.length < before.length) {
    note(space, task, by, 'unassigned', names(before.filter((id) => !now.includes(id))));
  }
}
