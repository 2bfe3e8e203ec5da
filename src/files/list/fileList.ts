import { useEffect, useReducer, useState } from 'react';
import { usePages } from '#/core/pages';
import type { WorkspaceFile } from '#/core/records/files';
import { useTypedText } from '#/core/typedText';
import { onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { onceEach } from './entries';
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

  // Kept apart from the pages: a page that is on its way may still bring a file that was deleted meanwhile.
  const [removed, remove] = useReducer(withOneMore, new Set<string>());
  useEffect(
    () =>
      onWorkspaceEvent((event) => {
        if (event.type === 'file.removed') remove(event.fileId);
      }),
    [],
  );

  const update = (file: WorkspaceFile) =>
    pages.change((page) => ({ ...page, items: page.items.map((old) => (old.id === file.id ? file : old)) }));

  return {
    ...pages,
    items: pages.items && onceEach(pages.items, removed),
    removed,
    remove,
    update,
    categories: useLastKnown(pages.value?.categories),
    total: useLastKnown(pages.value?.total),
  };
}

function withOneMore(ids: ReadonlySet<string>, id: string): ReadonlySet<string> {
  return new Set(ids).add(id);
}

/** Keeps the last known count: not every answer has one. */
function useLastKnown<T>(value: T | undefined): T | undefined {
  const [known, setKnown] = useState(value);
  if (value !== undefined && value !== known) setKnown(value);
  return value ?? known;
}
