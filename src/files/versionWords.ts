/*
 * Puts versions and recorded events into words, as pure functions without state. Values that this
 * app doesn't know must still give a usable text, since a newer server may send them.
 */
import type { FileEvent, FileVersion } from '#/core/records/files';

/** Where a version came from; nothing for a source that only newer servers know. */
export function sourceLine({ source, restoredFrom }: Pick<FileVersion, 'source' | 'restoredFrom'>): string {
  switch (source) {
    case 'original':
      return 'First upload';
    case 'upload':
      return 'New version uploaded';
    case 'agent':
      return 'Made by an agent';
    case 'restore':
      return restoredFrom ? `Restored from version ${restoredFrom}` : 'Restored';
    default:
      // A source added to the type without a case above fails the type check here. At run time an
      // unknown one gives an empty text, which callers must allow for.
      source satisfies never;
      return '';
  }
}

export type VersionState = 'current' | 'kept' | 'deleted' | 'purged';

/** A purged version may still be marked as the current one. */
export function versionState({
  purged,
  deleted,
  current,
}: Pick<FileVersion, 'purged' | 'deleted' | 'current'>): VersionState {
  // The order is the rule: purged beats deleted, and deleted beats current. Asking for current
  // first would present a removed version as the one in use.
  if (purged) return 'purged';
  if (deleted) return 'deleted';
  return current ? 'current' : 'kept';
}

const PHRASES: ReadonlyMap<string, string> = new Map([
  ['version_added', 'added a version'],
  ['version_restored', 'restored a version'],
  ['version_deleted', 'hid a version'],
  ['version_undeleted', 'brought a version back'],
  ['version_purged', 'removed a version for good'],
  ['file_deleted', 'deleted the file'],
  ['file_purged', 'removed the file for good'],
  ['link_created', 'made a public link'],
  ['link_requested', 'asked for a public link'],
  ['link_approved', 'approved a public link'],
  ['link_declined', 'declined a public link'],
  ['link_revoked', 'revoked a public link'],
  ['link_regenerated', 'gave a public link a new address'],
]);

/** "you hid a version (v2): wrong figures" */
export function eventLine(
  { kind, version, reason }: Pick<FileEvent, 'kind' | 'version' | 'reason'>,
  actor: string,
): string {
  const phrase = PHRASES.get(kind) ?? kind.replaceAll('_', ' ');
  // A missing version or reason leaves out its part together with the punctuation: 'link_created'
  // by Ana with neither reads "Ana made a public link".
  return `${actor} ${phrase}${version ? ` (v${version})` : ''}${reason ? `: ${reason}` : ''}`;
}
