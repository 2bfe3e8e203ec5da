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

/** How many pages of a list are loaded again at most. */
const MOST_PAGES = 10;

/**
 * A list that comes page by page; see `useLoaded`. Loading again brings as much as is shown, so that nobody who reads
 * far down is thrown back, and while another filter is being answered the list stays:
 *
 *     const inbox = usePages({ filter }, ({ filter }, before) => api.list(filter, before));
 */
export function usePages<Request, P extends Page<unknown>>(
  request: Request | null,
  load: (request: Request, next?: string) => Promise<P>,
): Pages<P['items'][number], P> {
  const { extend, ...pages } = useLoaded<Request, P>(request, (asked) => load(asked), {
    keep: true,
    async catchUp(asked, first, shown) {
      let list = first;
      for (let count = 1; count < MOST_PAGES && list.next; count++) {
        const now = shown();
        // In a list that was read to its end, new rows push the last ones onto a further page.
        if (!now || list.items.length >= now.items.length + (now.next ? 0 : 1)) break;
        list = joined(list, await load(asked, list.next));
      }
      return list;
    },
  });
  const { value, current } = pages;
  const more = () =>
    extend(async ({ next }) => {
      // Loaded anew meanwhile, the list may end earlier.
      if (!next) return (now) => now;
      const page = await load(request as Request, next);
      return (now) => joined(now, page);
    });
  return { ...pages, items: value?.items, more: current && value?.next ? more : undefined };
}

function joined<P extends Page<unknown>>(list: P, page: P): P {
  return { ...list, items: [...list.items, ...page.items], next: page.next };
}
