import { useEffect } from 'react';
import { useLoaded } from '#/core/loaded';
import type { WorkspaceApp } from '#/core/records/integrations';
import type { Calls } from '#/core/server/calls';
import { onAppEvent, onConnected, onWorkspaceEvent } from '#/core/workspace/buses';
import { useCalls } from '#/core/workspace/calls';

export function createAppsApi({ list }: Calls) {
  return { list: () => list<WorkspaceApp>('GET', '/api/apps') };
}

/** The apps that the member can open, kept current; absent until the server has told. */
export function useApps(): WorkspaceApp[] | undefined {
  const api = createAppsApi(useCalls());
  const { value, reload, reloadAfter } = useLoaded('apps', api.list);
  useEffect(() => {
    const stops = [
      onAppEvent(({ type }) => {
        if (type === 'app.changed' || type === 'app.removed') reloadAfter(300);
      }),
      // Its apps go with it.
      onWorkspaceEvent(({ type }) => {
        if (type === 'conversation.removed') reloadAfter(300);
      }),
      onConnected(reload),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, [reload, reloadAfter]);
  return value;
}
