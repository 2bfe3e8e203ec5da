import type { NotificationTap } from '#/platform/push';

const mockKept = new Map<string, string | null>();
jest.mock('#/platform/preferences', () => ({
  readText: (name: string) => mockKept.get(name) ?? null,
  writeText: (name: string, text: string | null) => mockKept.set(name, text),
}));
const mockRouter = { push: jest.fn(), replace: jest.fn(), dismissTo: jest.fn() };
let mockShown = '/home';
let mockInFront = true;
jest.mock('expo-router', () => ({
  router: mockRouter,
  usePathname: () => mockShown,
  useIsFocused: () => mockInFront,
}));
let mockTap: NotificationTap;
jest.mock('#/platform/push', () => ({ takeLastTap: () => mockTap, onNotificationTap: () => () => {} }));
jest.mock('#/core/session/context', () => ({ useSession: () => ({ accounts: [], directory: [] }) }));
jest.mock('#/core/workspace/context', () => ({
  useWorkspaceValue: (read: (workspace: object) => unknown) => read({ state: { workspace: { id: 'w' } } }),
}));

/** The app starts, and the phone says that this was tapped. */
function startBy(id: string, messageId?: string) {
  mockTap = { id, button: null, data: { kind: 'message', roomId: 'r', messageId } };
  jest.resetModules();
  const { renderHook } = require('@testing-library/react-native/pure');
  const { useNotificationTaps } = require('./taps');
  renderHook(() => useNotificationTaps());
}

beforeEach(jest.clearAllMocks);

test('a tap is followed once, also when the phone tells of it again after it has ended the app', () => {
  for (const id of ['n1', 'n1', 'n2', 'n1']) startBy(id);
  expect(mockRouter.push.mock.calls).toEqual([['/room/r'], ['/room/r']]);
});

test('news of the room on screen opens no second one over it', () => {
  mockShown = '/room/r';
  startBy('n3');
  startBy('n4', 'm1');
  expect(mockRouter.push).not.toHaveBeenCalled();
  expect(mockRouter.replace.mock.calls).toEqual([['/room/r?message=m1']]);
});

test('news that come while a further account is added leave that first: the workspace lies below', () => {
  mockShown = '/server';
  mockInFront = false;
  startBy('n5');
  const [left, opened] = [mockRouter.dismissTo, mockRouter.push].map(
    ({ mock }) => mock.invocationCallOrder[0],
  );
  expect(left).toBeLessThan(Number(opened));
  expect(mockRouter.push.mock.calls).toEqual([['/room/r']]);
});
