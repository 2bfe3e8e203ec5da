import { reasonOf } from '#/core/server/reason';
import { readPref, writePref } from '#/core/session/preferences';
import { isForeground, untilInFront } from '#/platform/appState';
import { openAddress } from '#/platform/browser';
import { applicationId } from '#/platform/device';
import { type CachedFile, cachedFile, deleteCachedFile, download, hashFile } from '#/platform/files';
import { openInstaller, openInstallPermission } from '#/platform/packages';
import { isNewer, nextStep, type ReleaseManifest, readRelease } from './release';
import { apkUpdate, canInstallApk, installedVersionCode, openUpdateSheet, setApkUpdate } from './store';

const GUIDED = 'appUpdate.permissionGuided';

/**
 * The release that waits while the person is in the system's settings. Allowing installs there ends the app.
 */
const IN_SETTINGS = 'appUpdate.inSettings';
const LEFT_AT = 'appUpdate.leftAt';
const BACK_SOON_MS = 10 * 60_000;

/** By then the installer covers the app, or has given up. */
const SETTLE_MS = 1500;

/**
 * The one update under way. A download that finds another in its place, or none, was cancelled and says
 * nothing more: late progress must not bring it back.
 */
let attempt: { cancel?: () => void } | null = null;

/** The build that the installer was last opened for. */
let handedOver: number | null = null;

/** The person is in the system's settings, to allow installs. */
let inSettings = false;

/** Installs a release, from wherever the last try got to. */
export async function startUpdate(release: ReleaseManifest): Promise<void> {
  if (!canInstallApk()) {
    await openAddress(release.url);
    return;
  }
  const next = nextStep({
    release,
    installed: installedVersionCode(),
    guided: readPref(GUIDED) === '1',
    downloaded: packageOf(release) !== null,
    handedOver: handedOver === release.versionCode,
  });
  if (next.step === 'installed') setApkUpdate({ phase: 'latest' });
  else if (next.step === 'permission') setApkUpdate({ phase: 'permission', release });
  else await fetchAndInstall(release, next.reuse);
}

/** Sends the person to the setting that lets this app install, and goes on once they are back. */
export async function openInstallSettings(): Promise<void> {
  writePref(GUIDED, '1');
  const { phase, release } = apkUpdate();
  inSettings = phase === 'permission';
  const resumes = inSettings;
  if (release) writePref(IN_SETTINGS, JSON.stringify(release));
  writePref(LEFT_AT, String(Date.now()));
  await openInstallPermission(applicationId ?? '').catch(() => {});
  if (resumes) await resumeFromSettings();
}

/** Goes on, at the start of the app, with the update that was under way when the settings ended it. */
export async function resumeAfterRestart(): Promise<void> {
  const release = readRelease(readPref(IN_SETTINGS) ?? '');
  writePref(IN_SETTINGS, null);
  // Somebody who gave up the update in the settings doesn't expect it weeks later.
  if (Date.now() - Number(readPref(LEFT_AT)) > BACK_SOON_MS) return;
  if (!release || !isNewer(release, installedVersionCode())) return;
  openUpdateSheet();
  await fetchAndInstall(release, packageOf(release) !== null);
}

/** For people who have allowed installs already. */
export function continueAfterPermission(release: ReleaseManifest): void {
  writePref(GUIDED, '1');
  inSettings = false;
  fetchAndInstall(release, false);
}

export function cancelDownload(): void {
  const state = apkUpdate();
  if (state.phase !== 'downloading') return;
  writePref(IN_SETTINGS, null);
  attempt?.cancel?.();
  attempt = null;
  deletePackage(state.release);
  setApkUpdate({ phase: 'available', release: state.release });
}

/** The app is in front again, perhaps from the settings or from the installer. */
export function returnToUpdate(): void {
  writePref(IN_SETTINGS, null);
  resumeFromSettings();
  settleAfterInstaller();
}

/** The settings' own answer and the app's return both lead here: the first one starts the download. */
async function resumeFromSettings(): Promise<void> {
  const state = apkUpdate();
  if (!inSettings || state.phase !== 'permission') return;
  inSettings = false;
  await fetchAndInstall(state.release, false);
}

function settleAfterInstaller(): void {
  const state = apkUpdate();
  if (state.phase !== 'waiting' || !isForeground()) return;
  const { release } = state;
  setApkUpdate(
    isNewer(release, installedVersionCode()) ? { phase: 'notInstalled', release } : { phase: 'latest' },
  );
}

async function fetchAndInstall(release: ReleaseManifest, reuse: boolean): Promise<void> {
  if (attempt) return;
  const own = {};
  attempt = own;
  try {
    const file = (reuse && (await intactPackage(release))) || (await fetchPackage(release, own));
    if (attempt === own) await launchInstaller(release, file);
  } catch (error) {
    const message = reasonOf(error, "The update didn't go through.");
    if (attempt === own) setApkUpdate({ phase: 'error', release, message });
  } finally {
    if (attempt === own) attempt = null;
  }
}

async function fetchPackage(release: ReleaseManifest, own: { cancel?: () => void }): Promise<CachedFile> {
  deletePackage(release);
  setApkUpdate({ phase: 'downloading', release, ratio: 0, written: 0, total: release.size });
  const loading = download(release.url, packageNames(release), (written, total) => {
    if (attempt !== own || apkUpdate().phase !== 'downloading') return;
    const ratio = total && Math.min(1, written / total);
    setApkUpdate({ phase: 'downloading', release, ratio, written, total });
  });
  own.cancel = loading.cancel;
  if (!(await loading.done)) throw new Error('The download stopped.');
  const file = await intactPackage(release);
  if (file) return file;
  if (attempt === own) deletePackage(release);
  throw new Error("The download didn't match the release, so it wasn't installed. Try again.");
}

async function launchInstaller(release: ReleaseManifest, file: CachedFile): Promise<void> {
  setApkUpdate({ phase: 'installing', release });
  await untilInFront();
  handedOver = release.versionCode;
  await openInstaller(file.uri);
  setApkUpdate({ phase: 'waiting', release });
  setTimeout(settleAfterInstaller, SETTLE_MS);
}

/** The package on the phone, if it is the published one to the last byte. */
async function intactPackage(release: ReleaseManifest): Promise<CachedFile | null> {
  const file = packageOf(release);
  if (file?.size !== release.size) return null;
  try {
    if (release.md5 !== undefined && (await hashFile(file.uri, 'MD5')) !== release.md5) return null;
    const matches = (await hashFile(file.uri, 'SHA-256')) === release.sha256.toLowerCase();
    return matches ? file : null;
  } catch {
    return null;
  }
}

function packageNames(release: ReleaseManifest): string[] {
  return [`wickloft-${release.versionCode}.apk`];
}

function packageOf(release: ReleaseManifest): CachedFile | null {
  try {
    return cachedFile(packageNames(release));
  } catch {
    return null;
  }
}

function deletePackage(release: ReleaseManifest): void {
  try {
    deleteCachedFile(packageNames(release));
  } catch {}
}
