import { type Loaded, useLoaded } from './loaded';

export interface Page<Item> {
  items: Item[];
  /** Where the next page begins; without it this is the last one. */
  next?: string | null;
}

export interface Pages<Item, P extends Page<Item> = Page<Item>> extends Omit<Loaded<P>, 'extend'> {
  items: Item[] | undefined;
  /**
   * Loads the next page and adds it, one at a time; absent when there is none. It fails as the call does, and can
   * then be called again.
   */
  more: (() => Promise<void>) | undefined;
}

/**
 * A list that comes page by page; see `useLoaded`. Loading again begins with the first page, and while another filter
 * is being answered the list stays:
 *
 *     const inbox = usePages({ filter }, ({ filter }, before) => api.list(filter, before));
 */
export function usePages<Request, P extends Page<unknown>>(
  request: Request | null,
  load: (request: Request, next?: string) => Promise<P>,
): Pages<P['items'][number], P> {
  const { extend, ...pages } = useLoaded<Request, P>(request, (asked) => load(asked), { keep: true });
  const { value, current } = pages;
  const more = async () => {
    await extend(async ({ next }) => {
      const page = await load(request as Request, next as string);
      return (now) => ({ ...now, items: [...now.items, ...page.items], next: page.next });
    });
  };
  return { ...pages, items: value?.items, more: current && value?.next ? more : undefined };
}
