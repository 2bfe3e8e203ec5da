import { useEffect } from 'react';
import { type Loaded, useLoaded } from '#/core/loaded';
import type { PageDetail } from '#/core/records/knowledge';
import { onAcceptedEvent, onConnected } from '#/core/workspace/buses';
import { useKnowledgeApi } from '../knowledge';

/** A page with its facts and open proposals, kept current. Without an id there is nothing to load. */
export function usePageDetail(id: string | null): Loaded<PageDetail> {
  const { page } = useKnowledgeApi();
  const detail = useLoaded(id, page);
  const { reload } = detail;
  useEffect(() => {
    const stopEvents = onAcceptedEvent((event) => {
      if (event.type === 'knowledge.changed' && (event.pageId === null || event.pageId === id)) reload();
    });
    const stopConnections = onConnected(reload);
    return () => {
      stopEvents();
      stopConnections();
    };
  }, [id, reload]);
  return detail;
}
