/*
 * Keeps undecided edits and new pages in one map per space, and turns them into page versions when
 * somebody approves. Being in that map is what makes a proposal open: a decision deletes it, so a
 * second one finds nothing. Approving and rejecting pass the same gate, which asks whether the
 * proposal is still there, whether the member may see it and whether they may decide. Staleness
 * and rights aren't stored but worked out at each read from the page as it stands then.
 */
import type { Proposal } from '#/core/records/knowledge';
import type { Member } from '#/core/records/workspace';
import { isAt } from '../conversations/conversations';
import { forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { readableMessage } from '../messages/routes';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import {
  addVersion,
  canEdit,
  canSee,
  checkedTitle,
  createPage,
  currentOf,
  looksAfter,
  type Page,
  pagesIn,
  tellOf,
} from './pages';

/** An edit or a new page that nobody has decided on yet. */
interface Open extends Omit<Proposal, 'current' | 'stale' | 'needsYou' | 'canDecide'> {
  /** The version of the page that its author read. */
  baseVersion?: number;
  /** For a new page: the room whose people get it; null for everyone. */
  roomId: string | null;
}

export const proposalsIn = perSpace(() => new Map<string, Open>());

/**
 * The defaults stand before the spread, so a pageId, roomId or even an id in the fields wins over
 * them.
 */
export function propose(space: Space, fields: Pick<Open, 'title' | 'body'> & Partial<Open>): Open {
  const proposal = { id: newId('proposal'), pageId: null, createdAt: space.now(), roomId: null, ...fields };
  proposalsIn(space).set(proposal.id, proposal);
  return proposal;
}

/** Those that the member gets to see, of one page or of all. */
export function proposalsFor(space: Space, me: Member, pageId?: string): Proposal[] {
  return [...proposalsIn(space).values()]
    .filter((proposal) => (pageId === undefined || proposal.pageId === pageId) && isFor(space, proposal, me))
    .map((proposal) => proposalFor(space, proposal, me));
}

/**
 * Where the page exists, its own visibility decides and the proposal's roomId plays no part. A
 * pageId whose page is gone gives false, so such a proposal is hidden from everybody.
 */
function isFor(space: Space, { pageId, roomId }: Open, me: Member): boolean {
  const page = pagesIn(space).get(pageId ?? '');
  if (page) return canSee(space, page, me);
  return pageId === null && (!roomId || isAt(space, roomId, me));
}

function proposalFor(space: Space, proposal: Open, me: Member): Proposal {
  const { baseVersion, roomId: _, ...shown } = proposal;
  const page = pagesIn(space).get(proposal.pageId ?? '');
  // A new page has no owner or edit policy yet, so whoever gets to see the proposal may decide on
  // it.
  if (!page) return { ...shown, stale: false, needsYou: proposal.requestedBy === me.id, canDecide: true };
  const { title, body, version } = currentOf(page);
  // A proposal written against version 3 is stale once the page is at version 4; one without a
  // baseVersion doesn't count as stale.
  return {
    ...shown,
    current: { title, body, version },
    stale: baseVersion !== undefined && baseVersion < version,
    needsYou: looksAfter(page, me),
    canDecide: canEdit(page, me),
  };
}

export function proposalRoutes(routes: Router): void {
  routes.member('POST /api/messages/:messageId/knowledge', (call) => {
    const { space, me } = call;
    const { message, conversation } = readableMessage(call, call.params.messageId);
    const { id: roomId, kind, private: hidden, purpose, archivedAt, memberIds } = conversation.record;
    const open = kind === 'room' && !hidden && !purpose && !archivedAt;
    if (!open || message.kind !== 'message' || !message.body.trim()) {
      throw forbidden("A page can't be made from that message.");
    }
    // The check above made sure that some text is left after trimming, so there is a first line to
    // take. Its 80 characters stay within the 120 that checkedTitle allows on approval.
    const title = message.body.trim().split('\n')[0]?.slice(0, 80) ?? '';
    propose(space, { title, body: message.body, requestedBy: me.id, sourceMessageId: message.id, roomId });
    space.push({ type: 'knowledge.changed', pageId: null }, memberIds);
  });

  routes.member('POST /api/knowledge/proposals/:proposalId/approve', ({ space, me, params, fields }) => {
    const proposal = decidable(space, params.proposalId, me);
    // A title of nothing but spaces falls back to the proposed one, whereas the body falls back
    // only on null or undefined.
    const title = checkedTitle(fields.optionalText('title')?.trim() || proposal.title);
    const body = fields.optionalText('body') ?? proposal.body;
    const version = { title, body, via: 'proposal', editedBy: me.id, note: proposal.summary } as const;
    // This comes after the title check: one that is too long is refused while the proposal is
    // still open.
    proposalsIn(space).delete(proposal.id);
    let page = pagesIn(space).get(proposal.pageId ?? '');
    // A new page belongs to whoever approves it and takes over the proposal's roomId, so the
    // people who saw the proposal see the page.
    if (page) addVersion(space, page, version);
    else page = createPage(space, { ownerId: me.id, roomId: proposal.roomId }, version);
    tellOf(space, page);
    return { pageId: page.settings.id };
  });

  routes.member('POST /api/knowledge/proposals/:proposalId/reject', ({ space, me, params }) => {
    const proposal = decidable(space, params.proposalId, me);
    proposalsIn(space).delete(proposal.id);
    const page = pagesIn(space).get(proposal.pageId ?? '');
    if (page) tellOf(space, page);
    else space.push({ type: 'knowledge.changed', pageId: null }, peopleOf(space, proposal.roomId));
  });
}

function peopleOf(space: Space, roomId: string | null): string[] | undefined {
  return space.conversations.get(roomId ?? '')?.record.memberIds;
}

/**
 * A proposal that is gone and one that the member may not see get the same answer, so it doesn't
 * give away which it was.
 */
function decidable(space: Space, id: string, me: Member): Open {
  const proposal = proposalsIn(space).get(id);
  const open = found(proposal && isFor(space, proposal, me) ? proposal : null, 'That was decided already.');
  if (!proposalFor(space, open, me).canDecide) throw forbidden('Only people who can edit this page decide.');
  return open;
}

/** Nobody decides about a page that is gone. */
export function dropProposalsFor(space: Space, { settings }: Page): void {
  // A Map allows its current entry to be deleted during a loop, and the remaining ones still get
  // their turn.
  for (const { id, pageId } of proposalsIn(space).values()) {
    if (pageId === settings.id) proposalsIn(space).delete(id);
  }
}
