import type { KnowledgePage, PageRevision, RevisionText } from '#/core/records/knowledge';
import type { Member } from '#/core/records/workspace';
import { plainText } from '#/core/text/markdown';
import { isAt } from '../conversations/conversations';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import { roleIn } from '../projects/projects';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import type { Fact } from './facts';

const LONGEST_TITLE = 120;
const EXCERPT = 180;

const NO_PAGE = "This page was deleted, or isn't one you can see any more.";

type Version = PageRevision & RevisionText & { body: string; excerpt: string };

/** What of a page has no versions. */
type Settings = Pick<
  KnowledgePage,
  'id' | 'kind' | 'slug' | 'tags' | 'ownerId' | 'roomId' | 'projectId' | 'memberId' | 'editPolicy'
>;

/** A page as it is to everybody. */
export interface Page {
  settings: Settings;
  /** The first one first; never empty. */
  versions: Version[];
  facts: Fact[];
}

type NewVersion = Pick<Version, 'title' | 'body' | 'via'> & Partial<Version>;

export const pagesIn = perSpace((space) => {
  const pages = new Map<string, Page>();
  const index = { id: 'page_index', kind: 'index', slug: 'index' } as const;
  pages.set(index.id, newPage(space, index, { title: 'The Index', body: '', via: 'create' }));
  return pages;
});

function newPage(
  space: Space,
  settings: Pick<Settings, 'id' | 'kind' | 'slug'> & Partial<Settings>,
  version: NewVersion,
): Page {
  const page: Page = {
    settings: {
      tags: [],
      ownerId: null,
      roomId: null,
      projectId: null,
      editPolicy: 'members',
      ...settings,
    },
    versions: [],
    facts: [],
  };
  addVersion(space, page, version);
  return page;
}

export function createPage(
  space: Space,
  { slug, ...settings }: Partial<Settings>,
  version: NewVersion,
): Page {
  const page = newPage(
    space,
    {
      id: newId('page'),
      kind: 'topic',
      ...settings,
      slug: freeSlug(space, slug ?? version.title),
    },
    version,
  );
  pagesIn(space).set(page.settings.id, page);
  return page;
}

export function addVersion(space: Space, page: Page, version: NewVersion): void {
  // A person keeps their name.
  const fixed = page.settings.kind === 'bio' ? page.versions.at(-1)?.title : undefined;
  page.versions.push({
    createdAt: space.now(),
    ...version,
    title: fixed ?? version.title,
    version: page.versions.length + 1,
    excerpt: excerptOf(version.body),
  });
}

/** Of thousands of pages each list shows where they begin, so that is worked out once. */
function excerptOf(body: string): string {
  const text = wordsOf(body.replace(/^#+ .*$/gm, '').slice(0, 10 * EXCERPT));
  return text.length > EXCERPT ? `${text.slice(0, text.lastIndexOf(' ', EXCERPT))}…` : text;
}

/** A page's text without its marks, those of lists, tables and wiki links included. */
export function wordsOf(body: string): string {
  const prose = body
    .replace(/\[\[(?:[^\]|\n]+\|)?([^\]\n]+)\]\]/g, '$1')
    .replace(/^\s*(?:[-*+]|\d+\.) |^[| :-]+$/gm, '');
  return plainText(prose);
}

/** A page keeps it when it gets another title, so that links to it go on working. */
function freeSlug(space: Space, title: string): string {
  const plain = title.normalize('NFD').replace(/\p{Mark}/gu, '');
  const slug =
    plain
      .toLowerCase()
      .match(/[\p{Letter}\p{Number}]+/gu)
      ?.join('-') ?? 'page';
  const taken = new Set([...pagesIn(space).values()].map(({ settings }) => settings.slug));
  let free = slug;
  for (let number = 2; taken.has(free); number += 1) free = `${slug}-${number}`;
  return free;
}

export function currentOf({ versions }: Page): Version {
  return versions.at(-1) as Version;
}

export function canSee(space: Space, { settings }: Page, me: Member): boolean {
  const { roomId, projectId, memberId } = settings;
  if (memberId && !space.members.has(memberId)) return false;
  if (projectId) return roleIn(space, projectId, me.id) !== undefined;
  return !roomId || isAt(space, roomId, me);
}

export function canManage({ settings }: Page, me: Member): boolean {
  return me.role === 'owner' || settings.ownerId === me.id;
}

export function canEdit(page: Page, me: Member): boolean {
  return page.settings.editPolicy === 'members' || canManage(page, me);
}

/** Whether it is the member who is asked about the page, and not just allowed to decide. */
export function looksAfter({ settings }: Page, me: Member): boolean {
  return settings.ownerId ? settings.ownerId === me.id : me.role === 'owner';
}

/** The page when the member may see it; a refusal otherwise, the same for "not there". */
export function seenPage(space: Space, id: string, me: Member): Page {
  const page = pagesIn(space).get(id);
  return found(page && canSee(space, page, me) ? page : null, NO_PAGE);
}

export function editedPage(space: Space, id: string, me: Member): Page {
  const page = seenPage(space, id, me);
  if (!canEdit(page, me)) throw forbidden('Only whoever looks after this page and workspace owners edit it.');
  return page;
}

export function managedPage(space: Space, id: string, me: Member): Page {
  const page = seenPage(space, id, me);
  if (!canManage(page, me))
    throw forbidden('Only whoever looks after this page and workspace owners do that.');
  return page;
}

/** The page as it is to one member. */
export function pageFor(page: Page, me: Member): KnowledgePage {
  const { title, body, version, createdAt, editedBy } = currentOf(page);
  return {
    ...page.settings,
    title,
    body,
    version,
    updatedAt: createdAt,
    updatedBy: editedBy ?? null,
    canEdit: canEdit(page, me),
    canManage: canManage(page, me),
  };
}

/** Refuses an edit that began with an older version: it would take back what somebody else wrote. */
export function refuseOutdated(space: Space, page: Page, baseVersion: unknown): void {
  const { version, editedBy } = currentOf(page);
  if (baseVersion === version) return;
  const name = space.members.get(editedBy ?? '')?.displayName ?? 'Somebody';
  throw conflict(`${name} saved version ${version} while you were writing. Your text isn't saved yet.`);
}

export function checkedTitle(title: string): string {
  if (title.length > LONGEST_TITLE) throw badRequest(`A title has at most ${LONGEST_TITLE} characters.`);
  return title;
}

/** Tells everyone who sees the page, and those who saw it until now. */
export function tellOf(space: Space, page: Page, sawIt: Member[] = []): void {
  const everyone = [...whoSee(space, page), ...sawIt].map(({ id }) => id);
  space.push({ type: 'knowledge.changed', pageId: page.settings.id }, new Set(everyone));
}

export function whoSee(space: Space, page: Page): Member[] {
  return [...space.members.values()].filter(
    (member) => member.kind === 'human' && canSee(space, page, member),
  );
}
