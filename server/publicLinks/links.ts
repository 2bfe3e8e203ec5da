import type { PublicLink, ThreadSharePreview } from '#/core/records/files';
import type { Member } from '#/core/records/workspace';
import { readable } from '../conversations/conversations';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { readableMessage } from '../messages/routes';
import { newId, randomText } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { snapshotOf, threadOf } from './snapshot';

/** A link to a thread, with the thread as it was when the link was made. */
export interface ThreadLink {
  id: string;
  /** The end of its address, which nobody can guess. */
  key: string;
  rootId: string;
  roomId: string;
  snapshot: ThreadSharePreview;
  fileIds: string[];
  expiresAt: string | null;
  createdBy: string;
  createdAt: string;
  revokedBy?: string;
  views: number;
}

export const linksOf = perSpace(() => new Map<string, ThreadLink>());

export function publicLinkRoutes(all: Router): void {
  const routes = all.needing('files-share');

  routes.member('GET /api/messages/:messageId/share/preview', (call) => previewOf(call));

  routes.member('GET /api/messages/:messageId/public-links', (call) => {
    const { message } = readableMessage(call, call.params.messageId);
    return [...linksOf(call.space).values()]
      .filter(({ rootId }) => rootId === message.id)
      .map((link) => viewOf(call.space, link, call.me))
      .reverse();
  });

  routes.member('POST /api/messages/:messageId/public-links', (call) => {
    const { space, me, fields } = call;
    if (!space.record.capabilities.publicLinks) throw conflict('Public links are off in this workspace.');
    const snapshot = previewOf(call, fields.text('lastMessageId'));
    if (snapshot.private && !fields.flag('confirmPrivate'))
      throw conflict('This thread is in a private place. Confirm that it may be public.');
    const expiresAt = fields.time('expiresAt');
    if (expiresAt && expiresAt <= space.now()) throw badRequest('That time has passed.');
    const fileIds = fields.ids('fileIds');
    const files = snapshot.messages.flatMap((message) => message.files);
    if (fileIds.some((id) => !files.some((file) => file.id === id)))
      throw forbidden("One of the files isn't yours to share.");

    const { message } = readableMessage(call, call.params.messageId);
    const link: ThreadLink = {
      id: newId('link'),
      key: randomText(24),
      rootId: message.id,
      roomId: message.roomId,
      snapshot,
      fileIds,
      expiresAt,
      createdBy: me.id,
      createdAt: space.now(),
      views: 0,
    };
    linksOf(space).set(link.id, link);
    changed(space, link);
    return viewOf(space, link, me);
  });

  routes.member('POST /api/public-links/:linkId/revoke', ({ space, me, params }) => {
    const link = found(linksOf(space).get(params.linkId), "That link doesn't exist.");
    readable(space, link.roomId, me);
    if (!canManage(link, me)) throw forbidden('Only who made a link and workspace owners can revoke it.');
    link.revokedBy ??= me.id;
    changed(space, link);
    return viewOf(space, link, me);
  });
}

function previewOf(call: MemberCall<'messageId'>, lastId?: string): ThreadSharePreview {
  const { message, conversation } = readableMessage(call, call.params.messageId);
  if (message.parentId) throw badRequest('Only whole threads can be shared.');
  const thread = threadOf(conversation, message.id, lastId);
  if (thread.length === 0) throw conflict('The thread has changed. Open it again.');
  return snapshotOf(call.space, conversation, thread, call.me);
}

export function works(space: Space, { revokedBy, expiresAt }: ThreadLink): boolean {
  const expired = expiresAt !== null && expiresAt <= space.now();
  return !revokedBy && !expired && Boolean(space.record.capabilities.publicLinks);
}

function canManage(link: ThreadLink, me: Member): boolean {
  return link.createdBy === me.id || me.role === 'owner';
}

function viewOf(space: Space, link: ThreadLink, me: Member): PublicLink {
  const { id, key, snapshot, fileIds, expiresAt, revokedBy, views, createdAt } = link;
  const expired = expiresAt !== null && expiresAt <= space.now();
  return {
    id,
    name: snapshot.title,
    version: 1,
    size: null,
    status: revokedBy ? 'revoked' : expired ? 'expired' : 'active',
    paused: !space.record.capabilities.publicLinks,
    expiresAt,
    allowDownload: fileIds.length > 0,
    views,
    url: works(space, link) ? `${space.world.origin()}/public/${key}` : undefined,
    canManage: canManage(link, me),
    canDecide: false,
    revokedBy,
    createdAt,
  };
}

/** Tells everyone who can see the thread that its links changed. */
export function changed(space: Space, { rootId, roomId }: ThreadLink): void {
  const people = space.conversations.get(roomId)?.record.memberIds ?? [];
  space.push({ type: 'links.changed', threadRootId: rootId }, people);
}
