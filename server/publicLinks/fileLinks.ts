import type { Member } from '#/core/records/workspace';
import { canShare, isPublic, openable, placesFor } from '../files/access';
import { currentOf, note, type StoredFile, type StoredVersion } from '../files/files';
import type { Fields } from '../http/fields';
import { badRequest, conflict, forbidden, found } from '../http/refusal';
import type { Router } from '../http/router';
import { postSystem } from '../messages/posting';
import { newId, randomText } from '../state/ids';
import type { Space } from '../state/space';
import { endFrom, refuseOff } from './asked';
import { type FileLink, linksOf, linksTo } from './store';
import { linkFor, tell } from './view';

const USUAL_DAYS = 7;

export function fileLinkRoutes(all: Router): void {
  const routes = all.needing('files-share');

  routes.member('GET /api/files/:fileId/public-links', ({ space, me, params }) =>
    linksTo(space, openable(space, params.fileId, me).id)
      .map((link) => linkFor(space, link, me))
      .reverse(),
  );

  routes.member('POST /api/files/:fileId/public-links', ({ space, me, params, fields }) => {
    refuseOff(space);
    const file = openable(space, params.fileId, me);
    const version = versionFrom(file, fields);
    // What an agent asks for is up to a person.
    if (me.kind === 'agent') return linkFor(space, request(space, file, version, me, fields), me);
    if (!canShare(space, file, me)) throw forbidden(`${version.name} is private and isn't yours to share.`);
    confirmPrivate(space, file, fields);
    const link = { ...newLink(space, file, version, me, fields), expiresAt: endFrom(space, fields) };
    linksOf(space).set(link.id, link);
    note(space, file, { kind: 'link_created', actorId: me.id, version: version.number });
    tell(space, link);
    return linkFor(space, link, me);
  });
}

function versionFrom(file: StoredFile, { values }: Fields): StoredVersion {
  const wanted = values.version === undefined ? currentOf(file).number : Number(values.version);
  const version = file.versions.find(({ number, deleted }) => number === wanted && !deleted);
  return found(version, "That version doesn't exist any more.");
}

/** Nothing leaves a private place by accident. */
export function confirmPrivate(space: Space, file: StoredFile, fields: Fields): void {
  if (isPublic(space, file) || fields.flag('confirmPrivate')) return;
  throw conflict(
    `${currentOf(file).name} is in a private place. A public link shows it to anyone who has the address.`,
  );
}

function newLink(
  space: Space,
  { id: fileId }: StoredFile,
  { number }: StoredVersion,
  by: Member,
  fields: Fields,
): FileLink {
  return {
    id: newId('link'),
    key: randomText(24),
    fileId,
    version: number,
    expiresAt: null,
    allowDownload: fields.flag('allowDownload'),
    createdBy: by.id,
    createdAt: space.now(),
    views: 0,
  };
}

/** Asks in the file's conversation whether it may be public. */
function request(
  space: Space,
  file: StoredFile,
  version: StoredVersion,
  agent: Member,
  fields: Fields,
): FileLink {
  const days = Number(fields.values.days ?? USUAL_DAYS);
  if (!Number.isInteger(days) || days < 1) throw badRequest('For how many days?');
  const link = newLink(space, file, version, agent, fields);
  const [place] = placesFor(space, file, agent);
  const conversation = found(space.conversations.get(place?.roomId ?? ''), 'Its conversation is gone.');
  const message = postSystem(
    space,
    conversation,
    {
      event: 'public_link_request',
      actorId: agent.id,
      agentId: agent.id,
      linkId: link.id,
      linkStatus: 'pending',
    },
    `${agent.displayName} asks to share ${version.name} publicly`,
  );
  link.request = { days, reason: fields.optionalText('reason') ?? '', messageId: message.id };
  linksOf(space).set(link.id, link);
  note(space, file, { kind: 'link_requested', actorId: agent.id, version: version.number });
  tell(space, link);
  return link;
}
