import { useEffect, useRef, useState } from 'react';
import type { FileCategory, FilePage, WorkspaceFile } from '#/core/records/files';
import { reasonOf } from '#/core/server/reason';
import { useWorkspaceValue } from '#/core/workspace/context';

const PAGE = 40;
const TYPING_PAUSE_MS = 250;

interface Found {
  search: string;
  category: FileCategory | null;
  files: WorkspaceFile[];
  next: string | null;
}

/** The workspace's files, searched and filtered, page by page. What was found stays until the next answer. */
export function useWorkspaceFiles(search: string, category: FileCategory | null) {
  const loadFiles = useWorkspaceValue(({ api }) => api.files);
  const [found, setFound] = useState<Found | null>(null);
  const [counts, setCounts] = useState<FilePage['categories']>();
  const [error, setError] = useState<string | null>(null);
  const loadingMore = useRef(false);

  useEffect(() => {
    let wanted = true;
    const show = (page: FilePage) => {
      if (!wanted) return;
      setFound({ search, category, files: page.files, next: page.next ?? null });
      if (page.categories) setCounts(page.categories);
      setError(null);
    };
    const fail = (failure: unknown) => wanted && setError(reasonOf(failure));
    const load = () => loadFiles({ q: search, category, sort: 'newest', limit: PAGE }).then(show, fail);
    const timer = setTimeout(load, search ? TYPING_PAUSE_MS : 0);
    return () => {
      wanted = false;
      clearTimeout(timer);
    };
  }, [loadFiles, search, category]);

  const loadMore = async () => {
    if (loadingMore.current || !found?.next) return;
    loadingMore.current = true;
    // Without an answer the button is still there to try again.
    const page = await loadFiles({
      q: search,
      category,
      sort: 'newest',
      cursor: found.next,
      limit: PAGE,
    }).catch(() => null);
    loadingMore.current = false;
    if (!page) return;
    const files = [...found.files, ...page.files];
    // Another search may have been answered meanwhile.
    setFound((now) => (now === found ? { ...found, files, next: page.next ?? null } : now));
  };

  // A page continues only the search that it belongs to.
  const continues = found?.next && found.search === search && found.category === category;
  return {
    files: found?.files,
    searched: found?.search,
    counts,
    error,
    loadMore: continues ? loadMore : undefined,
  };
}
