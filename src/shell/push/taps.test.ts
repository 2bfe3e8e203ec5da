import type { NotificationTap } from '#/platform/push';

const mockKept = new Map<string, string | null>();
jest.mock('#/platform/preferences', () => ({
  readText: (name: string) => mockKept.get(name) ?? null,
  writeText: (name: string, text: string | null) => mockKept.set(name, text),
}));
const mockOpened = jest.fn();
jest.mock('expo-router', () => ({ router: { push: mockOpened } }));
let mockTap: NotificationTap;
jest.mock('#/platform/push', () => ({ takeLastTap: () => mockTap, onNotificationTap: () => () => {} }));
jest.mock('#/core/session/context', () => ({ useSession: () => ({ accounts: [], directory: [] }) }));
jest.mock('#/core/workspace/context', () => ({
  useWorkspaceValue: (read: (workspace: object) => unknown) => read({ state: { workspace: { id: 'w' } } }),
}));

/** The app starts, and the phone says that this was tapped. */
function startBy(id: string) {
  mockTap = { id, button: null, data: { kind: 'message', roomId: id } };
  jest.resetModules();
  const { renderHook } = require('@testing-library/react-native/pure');
  const { useNotificationTaps } = require('./taps');
  renderHook(() => useNotificationTaps());
}

test('a tap is followed once, also when the phone tells of it again after it has ended the app', () => {
  for (const id of ['r1', 'r1', 'r2', 'r1']) startBy(id);
  expect(mockOpened.mock.calls).toEqual([['/room/r1'], ['/room/r2']]);
});
