import { asGiven, type Check, listOf, number, orElse, recordOf, text } from '#/core/records/check';
import type { AppLaunch, AppToken, WorkspaceApp } from '#/core/records/integrations';
import { callsTo, query } from '#/core/server/calls';

/** How long an agent may publish by itself from now on; null has it ask every time. */
export type PublishingAlone = '24h' | 'always' | null;

export type AppsApi = ReturnType<typeof createAppsApi>;

export function createAppsApi(server: string, token: string | null, workspaceId: string | null) {
  const { read, send } = callsTo(server, token, workspaceId);
  const at = (appId: string) => `/api/apps/${encodeURIComponent(appId)}`;
  return {
    list: (filter: { roomId?: string; archived?: boolean } = {}) =>
      read(listOf(asApp), 'GET', `/api/apps${query({ roomId: filter.roomId, archived: filter.archived })}`),
    get: (appId: string) => read(asApp, 'GET', at(appId)),
    pin: (appId: string, on: boolean) => send(on ? 'PUT' : 'DELETE', `${at(appId)}/pin`),

    launch: (appId: string, body: { draft?: boolean; versionId?: string } = {}) =>
      read(asLaunch, 'POST', `${at(appId)}/launch`, body),
    /** Answers a token that lets an app's page reach the app's records for a while. */
    token: (appId: string, env: string) => read(asToken, 'POST', `${at(appId)}/token`, { env }),

    decide: (requestId: string, action: 'publish' | 'decline', standing: PublishingAlone = null) =>
      send('POST', `/api/app-publish-requests/${encodeURIComponent(requestId)}/decide`, { action, standing }),
    decideMove: (requestId: string, action: 'confirm' | 'cancel') =>
      send('POST', `/api/app-move-requests/${encodeURIComponent(requestId)}/decide`, { action }),
  };
}

const words = orElse(text, '');

const asApp: Check<WorkspaceApp> = recordOf<WorkspaceApp>({
  id: text,
  name: words,
  description: words,
  updatedAt: words,
});
/**
 * The address as web views write it, such as without capitals in the host: an app's pages are known by how
 * their addresses begin.
 */
const pageAddress: Check<string> = (value) => {
  try {
    return new URL(String(value)).href;
  } catch {
    return undefined;
  }
};
const asLaunch = recordOf<AppLaunch>({ url: pageAddress, env: words, number: orElse(number, 0) });
const asToken = recordOf<AppToken>({ token: text, expiresAt: asGiven as Check<string> });
