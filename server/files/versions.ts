/*
 * Serves a file's version history: reading it, adding a version, restoring an old one, and hiding
 * or unhiding one. Adding and restoring first pass `changeable`, which compares the version the
 * client last saw with the current one, and then go through `add`. That appends the version, notes
 * an event, refreshes the messages that carry the file and tells its readers. Hiding only flips a
 * flag, so numbers and stored bytes stay as they are. Each call answers with the whole history as
 * the calling member may use it.
 */
import { extname } from 'node:path';
import type { FileVersions } from '#/core/records/files';
import type { Member } from '#/core/records/workspace';
import { isAt } from '../conversations/conversations';
import type { Fields } from '../http/fields';
import { badRequest, conflict, forbidden, found, tooBig } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { changed } from '../messages/posting';
import type { Space } from '../state/space';
import { openable, owns, readersOf } from './access';
import { attachmentOf, currentOf, note, type StoredFile, type StoredVersion, storedContent } from './files';

const NOTE_MAX = 500;

export function versionRoutes(all: Router): void {
  const routes = all.needing('files-share');

  routes.member('GET /api/files/:fileId/versions', ({ space, me, params }) =>
    versionsFor(space, openable(space, params.fileId, me), me),
  );

  routes.member('POST /api/files/:fileId/versions', (call) => {
    const { space, me, fields, uploads } = call;
    // Nothing is awaited between this check and `add`, so two calls with the same base version
    // can't both get through.
    const file = changeable(call);
    const upload = found(
      uploads.find(({ field }) => field === 'file'),
      'There is no file in that form.',
    );
    if (upload.bytes.length > (space.record.capabilities.maxUploadBytes ?? 0)) throw tooBig();
    const remark = (fields.optionalText('note') ?? '').trim();
    if (remark.length > NOTE_MAX) throw badRequest(`A note has at most ${NOTE_MAX} characters.`);
    // "IMG_0042.png" is still the poster, while a PDF of it can't be called "poster.png".
    const { name } = currentOf(file);
    // Case doesn't matter, so ".PNG" replaces ".png" under the old name. Two names without an
    // extension count as the same kind, too.
    const sameKind = extname(name).toLowerCase() === extname(upload.name).toLowerCase();
    add(space, file, me, {
      ...storedContent(space, sameKind ? { ...upload, name } : upload),
      source: me.kind === 'agent' ? 'agent' : 'upload',
      note: remark,
    });
    return versionsFor(space, file, me);
  });

  routes.member('POST /api/files/:fileId/versions/:number/restore', (call) => {
    const { space, me } = call;
    const file = changeable(call);
    const { name, contentType, size, url, number, deleted } = versionOf(file, call.params.number);
    if (deleted) throw conflict('That version is hidden. Bring it back first.');
    // The restored version shares the old one's address, and no bytes are copied. Restoring 2 when
    // 4 is current appends 5 with `restoredFrom` 2, and 3 and 4 stay in the history.
    add(space, file, me, {
      ...{ name, contentType, size, url },
      source: 'restore',
      restoredFrom: number,
      note: '',
    });
    return versionsFor(space, file, me);
  });

  routes.member('DELETE /api/files/:fileId/versions/:number', (call) => hide(call, true));
  routes.member('POST /api/files/:fileId/versions/:number/undelete', (call) => hide(call, false));
}

/** The file, when the member may change it and has seen its current version. */
function changeable({ space, me, params, fields }: MemberCall<'fileId'>): StoredFile {
  const file = openable(space, params.fileId, me);
  if (!mayChange(space, file, me)) throw forbidden('Only people of its conversation can change a file.');
  // With version 3 current, a client that still has 2 is refused and has to look at 3 before it
  // saves.
  if (baseOf(fields) !== currentOf(file).number) {
    throw conflict(`Somebody saved version ${currentOf(file).number} meanwhile. Look at it first.`);
  }
  return file;
}

function baseOf(fields: Fields): number {
  // A form sends text and JSON may send a number; both end up as a number. A missing field gives
  // NaN, which equals no version, so leaving it out is refused as a conflict.
  return Number(fields.values.baseVersion);
}

function mayChange(space: Space, file: StoredFile, me: Member): boolean {
  // Clips keep their one version, even for their owner. For other files, the owner may make
  // changes without being in any of the conversations.
  return !file.clip && (owns(space, file, me) || file.places.some(({ roomId }) => isAt(space, roomId, me)));
}

function versionOf({ versions }: StoredFile, number: string): StoredVersion {
  // Compared as text with the number from the path: "2" finds version 2, while "02" finds none.
  return found(
    versions.find((version) => String(version.number) === number),
    "That version doesn't exist.",
  );
}

type NewVersion = Omit<StoredVersion, 'number' | 'createdBy' | 'createdAt' | 'deleted'>;

function add(space: Space, file: StoredFile, me: Member, version: NewVersion): void {
  // Hidden versions stay in the array, so numbers have no gaps and aren't used twice: after 1, 2
  // and 3 comes 4, even if 2 is hidden.
  const number = currentOf(file).number + 1;
  file.versions.push({ ...version, number, createdBy: me.id, createdAt: space.now(), deleted: false });
  note(space, file, {
    kind: version.source === 'restore' ? 'version_restored' : 'version_added',
    actorId: me.id,
    version: number,
  });
  // Messages carry the file as it is now.
  for (const { messageId } of file.places) {
    const message = space.messages.get(messageId ?? '');
    // A place may still be without a message, or its message may no longer carry the file. Both
    // are passed over.
    if (!message?.attachments?.some(({ id }) => id === file.id)) continue;
    // `attachmentOf` reads the current version, so the push above has to come first. Other
    // attachments keep their place and content.
    message.attachments = message.attachments.map((one) => (one.id === file.id ? attachmentOf(file) : one));
    changed(space, message);
  }
  tell(space, file);
}

function hide({ space, me, params }: MemberCall<'fileId' | 'number'>, hidden: boolean): FileVersions {
  const file = openable(space, params.fileId, me);
  // Doesn't go through `changeable`: hiding needs no base version, and being in the conversation
  // isn't enough for it.
  const version = versionOf(file, params.number);
  if (!mayHide(space, file, version, me)) throw forbidden("That version isn't yours to hide.");
  // The current version is found by position alone, so hiding it would leave a hidden one in every
  // message. To hide 3 while it is the newest, restore 2 as version 4, then hide 3.
  if (version === currentOf(file)) throw conflict('Everyone sees that version now. Restore another first.');
  // Asking for the state it already has adds no event and tells nobody, so a repeated call does no
  // harm.
  if (version.deleted !== hidden) {
    version.deleted = hidden;
    const kind = hidden ? 'version_deleted' : 'version_undeleted';
    note(space, file, { kind, actorId: me.id, version: version.number });
    tell(space, file);
  }
  return versionsFor(space, file, me);
}

function mayHide(space: Space, file: StoredFile, { createdBy }: StoredVersion, me: Member): boolean {
  // Someone who added a version may hide that one; the file's owner may hide those of others as
  // well.
  return createdBy === me.id || owns(space, file, me);
}

function versionsFor(space: Space, file: StoredFile, me: Member): FileVersions {
  const current = currentOf(file);
  const canAddVersion = mayChange(space, file, me);
  return {
    current: current.number,
    canAddVersion,
    versions: file.versions.toReversed().map((version) => {
      // The address is taken out of `shown`, or the spread below would hand it out for hidden
      // versions, too.
      const { name: _name, contentType: _type, url, ...shown } = version;
      // With 1 hidden and 3 current, 3 offers no action, 2 can be restored or hidden, and 1 can
      // only be brought back, given the rights for each.
      const canHide = version !== current && mayHide(space, file, version, me);
      return {
        ...shown,
        current: version === current,
        url: version.deleted ? undefined : url,
        canRestore: canAddVersion && !version.deleted && version !== current,
        canDelete: canHide && !version.deleted,
        canUndelete: canHide && version.deleted,
      };
    }),
    events: file.events,
  };
}

function tell(space: Space, file: StoredFile): void {
  space.push({ type: 'file.changed', fileId: file.id, what: 'versions' }, readersOf(space, file));
}
