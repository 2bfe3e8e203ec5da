import { useEffect } from 'react';
import { type Loaded, useLoaded } from '#/core/loaded';
import type { PageDetail } from '#/core/records/knowledge';
import { onAcceptedEvent } from '#/core/workspace/buses';
import { useKnowledgeApi } from '../knowledge';

/** A page with its facts and open proposals, kept current. Without an id there is nothing to load. */
export function usePageDetail(id: string | null): Loaded<PageDetail> {
  const { page } = useKnowledgeApi();
  const detail = useLoaded(id, page);
  usePageNews(id, detail.reload);
  return detail;
}

/** Calls `then` whenever the page has changed; without an id, whenever any page has. */
export function usePageNews(id: string | null, then: () => void): void {
  useEffect(
    () =>
      onAcceptedEvent((event) => {
        if (event.type !== 'knowledge.changed') return;
        if (id === null || event.pageId === null || event.pageId === id) then();
      }),
    [id, then],
  );
}
