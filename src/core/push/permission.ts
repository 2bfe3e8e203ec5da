import { createBus } from '#/core/bus';
import { readPref, writePref } from '#/core/session/preferences';
import { askNotifications, notificationPermission } from '#/platform/push';
import type { Permission } from '#/platform/types';

/** Whether the app may show notifications, and when to ask for it. */

const ASKED = 'push.asked';

export async function permissionState(): Promise<Permission> {
  try {
    return await notificationPermission();
  } catch {
    return 'denied';
  }
}

const permits = createBus();

/** Tells that the person has just allowed notifications. Returns what removes the listener. */
export const onAllowed = permits.subscribe;

export async function askPermission(): Promise<boolean> {
  writePref(ASKED, '1');
  try {
    if (!(await askNotifications())) return false;
  } catch {
    return false;
  }
  permits.emit();
  return true;
}

/** The person has been asked, or has chosen not to be. */
export function alreadyAsked(): boolean {
  return readPref(ASKED) === '1';
}

export function deferAsking(): void {
  writePref(ASKED, '1');
}

const moments = createBus();

/** Tells of good moments to ask. Returns what removes the listener. */
export const onPushMoment = moments.subscribe;

/** The person has just written something that others may answer. */
export function notePushMoment(): void {
  if (!alreadyAsked()) moments.emit();
}
