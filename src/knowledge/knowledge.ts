import type { KnowledgeOverview } from '#/core/records/knowledge';
import { featureError } from '#/core/server/features';
import { useSourceValue } from '#/core/source';
import { onAcceptedEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useOnceKnown } from '#/core/workspace/onceKnown';
import { perSignIn } from '#/core/workspace/perSignIn';
import { reuse, reuseList } from '#/core/workspace/reuse';
import { createShared } from '#/core/workspace/shared';
import { createKnowledgeApi, type KnowledgeApi } from './api';

const usePlace = perSignIn((server, token, workspaceId) => {
  const api = createKnowledgeApi(server, token, workspaceId);
  const overview = createShared<KnowledgeOverview>(
    async (before) => withKnownRows(before, await api.overview()),
    250,
  );
  onAcceptedEvent(({ type }) => {
    if (type === 'knowledge.changed') overview.outdate();
  });
  return { api, overview };
});

function withKnownRows(before: KnowledgeOverview | undefined, after: KnowledgeOverview): KnowledgeOverview {
  if (!before) return after;
  return {
    ...after,
    index: reuse(before.index, after.index),
    pages: reuseList(before.pages, after.pages),
    proposals: reuseList(before.proposals, after.proposals),
  };
}

/** The knowledge calls of the active account and workspace: one object for as long as these stay. */
export function useKnowledgeApi(): KnowledgeApi {
  return usePlace().api;
}

export interface Knowledge {
  /** Absent until it has loaded. It stays when a later load fails. */
  overview: KnowledgeOverview | undefined;
  /** How the last load failed, in words; for screens that have no overview to show. */
  error: string | undefined;
  refresh(this: void): void;
}

/** The pages of the workspace and what waits for the member in them, kept current while a screen shows them. */
export function useKnowledge(): Knowledge {
  const store = usePlace().overview;
  const { value, failure } = useSourceValue(store, ({ value, failure }) => ({ value, failure }));
  const error = useWorkspaceValue((now) => failure && featureError(failure.error, now, 'knowledge'));
  return { overview: useOnceKnown(value), error, refresh: store.refresh };
}
