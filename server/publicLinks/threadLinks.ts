import type { ThreadSharePreview } from '#/core/records/files';
import { badRequest, conflict, forbidden } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { readableMessage } from '../messages/routes';
import { newId, randomText } from '../state/ids';
import { endFrom, refuseOff } from './asked';
import { snapshotOf, threadOf } from './snapshot';
import { linksOf, type ThreadLink } from './store';
import { linkFor, tell } from './view';

export function threadLinkRoutes(all: Router): void {
  const routes = all.needing('files-share');

  routes.member('GET /api/messages/:messageId/share/preview', (call) => previewOf(call));

  routes.member('GET /api/messages/:messageId/public-links', (call) => {
    const { space, me, params } = call;
    const { message } = readableMessage(call, params.messageId);
    return [...linksOf(space).values()]
      .filter((link) => 'rootId' in link && link.rootId === message.id)
      .map((link) => linkFor(space, link, me))
      .reverse();
  });

  routes.member('POST /api/messages/:messageId/public-links', (call) => {
    const { space, me, fields } = call;
    refuseOff(space);
    const snapshot = previewOf(call, fields.text('lastMessageId'));
    if (snapshot.private && !fields.flag('confirmPrivate'))
      throw conflict('This thread is in a private place. Confirm that it may be public.');
    const expiresAt = endFrom(space, fields);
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
      allowDownload: fileIds.length > 0,
      expiresAt,
      createdBy: me.id,
      createdAt: space.now(),
      views: 0,
    };
    linksOf(space).set(link.id, link);
    tell(space, link);
    return linkFor(space, link, me);
  });
}

function previewOf(call: MemberCall<'messageId'>, lastId?: string): ThreadSharePreview {
  const { message, conversation } = readableMessage(call, call.params.messageId);
  if (message.parentId) throw badRequest('Only whole threads can be shared.');
  const thread = threadOf(conversation, message.id, lastId);
  if (thread.length === 0) throw conflict('The thread has changed. Open it again.');
  return snapshotOf(call.space, conversation, thread, call.me);
}
