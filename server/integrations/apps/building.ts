/*
 * Gives agents the routes with which they create an app, replace its draft, propose a version and
 * ask for a move or for archiving. A new draft takes effect at once, while a version goes live
 * from here only as long as the app's standing permission runs; otherwise it waits as an open
 * request. Requests live in the space's maps and name the message whose card shows them, so the
 * message is posted first and the request stored with its id afterwards.
 */
import type { Member } from '#/core/records/workspace';
import { conflict, forbidden, found } from '../../http/refusal';
import type { Router } from '../../http/router';
import { post } from '../../messages/posting';
import { newId } from '../../state/ids';
import type { Conversation, Space } from '../../state/space';
import { type AppVersion, appChanged, appsOf, liveOf, type StoredApp, viewOf } from './apps';
import { cardOf, moveOf, updateCard } from './cards';

/** What agents do with the apps that they build. People decide about it. */
export function buildingRoutes(routes: Router): void {
  routes.member('POST /api/apps', ({ space, me, fields }) => {
    agentsOnly(me);
    const room = roomOf(space, fields.text('roomId'));
    // An app starts as a draft alone: no versions, and nothing live. Its creator is the person
    // named in askedBy, or else the agent's owner, or else the agent itself.
    const app: StoredApp = {
      id: newId('app'),
      name: fields.text('name'),
      description: fields.optionalText('description') ?? '',
      icon: fields.optionalText('icon') ?? undefined,
      roomId: room.record.id,
      agentId: me.id,
      createdBy: fields.optionalText('askedBy') ?? me.agent?.ownerMemberId ?? me.id,
      draft: fields.text('page'),
      versions: [],
      liveId: null,
      pinned: false,
      updatedAt: space.now(),
      archivedAt: null,
      standingUntil: null,
    };
    appsOf(space).apps.set(app.id, app);
    appChanged(space, app);
    const body = `${app.name} is ready to be tried.`;
    post(space, room, { body, authorMemberId: me.id, app: cardOf(app, { card: 'preview' }) });
    return viewOf(space, app, me);
  });

  routes.member('PUT /api/apps/:appId/draft', ({ space, me, params, fields }) => {
    const app = ownApp(space, params.appId, me);
    app.draft = fields.text('page');
    appChanged(space, app);
    return viewOf(space, app, me);
  });

  routes.member('POST /api/apps/:appId/publish-requests', ({ space, me, params, fields }) => {
    const app = ownApp(space, params.appId, me);
    // Compares the two pages as text. With nothing live the left side is undefined, so a first
    // version gets through.
    if (liveOf(app)?.page === app.draft) throw conflict('The draft is live already.');
    // Versions are only ever appended, so the length gives the next number: with two stored, the
    // new one is 3. It takes the page as it is now, and later changes to the draft don't reach it.
    const version: AppVersion = { id: newId('version'), number: app.versions.length + 1, page: app.draft };
    app.versions.push(version);
    const room = roomOf(space, app.roomId);
    const note = fields.optionalText('note');
    const card = { number: version.number, versionId: version.id, note, externalHosts: hostsIn(app.draft) };
    // Both times are compared as text, which puts them in order as long as space.now() has the ISO
    // form in which standingUntil is stored.
    const mayPublish = Boolean(app.standingUntil && app.standingUntil > space.now());
    if (mayPublish) {
      app.liveId = version.id;
      const body = `${app.name} has a new version.`;
      post(space, room, { body, authorMemberId: me.id, app: cardOf(app, { card: 'published', ...card }) });
    } else {
      // This has to come before the new request is stored, or that one would be marked as replaced
      // too. It leaves an app with one open request at most, which is why viewOf can take the
      // first that it finds.
      replaceRequests(space, app);
      // The card needs the request's id and the request needs the message's id, so the request's
      // id is made before the message is posted.
      const id = newId('publish');
      const { id: messageId } = post(space, room, {
        body: `A new version of ${app.name} is ready.`,
        authorMemberId: me.id,
        app: cardOf(app, { card: 'publish_request', status: 'open', requestId: id, ...card }),
      });
      appsOf(space).publishing.set(id, {
        id,
        appId: app.id,
        versionId: version.id,
        messageId,
        status: 'open',
      });
    }
    appChanged(space, app);
    return viewOf(space, app, me);
  });

  /** Without a room it is to be archived. */
  routes.member('POST /api/apps/:appId/move-requests', ({ space, me, params, fields }) => {
    const app = ownApp(space, params.appId, me);
    const roomId = fields.optionalText('roomId');
    // An unknown room is refused by roomOf, while a missing one passes through and stands for
    // archiving.
    const toRoomId = roomId && roomOf(space, roomId).record.id;
    if (toRoomId === app.roomId) throw conflict(`${app.name} is there already.`);
    // Earlier move requests are deleted, not just marked, so a late decision on one finds nothing
    // and is told that a newer request took its place. A Map allows deleting the current entry
    // during the walk.
    for (const { id, appId, messageId } of appsOf(space).moving.values()) {
      if (appId !== app.id) continue;
      appsOf(space).moving.delete(id);
      updateCard(space, messageId, ({ move }) => ({ move: move && { ...move, status: 'replaced' } }));
    }
    const id = newId('move');
    const move = moveOf(space, app, toRoomId, {
      requestId: id,
      requesterId: fields.text('askedBy'),
      why: fields.optionalText('why'),
    });
    const { id: messageId } = post(space, roomOf(space, app.roomId), {
      body: '',
      authorMemberId: me.id,
      app: cardOf(app, { card: toRoomId ? 'move_request' : 'archive_request', move }),
    });
    appsOf(space).moving.set(id, { id, appId: app.id, messageId, toRoomId });
    return { requestId: id };
  });
}

function agentsOnly(me: Member): void {
  if (me.kind !== 'agent') throw forbidden('Agents build apps. Ask one in a conversation.');
}

/**
 * A missing app, an archived one and another agent's all get the same answer, so an agent doesn't
 * learn which it was.
 */
function ownApp(space: Space, id: string, me: Member): StoredApp {
  agentsOnly(me);
  const app = appsOf(space).apps.get(id);
  return found(app?.agentId === me.id && !app.archivedAt ? app : null, 'That app is gone, or not yours.');
}

function roomOf(space: Space, id: string): Conversation {
  return found(space.conversations.get(id), 'That conversation is gone.');
}

/**
 * Replaced requests stay in the map with their new status, so whoever still answers an old card
 * gets a conflict.
 */
function replaceRequests(space: Space, app: StoredApp): void {
  for (const request of appsOf(space).publishing.values()) {
    if (request.appId !== app.id || request.status !== 'open') continue;
    request.status = 'replaced';
    updateCard(space, request.messageId, () => ({ status: 'replaced' }));
  }
}

/** The sites that a page's code mentions. */
function hostsIn(page: string): string[] {
  // A match ends at the first character that can't be in a host's name, so ports and paths fall
  // away. The Set keeps each host once, in the order of first mention.
  return [...new Set([...page.matchAll(/https?:\/\/([\w.-]+)/g)].map(([, host = '']) => host))];
}
