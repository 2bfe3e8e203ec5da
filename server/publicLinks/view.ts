import type { PublicLink } from '#/core/records/files';
import type { Member } from '#/core/records/workspace';
import { owns, readersOf } from '../files/access';
import { filesOf } from '../files/files';
import type { Space } from '../state/space';
import { type FileLink, type StoredLink, statusOf, type ThreadLink, works } from './store';

/** A link as one member sees it. */
export function linkFor(space: Space, link: StoredLink, me: Member): PublicLink {
  const { id, key, expiresAt, allowDownload, views, revokedBy, createdAt } = link;
  return {
    id,
    ...('fileId' in link ? shownFile(space, link, me) : shownThread(link)),
    status: statusOf(space, link),
    paused: !space.record.capabilities.publicLinks,
    expiresAt,
    allowDownload,
    views,
    url: works(space, link) ? `${space.world.origin()}/public/${key}` : undefined,
    canManage: canManage(space, link, me),
    revokedBy,
    createdAt,
  };
}

function shownThread({ snapshot }: ThreadLink) {
  return { name: snapshot.title, version: 1, size: null, canDecide: false };
}

function shownFile(space: Space, link: FileLink, me: Member) {
  const { fileId, version, request, createdBy } = link;
  const file = filesOf(space).get(fileId);
  const shown = file?.versions.find(({ number }) => number === version);
  return {
    fileId,
    name: shown?.name ?? '',
    version,
    size: shown?.size ?? null,
    canDecide: canDecide(space, link, me),
    ...(request && {
      requestedByAgent: createdBy,
      requestedDays: request.days,
      requestReason: request.reason,
      decidedBy: request.decidedBy,
    }),
  };
}

/** Whoever made a link or let an agent have it, whoever shared the file, and workspace owners. */
export function canManage(space: Space, link: StoredLink, me: Member): boolean {
  const file = 'fileId' in link ? filesOf(space).get(link.fileId) : undefined;
  return link.createdBy === me.id || me.role === 'owner' || (file !== undefined && owns(space, file, me));
}

/** An agent's request is up to whoever shared the file. */
export function canDecide(space: Space, link: FileLink, me: Member): boolean {
  const file = filesOf(space).get(link.fileId);
  return statusOf(space, link) === 'pending' && file !== undefined && owns(space, file, me);
}

/** Tells everyone who can see the thread or the file that its links changed. */
export function tell(space: Space, link: StoredLink): void {
  if ('rootId' in link) {
    const people = space.conversations.get(link.roomId)?.record.memberIds ?? [];
    space.push({ type: 'links.changed', threadRootId: link.rootId }, people);
    return;
  }
  const file = filesOf(space).get(link.fileId);
  if (file) space.push({ type: 'links.changed', fileId: file.id }, readersOf(space, file));
}
