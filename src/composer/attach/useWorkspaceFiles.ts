import { usePages } from '#/core/pages';
import type { FileCategory } from '#/core/records/files';
import { useTypedText } from '#/core/typedText';
import { useWorkspaceValue } from '#/core/workspace/context';

const PAGE = 40;

/** The workspace's files, searched and filtered, page by page. What was found stays until the next answer. */
export function useWorkspaceFiles(typed: string, category: FileCategory | null) {
  const loadFiles = useWorkspaceValue(({ api }) => api.files);
  const search = useTypedText(typed);
  const { items, value, error, more } = usePages({ search, category }, async (asked, cursor) => {
    const page = await loadFiles({
      q: asked.search,
      category: asked.category,
      sort: 'newest',
      cursor,
      limit: PAGE,
    });
    return { items: page.files, next: page.next, counts: page.categories, searched: asked.search };
  });
  return {
    files: items,
    /** The search text that these files were found with. */
    searched: value?.searched,
    counts: value?.counts,
    error,
    loadMore: more,
  };
}
