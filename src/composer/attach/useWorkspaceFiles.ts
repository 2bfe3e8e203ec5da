import { useEffect, useRef, useState } from 'react';
import type { FileCategory, FilePage, WorkspaceFile } from '#/core/records/files';
import { reasonOf } from '#/core/server/reason';
import { useWorkspaceValue } from '#/core/workspace/context';

const PAGE = 40;
const TYPING_PAUSE_MS = 250;

/** The workspace's files, searched and filtered, page by page. What was found stays until the next answer. */
export function useWorkspaceFiles(search: string, category: FileCategory | null) {
  const loadFiles = useWorkspaceValue(({ api }) => api.files);
  const [files, setFiles] = useState<WorkspaceFile[] | null>(null);
  const [counts, setCounts] = useState<FilePage['categories']>();
  const [next, setNext] = useState<string | null>(null);
  const [error, setError] = useState<string | null>(null);
  // Each search is a new object: an answer for an older one is dropped.
  const current = useRef<object>(null);
  const loadingMore = useRef(false);

  useEffect(() => {
    const own = {};
    current.current = own;
    loadingMore.current = false;
    const load = async () => {
      try {
        const page = await loadFiles({ q: search, category, sort: 'newest', limit: PAGE });
        if (current.current !== own) return;
        setFiles(page.files);
        setNext(page.next ?? null);
        if (page.categories) setCounts(page.categories);
        setError(null);
      } catch (failure) {
        if (current.current === own) setError(reasonOf(failure));
      }
    };
    const timer = setTimeout(load, search ? TYPING_PAUSE_MS : 0);
    return () => {
      clearTimeout(timer);
      current.current = null;
    };
  }, [loadFiles, search, category]);

  const loadMore = async () => {
    if (loadingMore.current || !next) return;
    const own = current.current;
    loadingMore.current = true;
    // Without an answer the button is still there to try again.
    const page = await loadFiles({ q: search, category, sort: 'newest', cursor: next, limit: PAGE }).catch(
      () => null,
    );
    if (current.current !== own) return;
    loadingMore.current = false;
    if (!page) return;
    setFiles((before) => [...(before ?? []), ...page.files]);
    setNext(page.next ?? null);
  };

  return { files, counts, error, loadMore: next ? loadMore : undefined };
}
