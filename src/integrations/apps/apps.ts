import type { WorkspaceApp } from '#/core/records/integrations';
import { featureError } from '#/core/server/features';
import { useSourceValue } from '#/core/source';
import { onAppEvent, onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { perSignIn } from '#/core/workspace/perSignIn';
import { createShared } from '#/core/workspace/shared';
import { type AppsApi, createAppsApi } from './api';

const usePlace = perSignIn((server, token, workspaceId) => {
  const api = createAppsApi(server, token, workspaceId);
  const apps = createShared(() => api.list(), 300);
  onAppEvent((event) => {
    if (event.type === 'app.removed') apps.change((all) => all.filter(({ id }) => id !== event.appId));
    if (event.type === 'app.removed' || event.type === 'app.changed') apps.outdate();
  });
  onWorkspaceEvent(({ type }) => {
    // A room's apps go with the room.
    if (type === 'conversation.removed') apps.outdate();
  });
  return { api, apps };
});

/** The calls for apps in the active workspace: one object for as long as the sign-in stays. */
export function useAppsApi(): AppsApi {
  return usePlace().api;
}

/**
 * The apps that the member can open, in the server's order, kept current while a screen shows them. Only for servers
 * that have apps.
 */
export function useApps() {
  const store = usePlace().apps;
  const { apps, failure } = useSourceValue(store, ({ value, current, failure }) => ({
    // An empty list counts only while it is certain to be current.
    apps: value?.length || current ? value : undefined,
    failure,
  }));
  return {
    /** Absent until the server has told. They stay when a later load fails. */
    apps,
    /** Why the last load failed. */
    error: useAppsError(failure),
    refresh: store.refresh,
  };
}

/** One of these apps. */
export function useApp(id: string) {
  const store = usePlace().apps;
  const { app, current, failure } = useSourceValue(store, ({ value, current, failure }) => {
    const app = value?.find((one) => one.id === id);
    // Once the app is found, it doesn't matter whether the list is current.
    return app ? { app, current: true } : { app, current, failure };
  });
  return {
    app,
    /** The member can't open the app. With neither `app` nor `gone`, that isn't known yet. */
    gone: !app && current,
    /** Why it isn't known. */
    error: useAppsError(failure),
    refresh: store.refresh,
  };
}

function useAppsError(failure: { error: unknown } | undefined): string | undefined {
  return useWorkspaceValue((now) => failure && featureError(failure.error, now, 'apps'));
}

/** Whether a new version of the app waits for this member. */
export function waitsForYou({ pendingRequestId, canManage }: WorkspaceApp): boolean {
  return Boolean(pendingRequestId) && canManage;
}
