import { useEffect } from 'react';
import { type Loaded, useLoaded } from '#/core/loaded';
import type { Project, ProjectStatus } from '#/core/records/work';
import { onAcceptedEvent, onConnected } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';

/** The projects that the member is in, and those that the workspace lists. */
export function useProjects(): Loaded<Project[]> {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const projects = useLoaded('projects', api.projects);
  useProjectNews(null, projects.reload);
  return projects;
}

/** A project's own statuses. Absent without a project, and until they are known. */
export function useProjectStatuses(projectId: string | null | undefined): ProjectStatus[] | undefined {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { value, reload } = useLoaded(projectId || null, api.projectStatuses);
  useProjectNews(projectId || null, reload);
  return value;
}

/** Does something whenever a project has changed, or may have while no news came in; with null, any of them. */
export function useProjectNews(projectId: string | null, then: () => unknown): void {
  useEffect(() => {
    const stops = [
      onAcceptedEvent((event) => {
        if (event.type === 'project.changed' && (!projectId || event.projectId === projectId)) then();
      }),
      onConnected(() => then()),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [projectId, then]);
}
