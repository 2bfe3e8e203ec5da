/*
 * Fills the space's pages with a past: the index page gets its edits, the other pages are created
 * with their edits and facts, people get their bios, and the proposals come last. That order
 * matters at the end, since a proposal copies the current text and version of a page made here.
 * Edits go through one helper that builds each version on the one before, so they have to be
 * listed from oldest to newest.
 */
import { bodyOf, createBio } from '../../knowledge/bios';
import { newFact } from '../../knowledge/facts';
import { addVersion, createPage, currentOf, type Page, pagesIn } from '../../knowledge/pages';
import type { Space } from '../../state/space';
import { momentOf } from '../talkScript';
import { BIOS, type EditSeed, type FactSeed, INDEX, PAGES } from './pages';
import { seedProposals } from './proposals';

const DAY_MS = 86_400_000;

/** What the team has written down, over half a year. */
export function seedKnowledge(space: Space): void {
  const at = (moment: [number, string]) => momentOf(space.world.clock.now(), ...moment);
  for (const page of pagesIn(space).values()) {
    if (page.settings.kind !== 'index') continue;
    // The index page is already there when seeding starts, so its first version is dated back
    // before the edits are added; otherwise they would be older than the page they change.
    currentOf(page).createdAt = at([121, '09:00']);
    for (const edit of INDEX) change(space, page, edit);
  }
  for (const { id, title, by, made, body, edits = [], facts = [], ...seed } of PAGES) {
    // Seeds use bare names and the prefixes are added here, so “refunds” becomes page_refunds.
    // Splitting an empty tags string gives one empty string, which the filter drops, so a page
    // without tags gets an empty list.
    const page = createPage(
      space,
      {
        id: `page_${id}`,
        tags: (seed.tags ?? '').split(' ').filter(Boolean),
        ownerId: seed.owner ? `member_${seed.owner}` : null,
        roomId: seed.room ? `room_${seed.room}` : null,
        projectId: seed.project ? `project_${seed.project}` : null,
        editPolicy: seed.editPolicy ?? 'members',
      },
      { title, body, via: 'create', editedBy: `member_${by}`, createdAt: at(made) },
    );
    for (const edit of edits) change(space, page, edit);
    page.facts.push(...facts.map((fact) => factOf(space, fact, at(made))));
  }
  for (const [index, [by, responsibilities, goals, more]] of BIOS.entries()) {
    const person = space.byHandle(by);
    // Bios are spaced nine workdays apart: the first is 60 workdays old, the second 51, the
    // seventh 6. An eighth entry would come to -3, so a longer list needs a smaller step.
    const version = { editedBy: `member_${by}`, createdAt: at([60 - index * 9, '09:45']) };
    if (person) createBio(space, person, bodyOf({ responsibilities, goals, more }), version);
  }
  seedProposals(space);
}

/**
 * Adds one version on top of the current one. With `from`, its first occurrence is replaced by
 * `to`; without it, `to` is appended to the body. A `from` that the current text lacks throws, so
 * a seed that no longer fits its page stops the seeding instead of adding a version with nothing
 * changed.
 */
function change(space: Space, page: Page, edit: EditSeed): void {
  const now = currentOf(page);
  const { from, to, restores } = edit;
  if (from && !now.body.includes(from)) throw new Error(`“${now.title}” doesn't say: ${from}`);
  // The replacement is a function so that signs such as $& in the new text are taken literally.
  const changed = from ? now.body.replace(from, () => to) : now.body + to;
  // `restores` counts versions from 1, so 2 reads versions[1]. Without it the index is -1, which
  // finds nothing, and the changed text is used.
  addVersion(space, page, {
    title: edit.title ?? now.title,
    body: page.versions[(restores ?? 0) - 1]?.body ?? changed,
    via: restores ? 'restore' : edit.proposal ? 'proposal' : 'edit',
    restoredVersion: restores,
    note: edit.proposal,
    editedBy: `member_${edit.by}`,
    createdAt: momentOf(space.world.clock.now(), ...edit.at),
  });
}

function factOf(space: Space, { text, owner, checked, before, context }: FactSeed, createdAt: string) {
  const ownerId = owner ? `member_${owner}` : null;
  const added = newFact(space, { text, ownerId, createdAt, context });
  if (!checked) return added;
  const [by, daysAgo, evidence] = checked;
  const validatedBy = `member_${by}`;
  // These are plain days of 24 hours, not the workdays that the other dates here are counted in.
  const validatedAt = new Date(space.world.clock.now() - daysAgo * DAY_MS).toISOString();
  // A checked fact is created as of its check, and then its record is dated back to the page's
  // creation. It so reads as written with the page and validated later.
  const fact = newFact(space, { text, ownerId, createdAt: validatedAt, validatedBy, evidence, context });
  fact.record.createdAt = createdAt;
  // With `before` the review is an update from the old wording to the present one. Without it the
  // review confirms the text: beforeText holds the text as it stands and afterText stays empty.
  fact.reviews.push({
    id: `review_${fact.record.id}`,
    action: before ? 'update' : 'confirm',
    reviewedBy: validatedBy,
    createdAt: validatedAt,
    evidence,
    beforeText: before ?? text,
    afterText: before ? text : '',
  });
  return fact;
}
