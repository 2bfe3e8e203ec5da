import { type Loaded, useLoaded } from '#/core/loaded';
import type { Bio } from '#/core/records/knowledge';
import { useKnowledgeApi } from '../knowledge';
import { usePageNews } from '../page/pageDetail';

/** What a person wrote about themselves, kept current. */
export function useBio(memberId: string | null): Loaded<Bio> {
  const api = useKnowledgeApi();
  const bio = useLoaded(memberId, api.bio);
  // Hears of changes to any page: a bio that was never written has no page id yet.
  usePageNews(null, bio.reload);
  return bio;
}
