import { memoized } from '#/core/memoized';
import type { KnowledgePageRow } from '#/core/records/knowledge';
import { decoded, encoded } from './encoded';

type Named = Pick<KnowledgePageRow, 'slug' | 'title'>;

const PAGE_LINK = '#kb:';
const NEW_PAGE_LINK = '#kb-new:';

const CODE = /(```[\s\S]*?```|`[^`\n]*`)/;

/**
 * `[[target]]` or `[[target|label]]`. A link that is never closed matches too, as far as it goes: looking for
 * links within it again would take minutes for a line of a thousand "[".
 */
const WIKI_LINK = /\[\[([^\]|\n]+)(?:\|([^\]\n]+))?(\]\])?/g;

/** The page that a wiki link means: the one with that slug, else the first with that title. */
export function resolveLink<Page extends Named>(target: string, pages: readonly Page[]): Page | null {
  return (finderIn(pages)(target) as Page | undefined) ?? null;
}

/** A team has thousands of pages, and a page dozens of links. */
const finderIn = memoized((pages: readonly Named[]) => {
  const bySlug = new Map<string, Named>();
  const byTitle = new Map<string, Named>();
  for (const page of pages) {
    const title = keyOf(page.title);
    if (!bySlug.has(page.slug)) bySlug.set(page.slug, page);
    if (!byTitle.has(title)) byTitle.set(title, page);
  }
  return (target: string) => bySlug.get(keyOf(target)) ?? byTitle.get(keyOf(target));
});

const keyOf = (name: string) => name.trim().toLowerCase();

/** Turns wiki links outside code into Markdown links, whose destinations `linkDestination` reads. */
export function linkWikiLinks(markdown: string, pages: readonly Named[]): string {
  const link = (whole: string, target: string, label = target, end?: string) => {
    if (!end) return whole;
    const page = resolveLink(target, pages);
    const destination = page ? PAGE_LINK + inLink(page.slug) : NEW_PAGE_LINK + inLink(target.trim());
    return `[${label.trim().replace(/[[\]]/g, '')}](${destination})`;
  };
  return markdown
    .split(CODE)
    .map((piece, index) => (index % 2 ? piece : piece.replace(WIKI_LINK, link)))
    .join('');
}

/** Markdown ends a link at a parenthesis that has no other half. */
function inLink(name: string): string {
  const characters = [...encoded(name)];
  const open: number[] = [];
  for (const [index, character] of characters.entries()) {
    if (character === '(') open.push(index);
    else if (character === ')' && open.pop() === undefined) characters[index] = '%29';
  }
  for (const index of open) characters[index] = '%28';
  return characters.join('');
}

export function withoutCode(markdown: string): string {
  return markdown
    .split(CODE)
    .filter((_, index) => index % 2 === 0)
    .join('');
}

export type LinkDestination =
  | { kind: 'page'; slug: string }
  /** A page that nobody has written yet. */
  | { kind: 'new'; title: string }
  | { kind: 'web'; url: string };

/** Where a link in a page leads; null for what isn't one of a page's links. */
export function linkDestination(destination: string): LinkDestination | null {
  if (destination.startsWith(PAGE_LINK)) {
    const slug = decoded(destination.slice(PAGE_LINK.length));
    return slug === null ? null : { kind: 'page', slug };
  }
  if (destination.startsWith(NEW_PAGE_LINK)) {
    const title = decoded(destination.slice(NEW_PAGE_LINK.length));
    return title === null ? null : { kind: 'new', title };
  }
  return /^(https?|mailto):/i.test(destination) ? { kind: 'web', url: destination } : null;
}
