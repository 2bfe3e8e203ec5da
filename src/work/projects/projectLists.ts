import { useEffect } from 'react';
import { useLoaded } from '#/core/loaded';
import type { Project, ProjectStatus } from '#/core/records/work';
import { projectCalls } from '#/core/server/api/projects';
import { callsTo } from '#/core/server/calls';
import { onAcceptedEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { perSignIn } from '#/core/workspace/perSignIn';
import { createShared, type SharedList, useShared } from '#/core/workspace/shared';

const useProjectList = perSignIn((server, token, workspaceId) => {
  const list = createShared(projectCalls(callsTo(server, token, workspaceId)).projects, 250);
  onAcceptedEvent(({ type }) => {
    if (type === 'project.changed') list.outdate();
  });
  return list;
});

/** The projects that the member is in, and those that the workspace lists: one list for all screens. */
export function useProjects(offered = true): SharedList<Project[]> {
  const list = useProjectList();
  return useShared(offered ? list : undefined);
}

/** A project's own statuses. Absent without a project, and until they are known. */
export function useProjectStatuses(projectId: string | null | undefined): ProjectStatus[] | undefined {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { value, reload } = useLoaded(projectId || null, api.projectStatuses);
  useProjectNews(projectId || null, reload);
  return value;
}

/** Does something whenever a project has changed; with null, any of them. */
export function useProjectNews(projectId: string | null, then: () => unknown): void {
  useEffect(
    () =>
      onAcceptedEvent((event) => {
        if (event.type === 'project.changed' && (!projectId || event.projectId === projectId)) then();
      }),
    [projectId, then],
  );
}
