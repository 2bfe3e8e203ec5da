import { type Page, type Pages, usePages } from '#/core/pages';
import type { InboxContext } from '../inbox';
import { useMarkShown } from './markShown';
import { useOnChange } from './onChange';

/** One list of the inbox, loaded again whenever something has changed in it. */
export function useInboxList<Request, P extends Page<unknown>>(
  { version }: InboxContext,
  request: Request,
  load: (request: Request, next?: string) => Promise<P>,
): Pages<P['items'][number], P> {
  const pages = usePages(request, load);
  useOnChange(version, pages.reload);
  useMarkShown(pages.value);
  // The list before it stays while this one is on its way, but not in its place.
  const failed = pages.error !== undefined && !pages.current;
  return failed ? { ...pages, items: undefined } : pages;
}
