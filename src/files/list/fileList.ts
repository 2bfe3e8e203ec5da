import { useEffect, useState } from 'react';
import { usePages } from '#/core/pages';
import { useTypedText } from '#/core/typedText';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { type Filters, SCOPES } from './filters';

const PAGE = 50;

/** The files that the person can open, of one conversation or of all, page by page. */
export function useFileList(roomId: string | null, typed: string, filters: Filters) {
  const loadFiles = useWorkspaceValue(({ api }) => api.files);
  const search = useTypedText(typed);
  const pages = usePages({ ...filters, roomId, search }, async (asked, cursor) => {
    const page = await loadFiles({
      ...SCOPES[asked.scope].asks,
      q: asked.search.trim(),
      roomId: asked.roomId,
      category: asked.category,
      sort: asked.sort,
      limit: PAGE,
      cursor,
    });
    return {
      items: page.files,
      next: page.next,
      categories: page.categories,
      total: page.counts?.all,
      asked,
    };
  });

  // Apart from the pages: one that is on its way may still bring a file that has gone meanwhile.
  const [removed, setRemoved] = useState<ReadonlySet<string>>(new Set());
  const remove = (fileId: string) => setRemoved((ids) => new Set(ids).add(fileId));
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if (event.type === 'file.removed') setRemoved((ids) => new Set(ids).add(event.fileId));
      }),
    [],
  );

  return {
    ...pages,
    items: pages.items?.filter(({ id }) => !removed.has(id)),
    remove,
    categories: useLastKnown(pages.value?.categories),
    total: useLastKnown(pages.value?.total),
  };
}

/** Not every answer counts the files. */
function useLastKnown<T>(value: T | undefined): T | undefined {
  const [known, setKnown] = useState(value);
  if (value !== undefined && value !== known) setKnown(value);
  return value ?? known;
}
