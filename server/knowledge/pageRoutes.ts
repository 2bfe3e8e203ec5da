/*
 * Serves single pages: reading by id or slug, creating, editing, changing settings and deleting.
 * `seenPage`, `editedPage` and `managedPage` fetch the page and refuse members who lack the right,
 * so each handler begins with the one that fits. Titles and texts go into versions, while tags,
 * room, owner and policy are settings of the page itself. Each change ends in `tellOf`, after the
 * new state is in place.
 */
import type { KnowledgePage, PageDetail } from '#/core/records/knowledge';
import type { Member } from '#/core/records/workspace';
import { isAt } from '../conversations/conversations';
import type { Fields } from '../http/fields';
import { badRequest, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import type { Space } from '../state/space';
import { factsOf } from './facts';
import {
  addVersion,
  canSee,
  checkedTitle,
  createPage,
  currentOf,
  editedPage,
  managedPage,
  pageFor,
  pagesIn,
  refuseOutdated,
  seenPage,
  tellOf,
  whoSee,
} from './pages';
import { dropProposalsFor, proposalsFor } from './proposals';

const POLICIES = ['members', 'owners'] as const;

export function pageRoutes(routes: Router): void {
  routes.member('GET /api/knowledge/pages/:pageId', ({ space, me, params }): PageDetail => {
    const page = seenPage(space, params.pageId, me);
    return {
      page: pageFor(page, me),
      proposals: proposalsFor(space, me, params.pageId),
      entries: factsOf(space, page),
    };
  });

  routes.member('GET /api/knowledge/slugs/:slug', ({ space, me, params }): { page: KnowledgePage } => {
    // A page that exists but is hidden from the member gets the same refusal as an unknown slug.
    const page = [...pagesIn(space).values()].find(({ settings }) => settings.slug === params.slug);
    const seen = found(page && canSee(space, page, me) ? page : null, "There's no such page.");
    return { page: pageFor(seen, me) };
  });

  routes.member('POST /api/knowledge/pages', ({ space, me, fields }): { page: KnowledgePage } => {
    const settings = {
      ownerId: me.id,
      roomId: roomIn(space, fields, me),
      tags: fields.ids('tags'),
      editPolicy: fields.has('editPolicy') ? fields.oneOf('editPolicy', POLICIES) : 'members',
    } as const;
    const title = checkedTitle(fields.text('title', 'Give the page a title.'));
    // The room and title are checked by now, so a refused request leaves no page behind. The text
    // starts empty and comes with a later edit based on version 1.
    const page = createPage(space, settings, { title, body: '', via: 'create', editedBy: me.id });
    tellOf(space, page);
    return { page: pageFor(page, me) };
  });

  routes.member('PATCH /api/knowledge/pages/:pageId', ({ space, me, params, fields }) => {
    const page = editedPage(space, params.pageId, me);
    // This comes before the tags are touched, so an outdated edit changes nothing at all.
    refuseOutdated(space, page, fields.values.baseVersion);
    const now = currentOf(page);
    const title = fields.has('title') ? checkedTitle(fields.text('title')) : now.title;
    // A field that isn't sent keeps its current value, so an edit may carry only a title or only
    // tags.
    const body = fields.optionalText('body') ?? now.body;
    // Tags aren't part of a version, so restoring an old one doesn't bring its tags back.
    if (fields.has('tags')) page.settings.tags = fields.ids('tags');
    addVersion(space, page, { title, body, via: 'edit', editedBy: me.id });
    tellOf(space, page);
  });

  routes.member('PUT /api/knowledge/pages/:pageId/settings', ({ space, me, params, fields }) => {
    const page = managedPage(space, params.pageId, me);
    const { kind, projectId } = page.settings;
    // Taken before the change, so that those who lose sight of the page by a move are told too.
    const sawIt = whoSee(space, page);
    // Changes are gathered in a copy. If the policy is fine but the owner is refused, the page
    // keeps both as they were.
    const settings = { ...page.settings };
    if (fields.has('editPolicy')) settings.editPolicy = fields.oneOf('editPolicy', POLICIES);
    if (fields.has('ownerId')) {
      settings.ownerId = fields.optionalText('ownerId');
      // An empty owner is allowed and leaves the page without one. Any other id must belong to a
      // human member.
      const owner = space.members.get(settings.ownerId ?? '');
      if (settings.ownerId && owner?.kind !== 'human') throw badRequest('Only people look after pages.');
    }
    if (fields.has('roomId')) {
      // Only topic pages outside a project can change rooms, and clearing the room counts as a
      // move too.
      if (kind !== 'topic' || projectId) throw badRequest("This page can't move to a room.");
      settings.roomId = roomIn(space, fields, me);
    }
    page.settings = settings;
    tellOf(space, page, sawIt);
  });

  routes.member('DELETE /api/knowledge/pages/:pageId', ({ space, me, params }) => {
    const page = managedPage(space, params.pageId, me);
    if (page.settings.kind !== 'topic') throw forbidden("This page can't be deleted.");
    pagesIn(space).delete(params.pageId);
    // The page object is still at hand after its removal from the space, and this call and the
    // next work from it.
    dropProposalsFor(space, page);
    tellOf(space, page);
  });
}

/** The room whose people get the page: one that the member is in. */
function roomIn(space: Space, fields: Fields, me: Member): string | null {
  const roomId = fields.optionalText('roomId');
  // No room gives null without any check. An id is accepted only if the member is in that room, so
  // nobody can put a page where they aren't.
  if (roomId && !isAt(space, roomId, me)) throw forbidden("You're not in that room.");
  return roomId;
}
