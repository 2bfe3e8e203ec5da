import { useEffect } from 'react';
import { reasonOf } from '#/core/server/reason';
import { onForeground } from '#/platform/appState';
import { resumeAfterRestart, returnToUpdate } from './install';
import { isNewer, type ReleaseManifest, readRelease } from './release';
import {
  ANDROID_MANIFEST_URL,
  type ApkUpdateState,
  apkUpdate,
  installedVersionCode,
  setApkUpdate,
} from './store';

const CHECK_EVERY_MS = 6 * 60 * 60 * 1000;

/** A host that doesn't answer keeps silent for minutes, and somebody may be waiting. */
const PATIENCE_MS = 15_000;

export const UNCHECKED = "Couldn't check for updates.";

/** While an update is under way no check may change what is shown, nor may a build without updates check. */
const BUSY: readonly ApkUpdateState['phase'][] = [
  'off',
  'permission',
  'downloading',
  'installing',
  'waiting',
  'notInstalled',
];
const isBusy = () => BUSY.includes(apkUpdate().phase);

/** Asks for a newer package. A quiet check shows neither its work nor its failure. */
export async function checkForApk({ quiet = false } = {}): Promise<void> {
  if (isBusy()) return;
  if (!quiet) setApkUpdate({ phase: 'checking' });
  try {
    const release = await loadRelease();
    if (isBusy()) return;
    setApkUpdate(
      isNewer(release, installedVersionCode()) ? { phase: 'available', release } : { phase: 'latest' },
    );
  } catch (error) {
    if (isBusy()) return;
    if (!quiet) setApkUpdate({ phase: 'error', message: reasonOf(error) });
    else if (apkUpdate().phase === 'checking') setApkUpdate({ phase: 'idle' });
  }
}

async function loadRelease(): Promise<ReleaseManifest> {
  const { ok, status, text } = await askHost().catch((cause) => {
    // The system's own words are no sentence for people.
    throw new Error(UNCHECKED, { cause });
  });
  if (!ok) throw new Error(`The update server answered ${status}.`);
  const release = readRelease(text);
  if (!release) throw new Error("The update server's answer didn't make sense.");
  return release;
}

async function askHost() {
  const tooLong = new AbortController();
  const timer = setTimeout(() => tooLong.abort(), PATIENCE_MS);
  try {
    const answer = await fetch(ANDROID_MANIFEST_URL ?? '', {
      headers: { 'cache-control': 'no-cache' },
      signal: tooLong.signal,
    });
    return { ok: answer.ok, status: answer.status, text: await answer.text() };
  } finally {
    clearTimeout(timer);
  }
}

let checking = false;

/** Looks for a newer package now and every six hours, and goes on with an update when the person comes back. */
export function useApkUpdateChecks(): void {
  useEffect(() => {
    if (checking) return;
    checking = true;
    resumeAfterRestart();
    let checkedAt = 0;
    const check = () => {
      checkedAt = Date.now();
      checkForApk({ quiet: true });
    };
    check();
    const timer = setInterval(check, CHECK_EVERY_MS);
    const stop = onForeground((active) => {
      if (!active) return;
      returnToUpdate();
      // Timers stand still while the phone is at rest.
      if (Date.now() - checkedAt >= CHECK_EVERY_MS) check();
    });
    return () => {
      checking = false;
      clearInterval(timer);
      stop();
    };
  }, []);
}
