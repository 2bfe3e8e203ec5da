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
  // While another screen covers the list, nobody reads it: changes are loaded when the person comes back.
  const focused = useIsFocused();
  const [followed, setFollowed] = useState(version);
  if (focused && followed !== version) setFollowed(version);
  useOnChange(followed, pages.reload);
  useMarkShown(pages.value);
  // The list before may stay while this one loads. Once that has failed, it must not stand in for this one.
  const failed = pages.error !== undefined && !pages.current;
  return failed ? { ...pages, items: undefined } : pages;
}
