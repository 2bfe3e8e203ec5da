/*
 * Gives pages their facts, each with a date by which it has to be checked again. Whether a fact is
 * due isn't stored: it is worked out from `dueAt` and the world's clock at each read. A review
 * goes in front of the fact's earlier ones, renews that date and may change the text or take the
 * fact off its page. Reads and lookups go through `standing`, which leaves removed facts out.
 */
import type { FactReview, KnowledgeFact } from '#/core/records/knowledge';
import type { Member } from '#/core/records/workspace';
import type { Fields } from '../http/fields';
import { badRequest, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { canEdit, canSee, editedPage, type Page, pagesIn, tellOf } from './pages';

const DAY_MS = 86_400_000;
const LONGEST = 2000;

/** How long a fact counts as checked. */
export const checkedFor = perSpace(() => ({ days: 90 }));

export interface Fact {
  record: Omit<KnowledgeFact, 'review'>;
  /** The newest one first. */
  reviews: FactReview[];
  /** It isn't true any more: its reviews are kept, but the page has it no longer. */
  removed?: boolean;
}

export function newFact(space: Space, fields: Pick<KnowledgeFact, 'text'> & Partial<KnowledgeFact>): Fact {
  const createdAt = fields.createdAt ?? space.now();
  return {
    record: {
      id: newId('fact'),
      ownerId: null,
      dueAt: dueAfter(space, createdAt),
      validatedAt: createdAt,
      validatedBy: null,
      createdAt,
      updatedAt: createdAt,
      evidence: 'Added',
      ...fields,
    },
    reviews: [],
  };
}

function dueAfter(space: Space, checkedAt: string): string {
  return new Date(Date.parse(checkedAt) + checkedFor(space).days * DAY_MS).toISOString();
}

function isDue(space: Space, { record }: Fact): boolean {
  return Date.parse(record.dueAt) <= space.world.clock.now();
}

export function factsOf(space: Space, page: Page): KnowledgeFact[] {
  // The review state is added to a copy, so the stored record can't hold an outdated one.
  return standing(page).map((fact) => ({ ...fact.record, review: isDue(space, fact) ? 'due' : 'ok' }));
}

export function dueIn(space: Space, page: Page): Fact[] {
  return standing(page).filter((fact) => isDue(space, fact));
}

const standing = ({ facts }: Page) => facts.filter(({ removed }) => !removed);

export function factRoutes(routes: Router): void {
  routes.member('POST /api/knowledge/pages/:pageId/entries', ({ space, me, params, fields }) => {
    const page = editedPage(space, params.pageId, me);
    // Whoever adds a fact counts as the first to have checked it.
    page.facts.push(newFact(space, { ...textAndKeeper(space, fields), validatedBy: me.id }));
    tellOf(space, page);
  });

  routes.member('PATCH /api/knowledge/entries/:factId', ({ space, me, params, fields }) => {
    const { page, fact } = seenFact(space, params.factId, me);
    // Called for its refusal alone: seeing the fact isn't enough to edit it.
    editedPage(space, page.settings.id, me);
    // An edit leaves `dueAt` and the validation fields as they are, so rewording a fact doesn't
    // count as checking it.
    Object.assign(fact.record, textAndKeeper(space, fields), { updatedAt: space.now() });
    tellOf(space, page);
  });

  routes.member('POST /api/knowledge/entries/:factId/review', ({ space, me, params, fields }) => {
    const { page, fact } = seenFact(space, params.factId, me);
    const { record } = fact;
    // The fact's keeper may check it even without the right to edit the page.
    if (!canEdit(page, me) && record.ownerId !== me.id) {
      throw forbidden('Only who looks after this fact, and who may edit its page, can check it.');
    }
    const action = fields.oneOf('action', ['confirm', 'update', 'remove']);
    const evidence = short(fields.text('evidence', 'Say how you know.'));
    const afterText = action === 'update' ? short(fields.text('text')) : '';
    const now = space.now();
    const review = { id: newId('review'), action, reviewedBy: me.id, createdAt: now, evidence };
    // This must run before the record changes below, because `beforeText` needs the old text.
    fact.reviews.unshift({ ...review, beforeText: record.text, afterText });
    fact.removed = action === 'remove';
    Object.assign(record, {
      text: afterText || record.text,
      evidence,
      validatedAt: now,
      validatedBy: me.id,
      updatedAt: now,
      dueAt: dueAfter(space, now),
      ...(record.context && { context: { ...record.context, status: 'established' } }),
    });
    tellOf(space, page);
  });

  routes.member('GET /api/knowledge/entries/:factId/reviews', ({ space, me, params }) => ({
    reviews: seenFact(space, params.factId, me).fact.reviews,
  }));
}

function seenFact(space: Space, id: string, me: Member): { page: Page; fact: Fact } {
  const all = [...pagesIn(space).values()].flatMap((page) => standing(page).map((fact) => ({ page, fact })));
  // A fact on a page that the member can't see is refused just like one that doesn't exist.
  const seen = all.find(({ page, fact }) => fact.record.id === id && canSee(space, page, me));
  return found(seen, "This fact isn't on its page any more.");
}

function textAndKeeper(space: Space, fields: Fields): Pick<KnowledgeFact, 'text' | 'ownerId'> {
  const ownerId = fields.optionalText('ownerId');
  // The result isn't needed, only the refusal of an unknown member. A fact without a keeper skips
  // this.
  if (ownerId) found(space.members.get(ownerId), "Whoever should look after it isn't in the workspace.");
  return { text: short(fields.text('text')), ownerId };
}

function short(text: string): string {
  if (text.length > LONGEST) throw badRequest(`That is longer than ${LONGEST} characters.`);
  return text;
}
