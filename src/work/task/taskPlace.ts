import type { Project, Todo } from '#/core/records/work';
import { useProjectStatuses, useProjects } from '../projects/projectLists';
import { type Column, columnsFor } from '../rules/columns';

export interface TaskPlace {
  /** Those that the member is in. */
  projects: Project[];
  /** The task's project, if the member is in it. */
  project: Project | undefined;
  /** Where the task can stand. */
  columns: Column[];
}

export function useTaskPlace({ projectId }: Todo): TaskPlace {
  const projects = (useProjects().value ?? []).filter(({ myRole }) => myRole);
  const columns = columnsFor(useProjectStatuses(projectId));
  return { projects, project: projects.find(({ id }) => id === projectId), columns };
}
