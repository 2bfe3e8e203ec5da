import type { PublicLink } from '#/core/records/files';
import { readable } from '../conversations/conversations';
import { openable } from '../files/access';
import { note } from '../files/files';
import { conflict, forbidden, found } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { changed } from '../messages/posting';
import { randomText } from '../state/ids';
import { endFrom, refuseOff } from './asked';
import { confirmPrivate } from './fileLinks';
import { type FileLink, linksOf, type StoredLink, statusOf } from './store';
import { canDecide, canManage, linkFor, tell } from './view';

type LinkCall = MemberCall<'linkId'>;

/** What is done with a link, whatever it leads to. */
export function linkRoutes(all: Router): void {
  const routes = all.needing('files-share');

  routes.member('GET /api/public-links/:linkId', (call) => linkFor(call.space, readableLink(call), call.me));

  routes.member('POST /api/public-links/:linkId/revoke', (call) => {
    const link = managedLink(call);
    // Once a link is over, it stays what it was.
    if (statusOf(call.space, link) !== 'active') return linkFor(call.space, link, call.me);
    link.revokedBy = call.me.id;
    return done(call, link, 'link_revoked');
  });

  routes.member('POST /api/public-links/:linkId/regenerate', (call) => {
    const link = managedLink(call);
    if (statusOf(call.space, link) !== 'active') throw conflict("That link doesn't work any more.");
    link.key = randomText(24);
    return done(call, link, 'link_regenerated');
  });

  routes.member('POST /api/public-links/:linkId/approve', (call) => {
    const { space, me, fields } = call;
    refuseOff(space);
    const { link, request } = undecided(call);
    confirmPrivate(space, openable(space, link.fileId, me), fields);
    link.expiresAt = endFrom(space, fields);
    link.allowDownload = fields.flag('allowDownload');
    request.decidedBy = me.id;
    return done(call, link, 'link_approved');
  });

  routes.member('POST /api/public-links/:linkId/decline', (call) => {
    const { link, request } = undecided(call);
    Object.assign(request, { decidedBy: call.me.id, declined: true });
    return done(call, link, 'link_declined');
  });
}

function readableLink({ space, me, params }: LinkCall): StoredLink {
  const link = found(linksOf(space).get(params.linkId), "That link doesn't exist any more.");
  if ('fileId' in link) openable(space, link.fileId, me);
  else readable(space, link.roomId, me);
  return link;
}

function managedLink(call: LinkCall): StoredLink {
  const link = readableLink(call);
  if (!canManage(call.space, link, call.me)) throw forbidden("That link isn't yours to change.");
  return link;
}

function undecided(call: LinkCall): { link: FileLink; request: NonNullable<FileLink['request']> } {
  const link = readableLink(call);
  if (!('fileId' in link) || !link.request || statusOf(call.space, link) !== 'pending') {
    throw conflict('That was decided already.');
  }
  if (!canDecide(call.space, link, call.me)) throw forbidden('Only who shared the file can decide.');
  return { link, request: link.request };
}

/** Puts down what was done, and tells everyone whom it concerns. */
function done({ space, me }: LinkCall, link: StoredLink, kind: string): PublicLink {
  if ('fileId' in link) {
    note(space, openable(space, link.fileId, me), { kind, actorId: me.id, version: link.version });
    const message = space.messages.get(link.request?.messageId ?? '');
    if (message?.system) {
      message.system = { ...message.system, linkStatus: statusOf(space, link) };
      changed(space, message);
    }
  }
  tell(space, link);
  return linkFor(space, link, me);
}
