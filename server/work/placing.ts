import type { ProjectStatus, Stage } from '#/core/records/work';
import { found } from '../http/refusal';
import { NO_PROJECT, projectsIn, roleIn } from '../projects/projects';
import type { Space } from '../state/space';
import { setDone, standAgain } from './changes';
import { allPartsOf, note, type SharedTask, STAGE_NAMES, type Task } from './tasks';

/** The project that a call names, when the member is in it. */
export function namedProject(space: Space, id: string | null, memberId: string): string | null {
  if (!id) return null;
  return found(roleIn(space, id, memberId) ? id : null, NO_PROJECT);
}

/** Puts a task with its parts into a project, or out of every one. */
export function placeIn(
  space: Space,
  task: Task,
  { projectId, visibility }: Pick<SharedTask, 'projectId' | 'visibility'>,
): void {
  for (const { record } of [task, ...allPartsOf(space, task.record.id)]) {
    record.visibility = projectId ? visibility : 'private';
    if (record.projectId === projectId) continue;
    Object.assign(record, { projectId, statusId: null, ref: nextRef(space, projectId) });
  }
}

/** References count up within a project and are never given twice. */
export function nextRef(space: Space, projectId: string | null): string | undefined {
  const project = projectsIn(space).get(projectId ?? '');
  if (!project) return undefined;
  project.lastNumber += 1;
  return `${project.record.key}-${project.lastNumber}`;
}

export function namedStatus(space: Space, task: Task, id: string): ProjectStatus {
  const { statuses = [] } = projectsIn(space).get(task.record.projectId ?? '') ?? {};
  return found(
    statuses.find((status) => status.id === id),
    "That status isn't there any more.",
  );
}

/** Moves a task to a stage, and within it to a status of the project's own. */
export function moveTo(
  space: Space,
  task: Task,
  by: string,
  { stage, status, needs = '' }: { stage: Stage; status?: ProjectStatus; needs?: string },
): void {
  const { stage: before, statusId } = task.record;
  const ownStatus = status && !status.builtIn ? status.id : null;
  if (stage === before && statusId === ownStatus) return;
  const name = status?.name ?? STAGE_NAMES[stage];
  if (stage === 'done' || before === 'done') setDone(space, task, by, stage === 'done');
  const isThere = stage === task.record.stage && statusId === ownStatus;
  if (stage !== 'blocked') task.record.blocked = null;
  else if (before !== 'blocked') task.stageBefore = before;
  Object.assign(task.record, { stage, statusId: ownStatus });
  if (stage !== 'done') {
    standAgain(task);
    task.beforeDone = null;
  }
  if (stage === 'blocked' && before !== 'blocked') note(space, task, by, 'blocked', needs);
  else if (stage !== 'done' && !isThere) note(space, task, by, 'moved', name);
}
