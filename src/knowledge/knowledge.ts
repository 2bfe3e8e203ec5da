import type { KnowledgeOverview } from '#/core/records/knowledge';
import { featureError } from '#/core/server/features';
import { useSource } from '#/core/source';
import { useWorkspaceValue } from '#/core/workspace/context';
import { createKnowledgeApi, type KnowledgeApi } from './api';
import { createOverviewStore, type OverviewStore } from './overviewStore';

interface Place {
  api: KnowledgeApi;
  overview: OverviewStore;
}

/** One for each sign-in to a workspace, until the app ends. */
const places = new Map<string, Place>();

function placeOf(server: string, token: string | null, workspaceId: string): Place {
  const key = [server, workspaceId, token ?? ''].join('|');
  let place = places.get(key);
  if (!place) {
    const api = createKnowledgeApi(server, token, workspaceId);
    place = { api, overview: createOverviewStore(api.overview) };
    places.set(key, place);
  }
  return place;
}

const usePlace = () =>
  useWorkspaceValue(({ account, state }) => placeOf(account.server, account.token, state.workspace.id));

/** The knowledge calls of the active account and workspace: one object for as long as these stay. */
export function useKnowledgeApi(): KnowledgeApi {
  return usePlace().api;
}

export interface Knowledge {
  /** Null until it has loaded. It stays when a later load fails. */
  overview: KnowledgeOverview | null;
  /** How the last load failed, in words; for screens that have no overview to show. */
  error: string | null;
  refresh(this: void): void;
}

/** The pages of the workspace and what waits for the member in them, kept current while a screen shows them. */
export function useKnowledge(): Knowledge {
  const store = usePlace().overview;
  const { overview, failure } = useSource(store);
  const error = useWorkspaceValue((now) => failure && featureError(failure.error, now, 'knowledge'));
  return { overview, error, refresh: store.refresh };
}
