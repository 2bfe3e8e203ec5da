/*
 * Runs useRegistration against a fake server api and counts how often the phone registers. Only
 * the platform's push and device modules are mocked, so the permission, device and connection
 * modules do their real work. Each test starts the hook with `start`, causes an occasion to
 * register again, and lets `settle` finish the promises before it counts.
 */
import { act, renderHook } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { unregisterFrom, updatePrefs } from '#/core/push/device';
import { askPermission } from '#/core/push/permission';
import type { Api } from '#/core/server/api';
import { emitConnected } from '#/core/workspace/buses';
import { useRegistration } from './registration';

/**
 * Jest lifts jest.mock above the imports and lets a factory use outer variables only if their
 * names begin with "mock". The mocked functions read this at each call, so a test can change it
 * midway.
 */
let mockAllows = true;
jest.mock('#/platform/push', () => ({
  muteNotifications() {},
  setNotificationButtons: async () => {},
  setNotificationChannel: async () => {},
  notificationPermission: async () => (mockAllows ? 'granted' : 'undetermined'),
  askNotifications: async () => mockAllows,
  requestPushToken: async () => 'phone',
}));
jest.mock('#/platform/device', () => ({ pushProjectId: 'project', deviceName: 'Ana’s phone' }));

/**
 * setImmediate fires after the promise callbacks that are already queued, and act applies the
 * React updates that they cause.
 */
const settle = () => act(() => new Promise<void>(setImmediate));
const lost = async () => {
  throw new Error('No connection.');
};

/** A start of the app, with the calls that it makes. */
async function start(first = async () => {}) {
  // `first` answers only the first registerDevice call. Later calls succeed, while
  // unregisterDevice fails each time.
  const api = {
    server: 'https://team.example',
    registerDevice: jest.fn(async (_: object) => {}).mockImplementationOnce(first),
    updateDevice: jest.fn(async () => {}),
    unregisterDevice: jest.fn(lost),
  };
  renderHook(() => useRegistration(api as unknown as Api));
  await settle();
  return api;
}

/**
 * The spy still calls through, and its recorded calls give comeBack the listeners to tell.
 */
const listen = jest.spyOn(AppState, 'addEventListener');
const comeBack = () => {
  // The app goes to the background first, so that "active" arrives as a change.
  for (const state of ['background', 'active'] as const) {
    for (const [, listener] of listen.mock.calls) listener(state);
  }
};

beforeEach(() => {
  // Otherwise comeBack would also call listeners from earlier tests.
  listen.mockClear();
  mockAllows = true;
});

test.each([
  ['in the phone’s settings', comeBack],
  ['when the app asks', askPermission],
])('who allows notifications only later, %s, gets them from then on', async (_, allow) => {
  mockAllows = false;
  const api = await start();
  expect(api.registerDevice).not.toHaveBeenCalled();
  mockAllows = true;
  // The first occasion registers the phone; coming back after that must leave the count at 1.
  for (const occasion of [allow, comeBack]) {
    occasion();
    await settle();
    expect(api.registerDevice).toHaveBeenCalledTimes(1);
  }
});

test('a phone that was without a connection is registered once that is back, and then no more', async () => {
  const api = await start(lost);
  for (let again = 0; again < 3; again += 1) {
    emitConnected();
    await settle();
  }
  // One failed call at the start and one that succeeds on the first emitConnected. The other two
  // connections add none.
  expect(api.registerDevice).toHaveBeenCalledTimes(2);
});

test('a switch that the server didn’t hear of reaches it with the next connection', async () => {
  const api = await start();
  api.updateDevice.mockImplementationOnce(lost);
  await updatePrefs(api as unknown as Api, { approvals: false });
  emitConnected();
  await settle();
  expect(api.registerDevice).toHaveBeenLastCalledWith(
    expect.objectContaining({ prefs: expect.objectContaining({ approvals: false }) }),
  );
});

test('a connection that comes back just before or while somebody signs out registers nothing for them', async () => {
  const api = await start(lost);
  // Not awaited, so signing out begins before the work that this sets off can settle.
  emitConnected();
  await unregisterFrom(api as unknown as Api);
  emitConnected();
  await settle();
  // The one call is the failed one from the start.
  expect(api.registerDevice).toHaveBeenCalledTimes(1);
});
