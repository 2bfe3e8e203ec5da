import { type Loaded, useLoaded } from '#/core/loaded';
import type { Bio } from '#/core/records/knowledge';
import { useKnowledgeApi } from '../knowledge';
import { usePageNews } from '../page/pageDetail';

/** What a person wrote about themselves, kept current. */
export function useBio(memberId: string | null): Loaded<Bio> {
  const api = useKnowledgeApi();
  const bio = useLoaded(memberId, api.bio);
  // A bio that was never written has no page yet whose id could be told.
  usePageNews(null, bio.reload);
  return bio;
}
