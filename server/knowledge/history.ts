/*
 * Lists a page's versions, gives the text of one and restores an old one. Restoring adds the old
 * title and text as a new version, so the versions in between are kept. Reading goes through
 * `seenPage`, while restoring goes through `editedPage`.
 */
import type { PageRevision, RevisionText } from '#/core/records/knowledge';
import { found } from '../http/refusal';
import type { Router } from '../http/router';
import { addVersion, editedPage, type Page, seenPage, tellOf } from './pages';

export function historyRoutes(routes: Router): void {
  routes.member('GET /api/knowledge/pages/:pageId/history', ({ space, me, params }) => {
    const { versions } = seenPage(space, params.pageId, me);
    // `map` has already made a new array, so reversing it leaves the page's own order alone, which
    // `versionOf` counts on.
    return { revisions: versions.map(withoutText).reverse() };
  });

  routes.member(
    'GET /api/knowledge/pages/:pageId/history/:version',
    ({ space, me, params }): RevisionText => {
      const { title, body, note } = versionOf(seenPage(space, params.pageId, me), params.version);
      return { title, body, note };
    },
  );

  routes.member('POST /api/knowledge/pages/:pageId/restore', ({ space, me, params, fields }) => {
    const page = editedPage(space, params.pageId, me);
    const { version, title, body } = versionOf(page, fields.values.version);
    addVersion(space, page, {
      title,
      body,
      via: 'restore',
      restoredVersion: version,
      editedBy: me.id,
    });
    tellOf(space, page);
  });
}

function withoutText(revision: PageRevision): PageRevision {
  const { version, via, restoredVersion, editedBy, createdAt } = revision;
  return { version, via, restoredVersion, editedBy, createdAt };
}

function versionOf({ versions }: Page, version: unknown) {
  // Version 1 is at index 0. A version of 0 or "x" gives index -1 or NaN, finds nothing and is
  // refused.
  return found(versions[Number(version) - 1], 'This page has no such version.');
}
