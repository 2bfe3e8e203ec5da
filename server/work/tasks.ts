import type {
  Stage,
  TaskDetail,
  TaskEvent,
  TaskEventKind,
  TaskRun,
  TaskState,
  Todo,
  TodoAgent,
  TodoLink,
} from '#/core/records/work';
import { forbidden, found } from '../http/refusal';
import { projectsIn, roleIn } from '../projects/projects';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { nextDue } from './recurrence';

/** What is worked out for whoever looks. */
type Seen = 'unread' | 'canEdit' | 'state' | 'subtasks' | 'dependsOn' | 'blocking' | 'related';

/** A task as it is to everybody. */
export type SharedTask = Omit<Todo, Seen | 'stage' | 'assigneeIds'> & { stage: Stage; assigneeIds: string[] };

export interface Task {
  record: SharedTask;
  /** Where a blocked task goes on. */
  stageBefore: Stage;
  /** How it stood when it was ticked off, until it is moved again. */
  beforeDone: Standing | null;
  dependsOn: Set<string>;
  /** The other side of "dependsOn": the tasks that wait on it. */
  blocking: Set<string>;
  /** Held by both of two related tasks. */
  related: Set<string>;
  /** Members who haven't looked since it last changed. */
  unseenBy: Set<string>;
  events: TaskEvent[];
  papers: Papers;
}

/** What ends when a task is done, and comes back when somebody takes that back. */
export interface Standing extends Pick<SharedTask, 'stage' | 'blocked' | 'plan'> {
  stageBefore: Stage;
  /** The agent's part, which is another one as soon as the task is handed over anew. */
  agent: TodoAgent | null;
  agentFields: Pick<TodoAgent, 'state' | 'blocker' | 'needs'> | null;
}

/** What agents and repositories left with a task. */
export type Papers = Required<
  Pick<TaskDetail, 'evidence' | 'worktrees' | 'attempts' | 'git' | 'planExchange'>
> &
  Pick<TaskDetail, 'github'>;

export const STAGE_NAMES: Record<Stage, string> = {
  todo: 'To do',
  doing: 'In progress',
  blocked: 'Blocked',
  review: 'In review',
  done: 'Done',
};

/** A workspace's tasks by their ids. It knows the parts of each, so that nobody searches thousands for them. */
class Tasks extends Map<string, Task> {
  private readonly parts = new Map<string, Set<Task>>();

  override set(id: string, task: Task): this {
    const { parentId } = task.record;
    if (parentId) this.parts.set(parentId, (this.parts.get(parentId) ?? new Set()).add(task));
    return super.set(id, task);
  }

  override delete(id: string): boolean {
    const task = this.get(id);
    if (task) this.parts.get(task.record.parentId ?? '')?.delete(task);
    return super.delete(id);
  }

  partsOf(id: string): Task[] {
    return [...(this.parts.get(id) ?? [])];
  }
}

export const tasksIn = perSpace((space) => {
  const tasks = new Tasks();
  space.world.regularly(() => {
    for (const task of tasks.values()) comeRound(space, task);
  });
  return tasks;
});

export function newTask(
  space: Space,
  fields: Partial<SharedTask> & Pick<SharedTask, 'title' | 'ownerId'>,
): Task {
  const now = space.now();
  return {
    record: {
      id: newId('task'),
      notes: '',
      acceptance: null,
      status: 'open',
      stage: 'todo',
      statusId: null,
      priority: 'normal',
      labels: [],
      dueAt: null,
      allDay: false,
      startAt: null,
      remindAt: null,
      recurrence: null,
      autoStart: false,
      assigneeId: null,
      assigneeIds: [],
      suggestion: null,
      position: null,
      createdAt: now,
      updatedAt: now,
      completedAt: null,
      projectId: null,
      visibility: 'private',
      parentId: null,
      source: null,
      agent: null,
      agentPausedAt: null,
      plan: null,
      blocked: null,
      planning: null,
      ...fields,
    },
    stageBefore: 'todo',
    beforeDone: null,
    dependsOn: new Set(),
    blocking: new Set(),
    related: new Set(),
    unseenBy: new Set(),
    events: [],
    papers: { evidence: [], worktrees: [], attempts: [], git: [], planExchange: [] },
  };
}

/** Its owner, those who do it and whoever gave it to an agent; for a sub-task also those of the whole. */
function peopleOf(space: Space, { record }: Task): Set<string> {
  const whole = tasksIn(space).get(record.parentId ?? '');
  const own = [record.ownerId, ...record.assigneeIds, record.agent?.handedBy ?? record.ownerId];
  return new Set([...own, ...(whole ? peopleOf(space, whole) : [])]);
}

/** Those on whose own lists it stands: its people, and whom it waits on for as long as it does. */
function concernedBy(space: Space, task: Task): Set<string> {
  const { stage, blocked } = task.record;
  const concerned = peopleOf(space, task);
  if (stage === 'blocked' && blocked?.onMemberId) concerned.add(blocked.onMemberId);
  return concerned;
}

const isOpenToProject = ({ record }: Task) => record.projectId !== null && record.visibility === 'project';

function mayEdit(space: Space, task: Task, memberId: string): boolean {
  const maintains = roleIn(space, task.record.projectId, memberId) === 'maintainer';
  return peopleOf(space, task).has(memberId) || (isOpenToProject(task) && maintains);
}

export function seersOf(space: Space, task: Task): Set<string> {
  const seers = concernedBy(space, task);
  const project = isOpenToProject(task) && projectsIn(space).get(task.record.projectId ?? '');
  for (const id of project ? project.roles.keys() : []) seers.add(id);
  return seers;
}

/** The task when the member may see it; a refusal otherwise, the same for "not there". */
export function visibleTask(space: Space, id: string, memberId: string): Task {
  const task = tasksIn(space).get(id);
  return found(
    task && seersOf(space, task).has(memberId) ? task : null,
    "That task doesn't exist, or you can't see it.",
  );
}

export function editableTask(space: Space, id: string, memberId: string): Task {
  const task = visibleTask(space, id, memberId);
  if (!mayEdit(space, task, memberId)) throw forbidden("You can read this task, but you can't change it.");
  return task;
}

/** The tasks of a member's own list. */
export function tasksOf(space: Space, memberId: string): Task[] {
  return [...tasksIn(space).values()].filter((task) => concernedBy(space, task).has(memberId));
}

/** Everything of a project that the member may see. */
export function tasksInProject(space: Space, projectId: string, memberId: string): Task[] {
  return [...tasksIn(space).values()].filter(
    (task) => task.record.projectId === projectId && seersOf(space, task).has(memberId),
  );
}

export function partsOf(space: Space, id: string): Task[] {
  return tasksIn(space).partsOf(id);
}

/** A task as one of its people sees it. */
export function viewOf(space: Space, task: Task, memberId: string): Todo {
  const { stage, ref, agent, ...record } = task.record;
  const parts = partsOf(space, record.id).map((part) => part.record);
  const links = (tasks: Task[]) => tasks.map((other) => linkTo(space, other, memberId));
  const named = (ids: Set<string>) => [...ids].flatMap((id) => tasksIn(space).get(id) ?? []);
  return {
    ...record,
    // Servers of before had no stages.
    ...(space.has('work-one') ? { stage } : {}),
    ...(ref && space.has('task-refs') ? { ref } : {}),
    agent: agent && { ...agent, run: agent.run && runIn(agent.run) },
    state: stateOf(task.record),
    canEdit: mayEdit(space, task, memberId),
    unread: task.unseenBy.has(memberId),
    dependsOn: links(named(task.dependsOn)),
    blocking: links(named(task.blocking)),
    related: links(named(task.related)),
    ...(parts.length > 0 && {
      subtasks: {
        done: parts.filter(({ status }) => status === 'done').length,
        total: parts.length,
        blocked: parts.filter((part) => part.stage === 'blocked').length,
      },
    }),
  };
}

/** A task tells of its agent's run only what its rows and its card say. */
function runIn({ id, status, waitReason, position, requestedBy, permissions }: TaskRun): TaskRun {
  return {
    id,
    status,
    waitReason,
    position,
    requestedBy,
    ...(status === 'running' && { permissions }),
  };
}

function linkTo(space: Space, task: Task, memberId: string): TodoLink {
  const { id, title, status, stage, assigneeId, ownerId, agent } = task.record;
  return {
    id,
    title,
    status,
    stage,
    visible: seersOf(space, task).has(memberId),
    doerId: assigneeId ?? ownerId,
    agentId: agent?.memberId ?? null,
    agentState: agent?.state ?? null,
  };
}

function stateOf({ status, stage, agent }: SharedTask): TaskState {
  if (status === 'done') return 'completed';
  if (agent?.state === 'working' && agent.run?.status === 'approval') return 'awaiting_approval';
  if (agent?.state === 'working' && agent.run?.status === 'queued') return 'queued';
  if (stage === 'blocked' || agent?.state === 'blocked') return 'blocked';
  if (agent?.state === 'working' || agent?.state === 'subtasks') return 'working';
  if (agent?.state === 'review') return 'ready_for_review';
  return agent?.state === 'failed' ? 'failed' : 'open';
}

const listeners = new Set<(space: Space, task: Task) => void>();

/** Lets a subsystem act on changed tasks, after everyone was told of them. */
export function onTaskChanged(listener: (space: Space, task: Task) => void): void {
  listeners.add(listener);
}

/**
 * Changes a task, adds it or takes it away. Afterwards everybody who sees it, or one that counts it or names
 * it, is told how that is now, and whoever no longer sees it that it is gone.
 */
export function changing(space: Space, task: Task, work: () => void): void {
  const before = new Map(circleOf(space, task).map((one) => [one, seersOf(space, one)]));
  work();
  for (const one of new Set([...before.keys(), ...circleOf(space, task)])) {
    const { id } = one.record;
    const seers = tasksIn(space).has(id) ? seersOf(space, one) : new Set<string>();
    for (const seer of seers) space.push({ type: 'todo.updated', todo: viewOf(space, one, seer) }, [seer]);
    const gone = [...(before.get(one) ?? [])].filter((seer) => !seers.has(seer));
    if (gone.length > 0) space.push({ type: 'todo.removed', todoId: id }, gone);
  }
  for (const listener of listeners) listener(space, task);
}

/** Lets somebody into a project or out of it, and tells them of the tasks that come and go with that. */
export function changingAccess(space: Space, projectId: string, memberId: string, work: () => void): void {
  const before = tasksInProject(space, projectId, memberId);
  work();
  const after = tasksInProject(space, projectId, memberId);
  for (const task of after)
    space.push({ type: 'todo.updated', todo: viewOf(space, task, memberId) }, [memberId]);
  for (const { record } of before.filter((task) => !after.includes(task))) {
    space.push({ type: 'todo.removed', todoId: record.id }, [memberId]);
  }
}

/** The task, and those that show something of it. */
function circleOf(space: Space, task: Task): Task[] {
  const { id, parentId } = task.record;
  const known = tasksIn(space);
  const named = [parentId ?? '', ...task.dependsOn, ...task.blocking, ...task.related].flatMap(
    (other) => known.get(other) ?? [],
  );
  return [...(known.has(id) ? [task] : []), ...named, ...allPartsOf(space, id)];
}

export function allPartsOf(space: Space, id: string): Task[] {
  return partsOf(space, id).flatMap((part) => [part, ...allPartsOf(space, part.record.id)]);
}

/**
 * Opens a repeating task again once the day has come on which it is due next. What an agent does by itself
 * is open at once, so that its people can always find it and stop it.
 */
function comeRound(space: Space, task: Task): void {
  const dueAt = nextDue(task.record);
  const isStanding = task.record.autoStart && task.record.agent;
  if (!dueAt || (!isStanding && new Date(dueAt).setHours(0, 0, 0, 0) > space.world.clock.now())) return;
  changing(space, task, () => {
    task.beforeDone = null;
    Object.assign(task.record, { status: 'open', stage: 'todo', completedAt: null, dueAt });
    note(space, task, null, 'recurred');
  });
}

/** Writes down who did what with a task, which is news to everybody else. Null is the server itself. */
export function note(
  space: Space,
  task: Task,
  authorId: string | null,
  kind: TaskEventKind,
  body = '',
): void {
  task.events.push({ id: newId('event'), authorId, kind, body, createdAt: space.now() });
  touch(space, task, authorId);
}

export function touch(space: Space, task: Task, by: string | null): void {
  task.record.updatedAt = space.now();
  task.unseenBy = concernedBy(space, task);
  if (by) task.unseenBy.delete(by);
}
