import { useEffect } from 'react';
import { type Loaded, useLoaded } from '#/core/loaded';
import type { Bio } from '#/core/records/knowledge';
import { onAcceptedEvent, onConnected } from '#/core/workspace/buses';
import { useKnowledgeApi } from '../knowledge';

/** What a person wrote about themselves, kept current. */
export function useBio(memberId: string | null): Loaded<Bio> {
  const api = useKnowledgeApi();
  const bio = useLoaded(memberId, api.bio);
  const { reload } = bio;
  useEffect(() => {
    // A bio that was never written has no page yet whose id could be told.
    const stopEvents = onAcceptedEvent(({ type }) => {
      if (type === 'knowledge.changed') reload();
    });
    const stopConnections = onConnected(reload);
    return () => {
      stopEvents();
      stopConnections();
    };
  }, [reload]);
  return bio;
}
