import type { TaskNeed, Todo, WorkItem } from '#/core/records/work';

/** A to-do for tests: Ana's, open, and nothing else. */
export function todo(id: string, fields: Partial<Todo> = {}): Todo {
  // The spread stands last so that `fields` wins over the defaults, `id` and `title` included. It
  // is shallow: an array passed in replaces the default one whole.
  return {
    id,
    title: id,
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
    ownerId: 'ana',
    assigneeId: null,
    assigneeIds: [],
    suggestion: null,
    unread: false,
    position: null,
    createdAt: '2027-03-10T09:00:00.000Z',
    updatedAt: '2027-03-10T09:00:00.000Z',
    completedAt: null,
    projectId: null,
    parentId: null,
    source: null,
    agent: null,
    agentPausedAt: null,
    plan: null,
    blocked: null,
    ...fields,
  };
}

/** A row of a task list. */
export function row(id: string, fields: Partial<Todo> = {}, needsYou: TaskNeed | null = null): WorkItem {
  // Both names stay null here, even if `fields` sets a `statusId` or `projectId`.
  return { task: todo(id, fields), needsYou, statusName: null, projectName: null };
}
