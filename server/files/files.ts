/*
 * Keeps each space's files in a map by id and builds the records that listing, sharing, versions
 * and removal work on. An upload's bytes go to the blob store, and the record holds their address
 * inside version 1. The uploading call then posts a message with what `attachmentOf` gives and
 * passes that message to `bind`, because its id doesn't exist when the file is stored. Later
 * versions are appended to the same record, so the end of `versions` decides what everyone sees.
 */
import type { FileEvent, FileVersion } from '#/core/records/files';
import type { Attachment, Clip, MessageRecord } from '#/core/records/messages';
import type { Upload } from '../http/body';
import { newId } from '../state/ids';
import { perSpace, type Space } from '../state/space';
import { storeBytes } from './store';

/** A message that carries a file. It has none while the upload is under way. */
interface Place {
  roomId: string;
  messageId: string | null;
  threadRootId: string | null;
}

export interface StoredVersion extends Pick<FileVersion, 'number' | 'source' | 'restoredFrom' | 'note'> {
  name: string;
  contentType: string;
  size: number;
  url: string;
  createdBy: string;
  createdAt: string;
  deleted: boolean;
}

export interface StoredComment {
  id: string;
  authorId: string;
  createdAt: string;
  version: number;
  body: string;
}

/** A file as the workspace keeps it. Messages refer to it by id, one or several. */
export interface StoredFile {
  id: string;
  createdAt: string;
  uploadedBy: string;
  /** Where it was shared first, and then again. */
  places: Place[];
  clip: Clip | null;
  /** Oldest first. Everyone sees the last one. */
  versions: [StoredVersion, ...StoredVersion[]];
  comments: StoredComment[];
  /** Newest first. */
  events: FileEvent[];
  /**
   * By member id, the time of the latest view. Someone without an entry sorts the file last when
   * listing by views.
   */
  viewedAt: Map<string, string>;
}

export const filesOf = perSpace(() => new Map<string, StoredFile>());

export function storeFile(
  space: Space,
  upload: Pick<Upload, 'name' | 'contentType' | 'bytes'>,
  fields: Pick<StoredFile, 'uploadedBy' | 'createdAt'> & { roomId: string; clip?: Clip | null; id?: string },
): StoredFile {
  const { uploadedBy, createdAt, roomId, clip = null, id = newId('file') } = fields;
  // Decided once, at upload. An uploader who isn't among the members counts as a person.
  const byAgent = space.members.get(uploadedBy)?.kind === 'agent';
  const file: StoredFile = {
    id,
    createdAt,
    uploadedBy,
    places: [{ roomId, messageId: null, threadRootId: null }],
    clip,
    versions: [
      {
        ...storedContent(space, upload),
        number: 1,
        source: byAgent ? 'agent' : 'original',
        createdBy: uploadedBy,
        createdAt,
        note: '',
        deleted: false,
      },
    ],
    comments: [],
    events: [],
    viewedAt: new Map([[uploadedBy, createdAt]]),
  };
  filesOf(space).set(file.id, file);
  return file;
}

export function storedContent(space: Space, upload: Pick<Upload, 'name' | 'contentType' | 'bytes'>) {
  const { name, contentType, bytes } = upload;
  return {
    name,
    contentType,
    size: bytes.length,
    url: storeBytes(space.world, { name, contentType, bytes }),
  };
}

/**
 * `hide` refuses the last version and new ones start out undeleted, so both keep a hidden version
 * from becoming the current one.
 */
export function currentOf({ versions }: StoredFile): StoredVersion {
  return versions.at(-1) ?? versions[0];
}

export function attachmentOf(file: StoredFile): Attachment {
  const { name, url, size, contentType } = currentOf(file);
  return { id: file.id, name, url, size, contentType, clip: file.clip };
}

/** Notes which message carries the files. */
export function bind(files: StoredFile[], { id, roomId, parentId }: MessageRecord): void {
  for (const file of files) {
    const known = file.places.filter(({ messageId }) => messageId !== null);
    // Drops the placeholder from `storeFile` and keeps earlier shares: a new file's places go from
    // [null] to [m1], and sharing it again gives [m1, m2].
    file.places = [...known, { roomId, messageId: id, threadRootId: parentId }];
  }
}

/** Puts down what somebody did with a file. */
export function note(space: Space, file: StoredFile, event: Omit<FileEvent, 'id' | 'at'>): void {
  // Goes in front, as `events` runs from newest to oldest.
  file.events.unshift({ id: newId('event'), at: space.now(), ...event });
}
