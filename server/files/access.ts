import type { WorkspaceFile } from '#/core/records/files';
import type { Member } from '#/core/records/workspace';
import { isIn } from '../conversations/conversations';
import { found } from '../http/refusal';
import { workingLinksTo } from '../publicLinks/store';
import type { Conversation, Space } from '../state/space';
import { currentOf, filesOf, type StoredFile } from './files';

/**
 * The places at which a member can open a file: first those that they are in, and of these the ones that are
 * open to the whole workspace. A file of a public room is open to everyone, any other to the people of its
 * conversation and to the agents that could already read there when it was shared.
 */
export function placesFor(space: Space, file: StoredFile, me: Member): StoredFile['places'] {
  const own = ownPlacesFor(space, file, me);
  const isOpenPlace = ({ roomId }: { roomId: string }) => isOpenRoom(space, roomId);
  return [
    ...own.filter(isOpenPlace),
    ...own.filter((place) => !isOpenPlace(place)),
    ...file.places.filter((place) => isOpenPlace(place) && !own.includes(place)),
  ];
}

/** The places of a file that a member is in. */
export function ownPlacesFor(space: Space, file: StoredFile, me: Member): StoredFile['places'] {
  return file.places.filter(({ roomId }) => {
    const conversation = space.conversations.get(roomId);
    return conversation && (isIn(conversation, me.id) || reads(conversation, file, me));
  });
}

function reads({ record }: Conversation, { createdAt }: StoredFile, { id }: Member): boolean {
  return (
    record.agentId === id ||
    record.agents.some(({ memberId, visibleFrom }) => memberId === id && (visibleFrom ?? '') <= createdAt)
  );
}

export function isOpen({ record }: Conversation): boolean {
  return record.kind === 'room' && !record.private;
}

function isOpenRoom(space: Space, roomId: string): boolean {
  const conversation = space.conversations.get(roomId);
  return conversation !== undefined && isOpen(conversation);
}

/** Whether everyone in the workspace can open a file. */
export function isPublic(space: Space, { places }: StoredFile): boolean {
  return places.some(({ roomId }) => isOpenRoom(space, roomId));
}

/** The members who hear of changes to a file; undefined for everybody. */
export function readersOf(space: Space, file: StoredFile): string[] | undefined {
  if (isPublic(space, file)) return undefined;
  return file.places.flatMap(({ roomId }) => space.conversations.get(roomId)?.record.memberIds ?? []);
}

export function openable(space: Space, id: string, me: Member): StoredFile {
  const file = filesOf(space).get(id);
  return found(
    file && placesFor(space, file, me).length > 0 ? file : null,
    "That file was deleted, or you can't see it.",
  );
}

/** Whoever shared a file, and the owner of an agent that did. */
export function owns(space: Space, { uploadedBy }: StoredFile, me: Member): boolean {
  return uploadedBy === me.id || space.members.get(uploadedBy)?.agent?.ownerMemberId === me.id;
}

export function canShare(space: Space, file: StoredFile, me: Member): boolean {
  return owns(space, file, me) || isPublic(space, file);
}

/** A file as one member sees it. */
export function fileFor(space: Space, file: StoredFile, me: Member): WorkspaceFile {
  const { id, createdAt, uploadedBy, clip, comments, viewedAt } = file;
  const { name, size, contentType, url, number } = currentOf(file);
  const [place] = placesFor(space, file, me);
  return {
    id,
    name,
    size,
    contentType,
    createdAt,
    uploadedBy,
    roomId: place?.roomId ?? '',
    messageId: place?.messageId ?? null,
    threadRootId: place?.threadRootId ?? null,
    url,
    ...(contentType.startsWith('image/') ? { thumbnailUrl: url } : {}),
    viewedAt: viewedAt.get(me.id) ?? null,
    ...(clip ? { clip: { kind: clip.kind, transcript: clip.transcript ?? null } } : {}),
    comments: comments.length,
    version: number,
    publicLinks: workingLinksTo(space, id).length,
    canShare: canShare(space, file, me),
    canDelete: owns(space, file, me),
  };
}
