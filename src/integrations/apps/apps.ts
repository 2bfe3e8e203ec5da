import type { WorkspaceApp } from '#/core/records/integrations';
import { featureError } from '#/core/server/features';
import { useSource, useSourceValue } from '#/core/source';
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
    // Its apps go with it.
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
  const { value, failure } = useSource(store);
  return {
    /** Absent until the server has told. They stay when a later load fails. */
    apps: value,
    /** Why the last load failed. */
    error: useAppsError(failure),
    refresh: store.refresh,
  };
}

/** One of them, for cards that many messages draw. */
export function useApp(id: string) {
  const store = usePlace().apps;
  const { app, known, failure } = useSourceValue(store, ({ value, failure }) => ({
    app: value?.find((one) => one.id === id),
    known: value !== undefined,
    failure,
  }));
  return {
    /** Absent when the member can't open it, but only once the apps are `known`. */
    app,
    known,
    error: useAppsError(failure),
    refresh: store.refresh,
  };
}

function useAppsError(failure: { error: unknown } | undefined): string | undefined {
  return useWorkspaceValue((now) => failure && featureError(failure.error, now, 'apps'));
}

/** A new version of it waits for this member. */
export function waitsForYou({ pendingRequestId, canManage }: WorkspaceApp): boolean {
  return Boolean(pendingRequestId) && canManage;
}
