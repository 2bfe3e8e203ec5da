/*
 * Checks the pure parts of the update in tables: which manifests are accepted, which step an
 * install begins with, and how the labels read. Each row of the first two changes a valid base
 * case, so its outcome comes from the fields it names.
 */
import { formatMB, installedLabel, progressLabel, releaseLabel } from './labels';
import { nextStep, readRelease } from './release';

const release = {
  version: '2.1.0',
  versionCode: 42,
  url: 'https://updates.example/a.apk',
  size: 9,
  sha256: 'ab',
};

// Optional fields of a wrong type are dropped, not refused, so the second row still equals the
// plain release. `JSON.stringify` leaves out an undefined `sha256`, which makes that row a missing
// field.
test.each([
  [{}, true],
  [{ notes: 7, md5: null }, true],
  [{ versionCode: 2.5 }, false],
  [{ versionCode: 0 }, false],
  [{ versionCode: '42' }, false],
  [{ url: 'http://updates.example/a.apk' }, false],
  [{ size: 0 }, false],
  [{ sha256: undefined }, false],
  [{ version: null }, false],
])('a manifest with %j is a release: %s', (changes, valid) =>
  expect(readRelease(JSON.stringify({ ...release, ...changes }))).toEqual(valid ? release : null),
);

const install = (reuse: boolean) => ({ step: 'install', reuse });

// The order of the checks matters: an installed build wins even after a handover. An unknown
// installed build can't count as installed.
test.each([
  [{ installed: 42, handedOver: true }, { step: 'installed' }],
  [{ handedOver: true, downloaded: true }, install(true)],
  [{ handedOver: true }, install(false)],
  [{ guided: true, downloaded: true }, install(true)],
  [{ downloaded: true }, { step: 'permission' }],
  [{ installed: null }, { step: 'permission' }],
])('%j begins with %j', (changes, expected) => {
  const situation = { release, installed: 41, guided: false, downloaded: false, handedOver: false };
  expect(nextStep({ ...situation, ...changes })).toEqual(expected);
});

const MB = 1048576;

test.each([
  [formatMB(MB / 2), '1 MB'],
  [formatMB(-1), '0 MB'],
  [progressLabel(5 * MB, null), '5 MB'],
  [progressLabel(5 * MB, 10 * MB), '5 MB of 10 MB · 50%'],
  [progressLabel(12 * MB, 10 * MB), '12 MB of 10 MB · 100%'],
  [releaseLabel(release, { version: '2.1.0', versionCode: 41 }), '2.1.0 · build 42'],
  [releaseLabel(release, { version: '2.0.0', versionCode: 41 }), '2.1.0'],
  [installedLabel(null, null), 'unknown'],
  [installedLabel('2.0.0', 41), '2.0.0 · build 41'],
])('reads "%s"', (label, expected) => expect(label).toBe(expected));
