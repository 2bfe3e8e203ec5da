/*
 * Fills the task list that the scrolling measure moves through. Each field cycles through its
 * values at its own pace, so neighbouring rows differ while every run gets the same mix.
 */
import type { Priority, Stage } from '#/core/records/work';
import { projectsIn } from '../../../server/projects/projects';
import type { Space } from '../../../server/state/space';
import { newTask, type SharedTask, tasksIn } from '../../../server/work/tasks';
import { SAYINGS } from './largeTeam';

const DAY = 24 * 3_600_000;
/**
 * Repeats set the shares: of seven tasks in a row three are to do and two are done.
 */
const STAGES: Stage[] = ['todo', 'todo', 'doing', 'review', 'done', 'todo', 'done'];
const PRIORITIES: Priority[] = ['normal', 'high', 'normal', 'low'];

/** Gives Ana so many tasks, all of one project and due around today. */
export function planTasks(space: Space, count: number): void {
  const project = [...projectsIn(space).values()].find(({ roles }) => roles.has('member_ana'));
  const now = Date.parse(space.now());
  // The count is a total: tasks already there are included, and nothing is added once it is
  // reached.
  for (let index = tasksIn(space).size; index < count; index++) {
    const stage = STAGES[index % STAGES.length] ?? 'todo';
    // Due days run from 20 before today to 39 after: task 20 is due now, task 21 has no date.
    const task = newTask(space, {
      title: `${index}: ${SAYINGS[index % SAYINGS.length]?.slice(0, 60)}`,
      ownerId: 'member_ben',
      assigneeIds: ['member_ana'],
      assigneeId: 'member_ana',
      projectId: project?.record.id ?? null,
      visibility: 'project',
      ref: `${project?.record.key}-${1000 + index}`,
      priority: PRIORITIES[index % PRIORITIES.length] ?? 'normal',
      labels: index % 5 === 0 ? ['season'] : [],
      dueAt: index % 3 === 0 ? null : new Date(now + ((index % 60) - 20) * DAY).toISOString(),
      stage,
      ...(stage === 'done' && { status: 'done', completedAt: new Date(now - index * 60_000).toISOString() }),
    } satisfies Partial<SharedTask> & Pick<SharedTask, 'title' | 'ownerId'>);
    tasksIn(space).set(task.record.id, task);
  }
}
