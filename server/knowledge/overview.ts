/*
 * Builds the front page of the knowledge area, answers searches and sets how long facts count as
 * checked. Both the front page and the search start from `seenPages`, so a page that the member
 * can't see adds no row, hit or due fact. Rows come from `rowFor`, which is also what search
 * results are made of.
 */
import type { KnowledgeOverview, KnowledgePageRow, KnowledgeSearchHit } from '#/core/records/knowledge';
import type { Member } from '#/core/records/workspace';
import { badRequest, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import { checkedFor, dueIn, factsOf } from './facts';
import { canSee, currentOf, looksAfter, type Page, pageFor, pagesIn, wordsOf } from './pages';
import { proposalsFor } from './proposals';

const MOST_HITS = 50;
const SNIPPET = 160;

export function overviewRoutes(routes: Router): void {
  routes.member('GET /api/knowledge', ({ space, me }): KnowledgeOverview => {
    const pages = seenPages(space, me);
    const rows = pages.map((page) => rowFor(space, page, me));
    const proposals = proposalsFor(space, me).filter(({ canDecide }) => canDecide);
    const facts = pages.flatMap((page) => {
      // A fact with a keeper is due for that person alone. One without falls to whoever looks
      // after its page.
      const keeps = (ownerId: string | null) => (ownerId ? ownerId === me.id : looksAfter(page, me));
      return dueIn(space, page).filter(({ record }) => keeps(record.ownerId));
    });
    return {
      index: found(
        rows.find(({ kind }) => kind === 'index'),
        'This workspace has no Index.',
      ),
      pages: rows.filter(({ kind }) => kind !== 'index'),
      proposals,
      needsYou: proposals.filter(({ needsYou }) => needsYou).length,
      dueForYou: facts.length,
    };
  });

  routes.member('GET /api/knowledge/search', ({ space, me, query }): { results: KnowledgeSearchHit[] } => {
    const words = (query.get('q') ?? '').toLowerCase().split(/\s+/).filter(Boolean);
    // A limit that is missing, zero or no number becomes 50, and a larger one is cut to 50: "10"
    // gives 10, "200" gives 50.
    const limit = Math.min(Number(query.get('limit')) || MOST_HITS, MOST_HITS);
    if (words.length === 0) return { results: [] };
    // Each word has to occur somewhere, in any order and also inside longer words, so "zepp" finds
    // "Zeppelin".
    const isIn = (text: string) => words.every((word) => text.toLowerCase().includes(word));
    const texts = seenPages(space, me).map((page) => {
      const { title, body } = currentOf(page);
      const facts = factsOf(space, page).map(({ text }) => text);
      return { page, title, text: [wordsOf(body), ...facts, page.settings.tags.join(' ')].join(' ') };
    });
    const byTitle = texts.filter(({ title }) => isIn(title));
    // Title hits are left out here so that no page comes twice. The title still counts, so one
    // word may be in it and another in the text.
    const byText = texts.filter(({ title, text }) => !isIn(title) && isIn(`${title} ${text}`));
    const results = [...byTitle, ...byText]
      .slice(0, limit)
      .map(({ page, text }) => ({ page: rowFor(space, page, me), snippet: snippetOf(text, words) }));
    return { results };
  });

  routes.member('PUT /api/knowledge/settings', ({ space, me, fields }) => {
    if (me.role !== 'owner') throw forbidden('Only workspace owners do that.');
    const days = Number(fields.values.checkedForDays);
    if (!Number.isInteger(days) || days < 1 || days > 730) {
      throw badRequest('Facts count as checked for 1 to 730 days.');
    }
    // This moves no existing due date; it applies to dates worked out from now on.
    checkedFor(space).days = days;
  });
}

/** By title, as people look for them. */
function seenPages(space: Space, me: Member): Page[] {
  return [...pagesIn(space).values()]
    .filter((page) => canSee(space, page, me))
    .sort((a, b) => currentOf(a).title.localeCompare(currentOf(b).title, 'en'));
}

function rowFor(space: Space, page: Page, me: Member): KnowledgePageRow {
  // The body is dropped because a list shows the excerpt instead.
  const { body: _, ...row } = pageFor(page, me);
  return {
    ...row,
    excerpt: currentOf(page).excerpt,
    dueEntries: dueIn(space, page).length,
    pendingProposals: proposalsFor(space, me, row.id).length,
  };
}

/** The text around the first word that was looked for, with all of them between « and ». */
function snippetOf(text: string, words: string[]): string {
  // Without the escaping, a search for "c++" would be an invalid pattern and throw.
  const escaped = words.map((word) => word.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'));
  const wanted = new RegExp(escaped.join('|'), 'gi');
  // When the words are only in the title, the search gives -1, and the snippet starts at the
  // beginning of the text.
  const first = Math.max(0, text.search(wanted));
  // Starts after a space, so that no word is cut. For a hit at 200 it looks for a space from 120
  // on; if none follows, -1 + 1 gives 0.
  const start = first < SNIPPET / 2 ? 0 : text.indexOf(' ', first - SNIPPET / 2) + 1;
  const end = start + SNIPPET < text.length ? text.lastIndexOf(' ', start + SNIPPET) : text.length;
  // In a long stretch without spaces the end can lie before the hit, or even be -1. Taking at
  // least `first + 1` keeps the slice from ending before the hit.
  const around = text
    .slice(start, Math.max(end, first + 1))
    .replace(/\s+/g, ' ')
    .trim();
  return `${start > 0 ? '… ' : ''}${around.replace(wanted, '«$&»')}${end < text.length ? ' …' : ''}`;
}
