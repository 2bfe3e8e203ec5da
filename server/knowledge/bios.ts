/*
 * Reads and writes a person's bio, which is stored as a knowledge page with three texts under
 * fixed headings. `bodyOf` joins the texts into one body and `sectionsOf` takes a body apart
 * again, both by the same table of headings. The page is made on the first save; until then a read
 * gives empty texts and no page. Later saves add versions, so they go through the same check for
 * outdated edits as other pages.
 */
import type { Bio } from '#/core/records/knowledge';
import type { Member } from '#/core/records/workspace';
import { badRequest, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import {
  addVersion,
  canEdit,
  createPage,
  currentOf,
  type Page,
  pageFor,
  pagesIn,
  refuseOutdated,
  tellOf,
} from './pages';

const LONGEST = 20_000;

type Sections = Pick<Bio, 'responsibilities' | 'goals' | 'more'>;

/** A bio's page has its three texts under these. */
const HEADINGS = {
  responsibilities: '## Responsibilities',
  goals: '## Current goals',
  more: '## Anything else',
} as const satisfies Record<keyof Sections, string>;

/**
 * The order of the headings above is also the order of the parts in the body.
 */
const KEYS = Object.keys(HEADINGS) as (keyof Sections)[];

export function bioRoutes(routes: Router): void {
  routes.member('GET /api/knowledge/bios/:memberId', ({ space, me, params }): Bio => {
    const person = personIn(space, params.memberId);
    const page = bioPageOf(space, person);
    return {
      ...sectionsOf(page ? currentOf(page).body : ''),
      canEdit: mayWrite(person, page, me),
      ...(page && { page: pageFor(page, me) }),
    };
  });

  routes.member('PUT /api/knowledge/bios/:memberId', ({ space, me, params, fields }) => {
    const person = personIn(space, params.memberId);
    const page = bioPageOf(space, person);
    if (!mayWrite(person, page, me)) throw forbidden('Only they and workspace owners write this bio.');
    // A part that isn't sent becomes empty, so a save replaces all three parts and not just those
    // it names.
    const sections = Object.fromEntries(KEYS.map((key) => [key, fields.optionalText(key) ?? '']));
    if (KEYS.some((key) => (sections[key] ?? '').length > LONGEST)) {
      throw badRequest(`Each part of a bio has at most ${LONGEST} characters.`);
    }
    const body = bodyOf(sections as unknown as Sections);
    if (page) {
      // This has to come before the new version is added, or a save based on an old text would
      // cover a newer one.
      refuseOutdated(space, page, fields.values.baseVersion);
      addVersion(space, page, { title: currentOf(page).title, body, via: 'edit', editedBy: me.id });
      tellOf(space, page);
    } else {
      tellOf(space, createBio(space, person, body, { editedBy: me.id }));
    }
  });
}

export function createBio(
  space: Space,
  { id, displayName, handle }: Member,
  body: string,
  version: { editedBy: string; createdAt?: string },
): Page {
  // The page's id comes from the member's id, and `memberId` is what `bioPageOf` later finds the
  // page by.
  const settings = {
    id: `page_${id}`,
    kind: 'bio',
    slug: handle,
    memberId: id,
    ownerId: id,
    editPolicy: 'owners',
  } as const;
  return createPage(space, settings, { title: displayName, body, via: 'create', ...version });
}

export function bodyOf(sections: Sections): string {
  // An empty part loses its heading too. With only "Invoices" as responsibilities, the body is
  // that heading, a blank line and "Invoices".
  return KEYS.filter((key) => sections[key].trim())
    .map((key) => `${HEADINGS[key]}\n\n${sections[key].trim()}`)
    .join('\n\n');
}

/** What stands above the first heading, as in a text that an agent proposed, belongs to the last part. */
function sectionsOf(body: string): Sections {
  const sections: Sections = { responsibilities: '', goals: '', more: '' };
  let key: keyof Sections = 'more';
  for (const line of body.split('\n')) {
    // Only a whole line equal to a heading starts a part. A line such as "# Tea" stays in the text
    // of the part it stands in.
    const next = KEYS.find((one) => HEADINGS[one] === line.trim());
    if (next) key = next;
    else sections[key] += `${line}\n`;
  }
  for (const one of KEYS) sections[one] = sections[one].trim();
  return sections;
}

function personIn(space: Space, memberId: string): Member {
  const member = space.members.get(memberId);
  return found(member?.kind === 'human' ? member : null, "This person isn't in the workspace any more.");
}

function bioPageOf(space: Space, { id }: Member): Page | undefined {
  return [...pagesIn(space).values()].find(({ settings }) => settings.memberId === id);
}

function mayWrite(person: Member, page: Page | undefined, me: Member): boolean {
  // Before there is a page, no edit policy exists to ask, so the person and workspace owners may
  // write.
  return page ? canEdit(page, me) : person.id === me.id || me.role === 'owner';
}
