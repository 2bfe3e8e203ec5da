import { useSyncExternalStore } from 'react';
import { createBus } from '#/core/bus';
import { readPref, writePref } from '#/core/session/preferences';
import { nativeBuild, updateHost } from '#/platform/device';
import { installsInApp, type ReleaseManifest, shouldAutoOpen } from './release';

export type ApkUpdateState =
  /** "off": whoever made this build publishes no packages. */
  | { phase: 'off' | 'idle' | 'checking' | 'latest'; release?: undefined }
  | {
      phase: 'available' | 'permission' | 'installing' | 'waiting' | 'notInstalled';
      release: ReleaseManifest;
    }
  | {
      phase: 'downloading';
      release: ReleaseManifest;
      /** From 0 to 1; null while nobody knows the whole size. */
      ratio: number | null;
      written: number;
      total: number | null;
    }
  /** With the release when an update failed, without one when a check did. */
  | { phase: 'error'; message: string; release: ReleaseManifest }
  | { phase: 'error'; message: string; release?: undefined };

/** Where releases are announced. */
export const ANDROID_MANIFEST_URL = updateHost && `https://${updateHost}/wickloft/android/latest.json`;

const PUT_OFF = 'appUpdate.dismissed';

let state: ApkUpdateState = { phase: ANDROID_MANIFEST_URL ? 'idle' : 'off' };
let sheetOpen = false;
const offered = new Set<number>();
const changes = createBus();

export function apkUpdate(): ApkUpdateState {
  return state;
}

export function setApkUpdate(next: ApkUpdateState): void {
  state = next;
  changes.emit();
}

/** The state of the app's own update, for whoever shows it. */
export function useApkUpdate(): ApkUpdateState {
  return useSyncExternalStore(changes.subscribe, apkUpdate, apkUpdate);
}

/** Whether the update sheet is to be seen. */
export function useApkSheet(): boolean {
  return useSyncExternalStore(changes.subscribe, isSheetOpen, isSheetOpen);
}

export function openUpdateSheet(): void {
  sheetOpen = true;
  changes.emit();
}

/** Leaves the release on offer: only `dismissApk` puts it off. */
export function closeUpdateSheet(): void {
  sheetOpen = false;
  changes.emit();
}

/** Opens the sheet by itself, unless the person has put this build off or has seen it since the start. */
export function offerUpdateSheet(release: ReleaseManifest): void {
  const open = shouldAutoOpen(release, wholeNumber(readPref(PUT_OFF)), offered);
  offered.add(release.versionCode);
  if (open) openUpdateSheet();
}

/** Puts a release off for good. */
export function dismissApk(release: ReleaseManifest): void {
  writePref(PUT_OFF, String(release.versionCode));
  closeUpdateSheet();
}

export function installedVersionCode(): number | null {
  return wholeNumber(nativeBuild);
}

/** Whether this build installs a release itself. Otherwise it opens in the browser. */
export function canInstallApk(): boolean {
  return installsInApp(installedVersionCode());
}

const isSheetOpen = () => sheetOpen;

/** The number that a text begins with. */
function wholeNumber(text: string | null): number | null {
  const digits = /^\d+/.exec(text ?? '');
  return digits && Number(digits[0]);
}
