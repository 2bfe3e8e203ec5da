import type { TaskEventKind } from '#/core/records/work';
import type { Space } from '../state/space';
import { sourceOf } from '../work/changes';
import { nextRef } from '../work/placing';
import { newTask, type Papers, type SharedTask, type Task, tasksIn } from '../work/tasks';
import { momentOf } from './talkScript';

export interface TaskSeed extends Partial<SharedTask> {
  id: string;
  title: string;
  /** The handles of its owner and of those who do it. */
  owner: string;
  doers?: string;
  /** When it was made, as in the scripts of the conversations. */
  made: [workdaysAgo: number, time: string];
  /** The message that it was made from. */
  message?: string;
  /** The project, whose members all see it unless it is private. */
  project?: string;
  /** Its parts, with an "x" before those that are done. */
  parts?: string[];
  /** The tasks named before it that it waits on, and those that it has to do with. */
  waitsOn?: string[];
  relatedTo?: string[];
  /** What happened since, as "ana comment The text". */
  since?: [workdaysAgo: number, time: string, what: string][];
  papers?: Partial<Papers>;
}

/**
 * A moment so many days from today; the end of the day without an hour. "-50m" counts back from the newest
 * message, as in the scripts of the conversations.
 */
export type Day = (days: number, time?: number | `-${string}`) => string;

export function dayFrom(now: number): Day {
  return (days, time) => {
    if (typeof time === 'string') return momentOf(now, -days, time);
    const date = new Date(now);
    date.setDate(date.getDate() + days);
    if (time === undefined) date.setHours(23, 59, 0, 0);
    else date.setHours(time, 0, 0, 0);
    return date.toISOString();
  };
}

export function addTask(space: Space, seed: TaskSeed): void {
  const {
    id,
    owner,
    doers = '',
    made,
    message,
    project,
    parts = [],
    waitsOn = [],
    relatedTo = [],
    since = [],
    papers,
    ...fields
  } = seed;
  const memberId = (handle: string) => space.byHandle(handle)?.id ?? '';
  const now = space.world.clock.now();
  const createdAt = momentOf(now, ...made);
  const source = space.messages.get(`msg_${message}`);
  const assigneeIds = doers.split(' ').filter(Boolean).map(memberId);
  const projectId = project ? `project_${project}` : null;
  const place = { projectId, visibility: projectId ? 'project' : 'private' } as const;
  const keep = (task: Task) => {
    const event = { id: `event_${task.record.id}`, authorId: task.record.ownerId, kind: 'created' } as const;
    task.events.push({ ...event, body: '', createdAt });
    task.record.ref = nextRef(space, projectId);
    tasksIn(space).set(task.record.id, task);
  };
  const whole = newTask(space, {
    ...place,
    ...fields,
    id: `task_${id}`,
    ownerId: memberId(owner),
    assigneeIds,
    assigneeId: assigneeIds[0] ?? null,
    createdAt,
    updatedAt: createdAt,
    source: source ? sourceOf(source) : null,
  });
  keep(whole);
  Object.assign(whole.papers, papers);
  for (const [index, [day, time, what]] of since.entries()) {
    const [, handle = '', kind = '', body = ''] = /^(\S+) (\S+) ?([\s\S]*)$/.exec(what) ?? [];
    const at = momentOf(now, day, time);
    const eventId = `event_${whole.record.id}-${index + 1}`;
    whole.events.push({
      id: eventId,
      authorId: memberId(handle) || null,
      kind: kind as TaskEventKind,
      body,
      createdAt: at,
    });
    whole.record.updatedAt = at;
  }
  for (const other of waitsOn) {
    whole.dependsOn.add(`task_${other}`);
    tasksIn(space).get(`task_${other}`)?.blocking.add(whole.record.id);
  }
  for (const other of relatedTo) {
    whole.related.add(`task_${other}`);
    tasksIn(space).get(`task_${other}`)?.related.add(whole.record.id);
  }
  for (const [index, part] of parts.entries()) {
    const done = part.startsWith('x ');
    keep(
      newTask(space, {
        ...place,
        id: `${whole.record.id}-${index + 1}`,
        title: part.replace(/^x /, ''),
        ownerId: whole.record.ownerId,
        parentId: whole.record.id,
        createdAt,
        updatedAt: createdAt,
        ...(done ? { status: 'done', stage: 'done', completedAt: createdAt } : {}),
      }),
    );
  }
}
