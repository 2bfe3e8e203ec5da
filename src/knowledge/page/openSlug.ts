import type { KnowledgePageRow } from '#/core/records/knowledge';
import { useBusy } from '#/ui/busy';
import { openAfter } from '#/ui/goingOn';
import { openScreen } from '#/ui/navigation';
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
  const { run } = useBusy();
  return (slug) => {
    const known = resolveLink(slug, pages);
    if (known) openScreen(pagePath(known));
    else run(() => openAfter(api.bySlug(slug), ({ page }) => openScreen(`/knowledge/${encoded(page.id)}`)));
  };
}
