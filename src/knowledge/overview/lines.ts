/*
 * Turns the overview and the people into the one flat list that is drawn below the tabs. `linesOf`
 * joins the sections in a fixed order, proposals, pages, people, and the tab decides which of them
 * take part. The functions keep no state, so the lines follow from the arguments alone.
 */
import type { KnowledgeOverview, KnowledgePageRow, Proposal } from '#/core/records/knowledge';
import type { Member } from '#/core/records/workspace';

export type Tab = 'all' | 'due' | 'people';

/** One line of the list below the tabs. */
export type Line =
  | { kind: 'label' | 'hint'; text: string }
  | { kind: 'proposal'; proposal: Proposal }
  | { kind: 'page'; page: KnowledgePageRow }
  /** `excerpt` is where their bio begins; it is absent when they wrote none. */
  | { kind: 'person'; person: Member; excerpt: string | undefined };

export function linesOf(
  tab: Tab,
  { index, pages, proposals }: KnowledgeOverview,
  people: readonly Member[],
): Line[] {
  return [
    ...(tab === 'people' ? [] : [...proposalLines(proposals), ...pageLines(tab, index, pages)]),
    ...(tab === 'due' ? [] : peopleLines(pages, people)),
  ];
}

/**
 * Without proposals the label goes too, so no heading stands over nothing.
 */
function proposalLines(proposals: readonly Proposal[]): Line[] {
  if (proposals.length === 0) return [];
  return [
    { kind: 'label', text: 'Waiting for you' },
    ...proposals.map((proposal) => ({ kind: 'proposal', proposal }) as const),
  ];
}

/**
 * The index leads the list in `all` but doesn't count as a page for the hint: a workspace with
 * nothing but its index shows both the index and "No pages yet".
 */
function pageLines(tab: Tab, index: KnowledgePageRow, pages: readonly KnowledgePageRow[]): Line[] {
  const all = tab === 'all';
  const shown = all ? pages.filter(isTopic) : duePages(pages);
  const nothing = all ? 'No pages yet. Tap + to write the first one.' : 'Nothing is due for review.';
  return [
    { kind: 'label', text: 'Pages' },
    ...(all ? [toLine(index)] : []),
    ...shown.map(toLine),
    ...(shown.length === 0 ? [{ kind: 'hint', text: nothing } as const] : []),
  ];
}

const isTopic = ({ kind }: KnowledgePageRow) => kind === 'topic';
const toLine = (page: KnowledgePageRow) => ({ kind: 'page', page }) as const;

/** The pages with facts that somebody has to check again. */
export const duePages = (pages: readonly KnowledgePageRow[]) =>
  pages.filter((page) => isTopic(page) && page.dueEntries > 0);

function peopleLines(pages: readonly KnowledgePageRow[], people: readonly Member[]): Line[] {
  // Pages other than bios all land on the key `false`, which no lookup by a member's id can hit. A
  // member without a bio page gets undefined.
  const bios = new Map(pages.map((page) => [page.kind === 'bio' && page.memberId, page.excerpt]));
  return [
    { kind: 'label', text: 'People' },
    ...people.map((person) => ({ kind: 'person', person, excerpt: bios.get(person.id) }) as const),
  ];
}
