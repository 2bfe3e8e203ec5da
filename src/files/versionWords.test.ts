/*
 * Pins the wording of record lines and which of a version's marks wins.
 */
import { eventLine, versionState } from './versionWords';

// 'file_moved' has no phrase of its own, so its underscores become spaces and the version still
// follows.
test('what happened to a file, also when only newer servers know it', () => {
  expect(eventLine({ kind: 'version_deleted', version: 2, reason: 'wrong figures' }, 'you')).toBe(
    'you hid a version (v2): wrong figures',
  );
  expect(eventLine({ kind: 'file_moved', version: 3 }, 'Ana')).toBe('Ana file moved (v3)');
});

test('a version that was removed for good may still be marked as hidden or current', () => {
  const version = { current: true, deleted: true };
  expect(versionState({ ...version, purged: { reason: 'asked for' } })).toBe('purged');
  expect(versionState(version)).toBe('deleted');
});
