import type { Project, ProjectRepository, ProjectRole, ProjectStatus, Stage } from '#/core/records/work';
import { forbidden, found } from '../http/refusal';
import { perSpace, type Space } from '../state/space';

export const NO_PROJECT = "That project doesn't exist, or you're not in it.";

/** A project as it is to everybody. */
export interface SharedProject {
  record: Pick<Project, 'id' | 'name' | 'description' | 'visibility' | 'state'> & { key: string };
  roles: Map<string, ProjectRole>;
  repositories: ProjectRepository[];
  roomIds: Set<string>;
  agentIds: Set<string>;
  /** None where the built-in stages do. */
  statuses: ProjectStatus[];
  /** The number of its newest task. */
  lastNumber: number;
}

export const projectsIn = perSpace(() => new Map<string, SharedProject>());

export function newProject(record: SharedProject['record']): SharedProject {
  return {
    record,
    roles: new Map(),
    repositories: [],
    roomIds: new Set(),
    agentIds: new Set(),
    statuses: [],
    lastNumber: 0,
  };
}

export function roleIn(space: Space, projectId: string | null, memberId: string): ProjectRole | undefined {
  return projectsIn(space)
    .get(projectId ?? '')
    ?.roles.get(memberId);
}

/** The project when the member is in it; a refusal otherwise, the same for "not there". */
export function ownProject(space: Space, id: string, memberId: string): SharedProject {
  const project = projectsIn(space).get(id);
  return found(project?.roles.has(memberId) ? project : null, NO_PROJECT);
}

export function maintainedProject(space: Space, id: string, memberId: string): SharedProject {
  const project = ownProject(space, id, memberId);
  if (project.roles.get(memberId) !== 'maintainer')
    throw forbidden("Only the project's maintainers can do that.");
  return project;
}

/** The project's own status that a task is in, or the one that stands for its stage. */
export function statusOf(
  space: Space,
  task: { projectId: string | null; statusId: string | null; stage: Stage },
): ProjectStatus | undefined {
  const statuses = projectsIn(space).get(task.projectId ?? '')?.statuses ?? [];
  return (
    statuses.find(({ id }) => id === task.statusId) ??
    statuses.find(({ builtIn, kind }) => builtIn && kind === task.stage)
  );
}

/** The one project whose tasks come out of a room. */
export function projectOfRoom(space: Space, roomId: string | null, memberId: string): string | null {
  const linked = [...projectsIn(space).values()].filter(
    ({ record, roomIds }) => roomId !== null && record.state === 'active' && roomIds.has(roomId),
  );
  const [only] = linked;
  return linked.length === 1 && only?.roles.has(memberId) ? only.record.id : null;
}
