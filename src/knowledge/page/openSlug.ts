import { router, useNavigation } from 'expo-router';
import type { KnowledgePageRow } from '#/core/records/knowledge';
import { useBusy } from '#/ui/busy';
import { useKnowledgeApi } from '../knowledge';
import { encoded } from '../text/encoded';
import { resolveLink } from '../text/wikiLinks';

type Place = Pick<KnowledgePageRow, 'id' | 'kind' | 'memberId'>;

/** The address of a page; a bio has a screen of its own. */
export function pagePath({ id, kind, memberId }: Place): string {
  return kind === 'bio' && memberId ? `/knowledge/bio/${encoded(memberId)}` : `/knowledge/${encoded(id)}`;
}

/** Opens the page that a link names. One that isn't among the given pages is looked for on the server. */
export function useOpenSlug(pages: readonly KnowledgePageRow[]): (slug: string) => void {
  const api = useKnowledgeApi();
  const navigation = useNavigation();
  const { run } = useBusy();
  /** Whoever went on meanwhile, or tapped twice, stays where they are. */
  const open = (path: string) => navigation.isFocused() && router.push(path);
  return (slug) => {
    const known = resolveLink(slug, pages);
    if (known) open(pagePath(known));
    else run(async () => open(`/knowledge/${encoded((await api.bySlug(slug)).page.id)}`));
  };
}
