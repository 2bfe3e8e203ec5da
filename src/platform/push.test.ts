/*
 * Runs the real script of the notifications library over a mocked native half, to check how taps
 * are told apart and what is shown while the app is in front. Taps go in through `mockLast` and
 * come out of `takeLastTap`; arriving notifications go in as a device event, and the handler's
 * decision is caught by `mockAnswered`.
 */
import { DeviceEventEmitter } from 'react-native';
import { muteNotifications, takeLastTap } from './push';

const mockDismissed = jest.fn(async (_id: string) => {});
const mockAnswered = jest.fn(async (_id: string, _behaviour: object) => {});
/**
 * The tap that the native half remembers until it is cleared.
 */
let mockLast: object | null = null;
// Stands in for the native half of the library. The library's own script runs on top.
jest.mock('expo-notifications/build/NotificationsEmitterModule', () => ({
  addListener() {},
  removeListeners() {},
  getLastNotificationResponse: () => mockLast,
  clearLastNotificationResponse() {
    mockLast = null;
  },
}));
jest.mock('expo-notifications/build/NotificationPresenterModule', () => ({
  dismissNotificationAsync: (id: string) => mockDismissed(id),
}));
jest.mock('expo-notifications/build/NotificationsHandlerModule', () => ({
  addListener() {},
  removeListeners() {},
  handleNotificationAsync: (id: string, behaviour: object) => mockAnswered(id, behaviour),
}));
jest.mock('expo-notifications/build/NotificationChannelManager', () => ({}));
jest.mock('expo-notifications/build/NotificationChannelGroupManager', () => ({}));
jest.mock('expo-notifications/build/DevicePushTokenAutoRegistration.fx', () => ({}));

/** As the phone writes it: what the server sent along is still a text. */
function notification(date: number, sound: string | null = 'custom') {
  // `data` is left out on purpose: the tests that read `roomId` show that the library parses it
  // from `dataString`.
  const content = { title: 'Ana', sound, dataString: '{"roomId":"r"}' };
  return { date, request: { identifier: 'room r', content, trigger: null } };
}

/**
 * Leaves a tap with the phone and takes it. The second take must find nothing, since a tap is
 * given once.
 */
function tap(actionIdentifier: string, date: number) {
  mockLast = { actionIdentifier, notification: notification(date) };
  const taken = takeLastTap();
  expect(takeLastTap()).toBeNull();
  return taken;
}

const PLAIN = 'expo.modules.notifications.actions.DEFAULT';

test('what takes the place of an older notification is another, and a press on its button ends it', () => {
  const [first, second] = [tap(PLAIN, 1), tap(PLAIN, 2)];
  expect(first).toMatchObject({ button: null, data: { roomId: 'r' } });
  // Both have the identifier "room r", so only the dates 1 and 2 make the ids differ.
  expect(first?.id).not.toBe(second?.id);
  // A plain tap needs no dismissing; the press on a button below does, by the identifier without
  // the date.
  expect(mockDismissed).not.toHaveBeenCalled();
  expect(tap('rsvp_yes', 2)?.button).toBe('rsvp_yes');
  expect(mockDismissed).toHaveBeenCalledWith('room r');
});

// After the name come the room on screen, the sound, and whether it is shown and heard. The
// notification is always of room "r", so "s" on screen means another room.
test.each([
  ['of another room', 's', 'custom', true, true],
  ['of the room on screen', 'r', 'custom', false, false],
  ['without a sound', 's', null, true, false],
])('a notification %s while the app is in front', async (_, onScreen, sound, shown, heard) => {
  muteNotifications(({ roomId }) => roomId === onScreen);
  DeviceEventEmitter.emit('onHandleNotification', { id: 'n', notification: notification(1, sound) });
  // The handler answers through promises, so its decision isn't there yet when `emit` returns.
  await new Promise(process.nextTick);
  expect(mockAnswered).toHaveBeenLastCalledWith('n', {
    shouldShowBanner: shown,
    shouldShowList: shown,
    shouldPlaySound: heard,
    shouldSetBadge: true,
  });
});
