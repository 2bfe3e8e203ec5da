import * as Notifications from 'expo-notifications';
import { permissionOf } from './permission';
import type { NotificationButton, NotificationChannel, NotificationTap, Permission } from './types';

export type { NotificationButton, NotificationChannel, NotificationTap } from './types';

export async function notificationPermission(): Promise<Permission> {
  return permissionOf(await Notifications.getPermissionsAsync());
}

/** Asks to show notifications where the system still may, and tells whether the app can. */
export async function askNotifications(): Promise<boolean> {
  return (await Notifications.requestPermissionsAsync()).granted;
}

/** The push service's token of this phone for one project. */
export async function requestPushToken(projectId: string): Promise<string> {
  return (await Notifications.getExpoPushTokenAsync({ projectId })).data;
}

/**
 * Decides about notifications that arrive while the app is in front: they show and sound unless `isLookedAt`
 * says that the person is looking at what they tell of. The badge follows in any case.
 */
export function muteNotifications(isLookedAt: (data: Record<string, unknown>) => boolean): void {
  Notifications.setNotificationHandler({
    async handleNotification({ request: { content } }) {
      const shown = !isLookedAt(content.data ?? {});
      return {
        shouldShowBanner: shown,
        shouldShowList: shown,
        shouldPlaySound: shown && content.sound !== null,
        shouldSetBadge: true,
      };
    },
  });
}

/** Creates or updates a channel: one kind of notification that the person can tune in the phone's settings. */
export async function setNotificationChannel(channel: NotificationChannel): Promise<void> {
  await Notifications.setNotificationChannelAsync(channel.id, {
    name: channel.name,
    importance: Notifications.AndroidImportance.HIGH,
    vibrationPattern: channel.vibration,
    enableLights: true,
    lightColor: channel.light,
    showBadge: true,
    ...(channel.sound && { sound: channel.sound }),
  });
}

/** Gives notifications of a category buttons, each of which brings the app to the front. */
export async function setNotificationButtons(category: string, buttons: NotificationButton[]): Promise<void> {
  await Notifications.setNotificationCategoryAsync(
    category,
    buttons.map(({ id, title }) => ({
      identifier: id,
      buttonTitle: title,
      options: { opensAppToForeground: true },
    })),
  );
}

export async function setBadgeCount(count: number): Promise<void> {
  await Notifications.setBadgeCountAsync(count);
}

/**
 * The last tap on a notification, such as the one that opened the app. It is given once: the phone would
 * otherwise hand it out again after the app reloads.
 */
export function takeLastTap(): NotificationTap | null {
  const response = Notifications.getLastNotificationResponse();
  if (!response) return null;
  return taken(response);
}

/** Tells of taps on notifications from now on. Returns the way to stop listening. */
export function onNotificationTap(listener: (tap: NotificationTap) => void): () => void {
  const taps = Notifications.addNotificationResponseReceivedListener((response) => {
    listener(taken(response));
  });
  return () => taps.remove();
}

function taken({ actionIdentifier, notification }: Notifications.NotificationResponse): NotificationTap {
  Notifications.clearLastNotificationResponse();
  const { identifier, content } = notification.request;
  const button = actionIdentifier === Notifications.DEFAULT_ACTION_IDENTIFIER ? null : actionIdentifier;
  // A tap takes the notification out of the phone's list, a press on one of its buttons doesn't.
  if (button) Notifications.dismissNotificationAsync(identifier).catch(() => {});
  // A notification that replaces another has the same identifier: the date tells them apart.
  return { id: `${identifier} ${notification.date}`, button, data: content.data ?? {} };
}
