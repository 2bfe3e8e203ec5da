import type { WorkspaceFile } from '#/core/records/files';
import type { Attachment, Clip, MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { isIn } from '../conversations/conversations';
import type { Upload } from '../http/body';
import { conflict, forbidden, found } from '../http/refusal';
import { changed } from '../messages/posting';
import { newId } from '../state/ids';
import { type Conversation, perSpace, type Space } from '../state/space';
import { removeBytes, storeBytes } from './store';

/** An upload as the workspace keeps it. Messages refer to it by id, one or several. */
export interface StoredFile {
  id: string;
  name: string;
  size: number;
  contentType: string;
  createdAt: string;
  uploadedBy: string;
  /** Where it was shared first, and then again. */
  roomIds: string[];
  messageId: string | null;
  threadRootId: string | null;
  url: string;
  clip: Clip | null;
  version: number;
  viewedAt: Map<string, string>;
}

export const filesOf = perSpace(() => new Map<string, StoredFile>());

const NO_FILE = "That file was deleted, or you can't see it.";

export function storeFile(
  space: Space,
  upload: Pick<Upload, 'name' | 'contentType' | 'bytes'>,
  fields: Pick<StoredFile, 'uploadedBy' | 'createdAt'> & { roomId: string; clip?: Clip | null; id?: string },
): StoredFile {
  const file: StoredFile = {
    id: fields.id ?? newId('file'),
    name: upload.name,
    size: upload.bytes.length,
    contentType: upload.contentType,
    createdAt: fields.createdAt,
    uploadedBy: fields.uploadedBy,
    roomIds: [fields.roomId],
    messageId: null,
    threadRootId: null,
    url: storeBytes(space.world, upload),
    clip: fields.clip ?? null,
    version: 1,
    viewedAt: new Map([[fields.uploadedBy, fields.createdAt]]),
  };
  filesOf(space).set(file.id, file);
  return file;
}

export function attachmentOf({ id, name, url, size, contentType, clip }: StoredFile): Attachment {
  return { id, name, url, size, contentType, clip };
}

/** Notes which message carries the files that were uploaded for it. */
export function bind(files: StoredFile[], message: MessageRecord): void {
  for (const file of files) {
    file.messageId ??= message.id;
    file.threadRootId ??= message.parentId;
  }
}

/** Files of public rooms are open to the whole workspace, all others to the people of their place. */
export function canOpen(space: Space, file: StoredFile, me: Member): boolean {
  return file.roomIds.some((id) => {
    const conversation = space.conversations.get(id);
    return conversation !== undefined && (isIn(conversation, me.id) || isOpen(conversation));
  });
}

function isOpen({ record }: Conversation): boolean {
  return record.kind === 'room' && !record.private;
}

export function openable(space: Space, id: string, me: Member): StoredFile {
  const file = filesOf(space).get(id);
  return found(file && canOpen(space, file, me) ? file : null, NO_FILE);
}

export function canDeleteFile(space: Space, file: StoredFile, me: Member): boolean {
  return file.uploadedBy === me.id || space.members.get(file.uploadedBy)?.agent?.ownerMemberId === me.id;
}

function canShare(space: Space, file: StoredFile, me: Member): boolean {
  if (canDeleteFile(space, file, me)) return true;
  return file.roomIds.some((id) => {
    const conversation = space.conversations.get(id);
    return conversation !== undefined && isOpen(conversation);
  });
}

/** A file as one member sees it. */
export function fileFor(space: Space, file: StoredFile, me: Member): WorkspaceFile {
  const { id, name, size, contentType, createdAt, uploadedBy, messageId, threadRootId, url, version } = file;
  const [roomId = ''] = file.roomIds;
  return {
    id,
    name,
    size,
    contentType,
    createdAt,
    uploadedBy,
    roomId,
    messageId,
    threadRootId,
    url,
    ...(contentType.startsWith('image/') ? { thumbnailUrl: url } : {}),
    viewedAt: file.viewedAt.get(me.id) ?? null,
    ...(file.clip ? { clip: { kind: file.clip.kind, transcript: file.clip.transcript ?? null } } : {}),
    version,
    canShare: canShare(space, file, me),
    canDelete: canDeleteFile(space, file, me),
  };
}

/**
 * Files that are shared again in another conversation. When that shows a private file to more people,
 * its owner has to say yes first, and nobody else may.
 */
export function shareAgain(
  space: Space,
  ids: string[],
  to: Conversation,
  me: Member,
  confirmed: boolean,
): StoredFile[] {
  const files = ids.map((id) => openable(space, id, me));
  for (const file of files) {
    const wider = !isOpenTo(space, file, to);
    if (wider && !canShare(space, file, me))
      throw forbidden(`${file.name} is private and isn't yours to share.`);
    if (wider && !confirmed)
      throw conflict(`${file.name} was private until now. Everyone here could open it.`);
  }
  for (const file of files) file.roomIds = [...new Set([...file.roomIds, to.record.id])];
  return files;
}

/** Whether everybody in a conversation can open the file already. */
function isOpenTo(space: Space, file: StoredFile, { record }: Conversation): boolean {
  const readers = file.roomIds.flatMap((id) => space.conversations.get(id) ?? []);
  return readers.some((place) => isOpen(place) || record.memberIds.every((id) => isIn(place, id)));
}

/** Deletes a file everywhere. Messages that carried it say that one was removed. */
export function deleteFile(space: Space, file: StoredFile): void {
  forget(space, file);
  for (const message of space.messages.values()) {
    const kept = message.attachments?.filter(({ id }) => id !== file.id) ?? [];
    if (kept.length === (message.attachments?.length ?? 0)) continue;
    message.attachments = kept;
    message.filesRemoved = (message.filesRemoved ?? 0) + 1;
    changed(space, message);
  }
}

/** The files that go with a deleted message, or with a deleted conversation. */
export function removeFilesOf(space: Space, message: MessageRecord): void {
  for (const file of filesOf(space).values()) if (file.messageId === message.id) deleteFile(space, file);
}

export function removeFilesIn(space: Space, roomId: string): void {
  for (const file of filesOf(space).values()) if (file.roomIds[0] === roomId) deleteFile(space, file);
}

function forget(space: Space, file: StoredFile): void {
  filesOf(space).delete(file.id);
  removeBytes(space.world, file.url);
  space.push({ type: 'file.removed', fileId: file.id });
}
