import { useIsFocused } from 'expo-router';
import { useState } from 'react';
import { useOnChange } from '#/core/onChange';
import { type Page, type Pages, usePages } from '#/core/pages';
import type { InboxContext } from '../inbox';
import { useMarkShown } from './markShown';

/** One list of the inbox, loaded again whenever something has changed in it. */
export function useInboxList<Request, P extends Page<unknown>>(
  { version }: InboxContext,
  request: Request,
  load: (request: Request, next?: string) => Promise<P>,
): Pages<P['items'][number], P> {
  const pages = usePages(request, load);
  // Below another screen nobody reads it: what changed meanwhile is loaded when the person comes back.
  const focused = useIsFocused();
  const [followed, setFollowed] = useState(version);
  if (focused && followed !== version) setFollowed(version);
  useOnChange(followed, pages.reload);
  useMarkShown(pages.value);
  // The list before it stays while this one is on its way, but not in its place.
  const failed = pages.error !== undefined && !pages.current;
  return failed ? { ...pages, items: undefined } : pages;
}
