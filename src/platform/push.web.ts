/*
 * Plays the phone's part in notifications with what `phoneAnswers` holds and with happenings sent
 * to the page. Requests to the system are noted through `noteAsked`, while permission, token and
 * the opening tap are read from `push`. Without a `push` the permission is denied, there is no
 * token and no tap.
 */
import { noteAsked, onHappening, phoneAnswers } from './testing';
import type { NotificationButton, NotificationChannel, NotificationTap, Permission } from './types';

export type { NotificationButton, NotificationChannel, NotificationTap } from './types';

/** A page gets no push from the phone's service, so all of this is up to a journey. */

export async function notificationPermission(): Promise<Permission> {
  return phoneAnswers().push?.permission ?? 'denied';
}

export async function askNotifications(): Promise<boolean> {
  const { push } = phoneAnswers();
  // Only an open question can be answered. The outcome is written into `push`, so asking again
  // doesn't change it.
  if (push?.permission === 'undetermined') push.permission = push.allows ? 'granted' : 'denied';
  return push?.permission === 'granted';
}

export async function requestPushToken(projectId: string): Promise<string> {
  const token = phoneAnswers().push?.token;
  if (!token) throw new Error(`A browser has no push token for ${projectId}.`);
  return token;
}

/**
 * Stops the listener of the last `muteNotifications` call; does nothing before the first.
 */
let forget = () => {};

export function muteNotifications(isLookedAt: (data: Record<string, unknown>) => boolean): void {
  // Without this a second call would leave two listeners, and one notification would be noted
  // twice, perhaps with different answers.
  forget();
  forget = onHappening('phone:notification', (data) =>
    noteAsked('notification', { data, shown: !isLookedAt(data) }),
  );
}

export async function setNotificationChannel(channel: NotificationChannel): Promise<void> {
  noteAsked('notification channel', channel);
}

export async function setNotificationButtons(category: string, buttons: NotificationButton[]): Promise<void> {
  noteAsked('notification buttons', { category, buttons });
}

/** Shows on the page's icon where the browser has installed it as an app. */
export async function setBadgeCount(count: number): Promise<void> {
  noteAsked('badge', count);
  // Browsers without badges lack this method, and the call is then skipped. The count has been
  // noted by then, even if the browser refuses.
  await navigator.setAppBadge?.(count);
}

export function takeLastTap(): NotificationTap | null {
  const { push } = phoneAnswers();
  const tap = push?.openedBy ?? null;
  // The tap is given once, as on the phone: the next call answers null.
  delete push?.openedBy;
  return tap;
}

export function onNotificationTap(listener: (tap: NotificationTap) => void): () => void {
  return onHappening('phone:tap', listener);
}
