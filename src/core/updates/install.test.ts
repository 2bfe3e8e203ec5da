/*
 * Drives the install flow against fakes that share one object, `phone`. Nothing there ends by
 * itself: a test finishes the download, returns from the settings or brings the app to the front
 * by hand, then awaits `settled` before it looks at the outcome. `start` stands for a new process,
 * so whatever passes from one start to the next goes through `phone.kept`.
 */
import type { CachedFile, Download, DownloadProgress } from '#/platform/types';

// Build 41 is older than the release's 42 and high enough to install packages in the app; with a
// host set, the state starts as "idle" instead of "off".
jest.mock('#/platform/device', () => ({
  nativeBuild: '41',
  updateHost: 'updates.example',
  applicationId: 'app.wickloft',
}));
jest.mock('#/platform/browser', () => ({ openAddress: jest.fn() }));

const SHA256 = 'c0ffee';
const phone = {
  file: null as (CachedFile & { sha256: string }) | null,
  downloads: [] as { report: DownloadProgress; end(sha256: string | null): void }[],
  installed: [] as string[],
  /** What outlives the app's process. */
  kept: {} as Record<string, string | null>,
  backFromSettings: () => {},
  away: false,
  comeBack: () => {},
};

jest.mock('../session/preferences', () => ({
  readPref: (name: string) => phone.kept[name] ?? null,
  writePref(name: string, value: string | null) {
    phone.kept[name] = value;
  },
}));
jest.mock('#/platform/appState', () => ({
  isForeground: () => !phone.away,
  untilInFront: () =>
    new Promise<void>((resolve) => {
      phone.comeBack = () => {
        phone.away = false;
        resolve();
      };
      if (!phone.away) resolve();
    }),
}));
jest.mock('#/platform/files', () => ({
  cachedFile: () => phone.file,
  deleteCachedFile: () => {
    phone.file = null;
  },
  // The algorithm is ignored: the release below has no `md5`, so only SHA-256 is asked for.
  hashFile: async () => phone.file?.sha256,
  download(_url: string, _names: string[], report: DownloadProgress): Download {
    const done = new Promise<CachedFile | null>((resolve) => {
      phone.downloads.push({
        report,
        // The size equals the release's, so the hash alone decides whether the package is
        // accepted. Null ends the download without a file.
        end(sha256) {
          phone.file = sha256 ? { uri: 'file:///a.apk', size: 9, sha256 } : null;
          resolve(phone.file);
        },
      });
    });
    // Cancelling doesn't end the fake download, so a test can still let it report afterwards.
    return { done, cancel: () => {} };
  },
}));
jest.mock('#/platform/packages', () => ({
  openInstaller: async (uri: string) => phone.installed.push(uri),
  openInstallPermission: () =>
    new Promise((resolve) => {
      phone.backFromSettings = () => resolve(undefined);
    }),
}));

const release = {
  version: '2.1.0',
  versionCode: 42,
  url: 'https://updates.example/a.apk',
  size: 9,
  sha256: SHA256,
};

// The app watches the installer for a moment longer than a test lasts.
jest.useFakeTimers({ doNotFake: ['setImmediate', 'queueMicrotask', 'nextTick'] });

/**
 * `setImmediate` stays real and runs after the promise callbacks that are pending, including those
 * they queue in turn.
 */
const settled = () => new Promise<void>((resolve) => setImmediate(resolve));

function start() {
  // A fresh module forgets the running attempt, the build handed over and the stay in the
  // settings. `phone.kept` is left alone on purpose; a test that needs a first-time user empties
  // it.
  jest.resetModules();
  Object.assign(phone, { file: null, downloads: [], installed: [] });
  const install = require('./install') as typeof import('./install');
  const { apkUpdate } = require('./store') as typeof import('./store');
  return { ...install, apkUpdate };
}

test('a package that differs from the release is refused, deleted and not used again', async () => {
  const { continueAfterPermission, startUpdate, apkUpdate } = start();
  continueAfterPermission(release);
  // The download exists already: without a package to reuse, the flow reaches `download` before
  // its first wait.
  phone.downloads[0]?.end('another');
  await settled();
  expect(apkUpdate()).toMatchObject({ phase: 'error', message: expect.stringContaining("didn't match") });
  expect([phone.file, phone.installed]).toEqual([null, []]);

  // The first try stored that the person was guided, so this one skips the permission step and
  // downloads again, as the refused file is gone.
  startUpdate(release);
  phone.downloads[1]?.end(SHA256);
  await settled();
  expect(apkUpdate().phase).toBe('waiting');
  expect(phone.installed).toHaveLength(1);
});

test('a cancelled download says nothing more, even beside the next one', async () => {
  const { continueAfterPermission, cancelDownload, startUpdate, apkUpdate } = start();
  continueAfterPermission(release);
  cancelDownload();
  expect(apkUpdate().phase).toBe('available');
  phone.downloads[0]?.report(5, 9);
  expect(apkUpdate().phase).toBe('available');

  // Each attempt is known by its own object. The first download's report of 8 and its failed end
  // no longer match the current one, so 3 stays and no error appears.
  startUpdate(release);
  phone.downloads[1]?.report(3, 9);
  phone.downloads[0]?.report(8, 9);
  phone.downloads[0]?.end(null);
  await settled();
  expect(apkUpdate()).toMatchObject({ phase: 'downloading', written: 3 });
});

test('the installer waits for whoever went elsewhere during the download', async () => {
  const { continueAfterPermission, apkUpdate } = start();
  continueAfterPermission(release);
  phone.away = true;
  phone.downloads[0]?.end(SHA256);
  await settled();
  expect(phone.installed).toEqual([]);

  // `comeBack` works only once the flow waits in `untilInFront`, which sets it; hence the
  // `settled` before.
  phone.comeBack();
  await settled();
  expect(phone.installed).toHaveLength(1);
  expect(apkUpdate().phase).toBe('waiting');
});

test('coming back from the settings starts one download, however it is noticed', async () => {
  const { startUpdate, openInstallSettings, returnToUpdate, apkUpdate } = start();
  phone.kept = {};
  await startUpdate(release);
  expect(apkUpdate().phase).toBe('permission');
  openInstallSettings();
  // The app's return starts the download and clears the flag for the settings. When the settings'
  // own answer follows, it finds the flag cleared and does nothing.
  returnToUpdate();
  phone.backFromSettings();
  await settled();
  expect(phone.downloads).toHaveLength(1);
});

test('the app that ended when installs were allowed goes on with the download at its next start, once', async () => {
  const { startUpdate, openInstallSettings } = start();
  phone.kept = {};
  await startUpdate(release);
  openInstallSettings();
  expect(phone.downloads).toHaveLength(0);

  // The second start reads the release from the preferences. The faked clock has hardly moved, so
  // the ten-minute limit isn't reached.
  const { resumeAfterRestart, apkUpdate } = start();
  resumeAfterRestart();
  expect(apkUpdate()).toMatchObject({ phase: 'downloading', release });
  phone.downloads[0]?.end(SHA256);
  await settled();
  expect(phone.installed).toHaveLength(1);

  // Resuming erased the stored release, so a third start finds nothing to go on with.
  await start().resumeAfterRestart();
  expect(phone.downloads).toHaveLength(0);
});
