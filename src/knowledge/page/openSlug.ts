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
  return (slug) => {
    const known = resolveLink(slug, pages);
    if (known) {
      router.push(pagePath(known));
      return;
    }
    run(async () => {
      const { page } = await api.bySlug(slug);
      // Whoever went on meanwhile stays where they are.
      if (navigation.isFocused()) router.push(`/knowledge/${encoded(page.id)}`);
    });
  };
}
