/*
 * Replays notification taps against useNotificationTaps and checks where the router, the workspace
 * switch and the meetings api are sent. Each startBy imitates a new start of the app: modules are
 * loaded afresh, while mockKept lives on as the phone's storage. Taps arrive either as the one
 * that opened the app, through mockTap, or while it runs, through mockTapLater. The other mock
 * variables set the screen, its focus and the directory that the hook reads.
 */
import type { PushData } from '#/core/records/account';
import type { NotificationTap } from '#/platform/push';

/**
 * Not emptied between tests, so a tap's id that one test has used counts as handled in the next.
 * That is why the tests use different ids.
 */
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
/**
 * Set when the hook subscribes, so startBy has to run before a test can call it.
 */
let mockTapLater: (tap: NotificationTap) => void;
jest.mock('#/platform/push', () => ({
  takeLastTap: () => mockTap,
  onNotificationTap(listener: typeof mockTapLater) {
    mockTapLater = listener;
    return () => {};
  },
}));
const mockAnswer = jest.fn();
jest.mock('#/meetings/api', () => ({ createMeetingsApi: () => ({ answer: mockAnswer }) }));
const mockFail = jest.fn();
jest.mock('#/ui/toast', () => ({ useToast: () => ({ fail: mockFail }) }));
const mockAccount = { server: 'https://team.example', userId: 'ana' };
const mockSwitch = jest.fn();
let mockDirectory: object[] = [];
jest.mock('#/core/session/context', () => ({
  useSession: () => ({
    accounts: [mockAccount],
    directory: mockDirectory,
    me: { workspaces: [{ id: 'w' }, { id: 'own' }] },
    switchWorkspace: mockSwitch,
  }),
}));
jest.mock('#/core/workspace/context', () => ({
  useWorkspaceValue: (read: (workspace: object) => unknown) =>
    read({ account: mockAccount, state: { workspace: { id: 'w' } } }),
}));

/** The app starts, and the phone says that this was tapped. */
function startBy(id: string, messageId?: string, place?: Partial<PushData>) {
  mockTap = { id, button: null, data: { kind: 'message', roomId: 'r', messageId, ...place } };
  // Clears what taps.ts keeps in module variables, as the end of the app would.
  jest.resetModules();
  // Loaded after the reset, so that the renderer and the hook share one copy of React. The pure
  // entry adds no afterEach, which Jest refuses inside a running test.
  const { renderHook } = require('@testing-library/react-native/pure');
  const { useNotificationTaps } = require('./taps');
  return renderHook(() => useNotificationTaps());
}

beforeEach(() => {
  // Forgets the calls but keeps implementations that a test has set.
  jest.clearAllMocks();
  mockShown = '/home';
  mockInFront = true;
  mockDirectory = [];
});

test('a tap is followed once, also when the phone tells of it again after it has ended the app', () => {
  // The first n1 and n2 are followed. Both later n1 find their id in the stored list.
  for (const id of ['n1', 'n1', 'n2', 'n1']) startBy(id);
  expect(mockRouter.push.mock.calls).toEqual([['/room/r'], ['/room/r']]);
});

test('the tap that the phone opens the app with for days isn’t followed again, however many come between', () => {
  for (const day of [1, 2, 3]) {
    startBy('long ago');
    // Three days bring 180 other ids, more than the 100 that are kept. Each start moves "long ago"
    // to the end of the list, so only 60 ids follow it before the next start. Taps of kind "test"
    // have no path and are merely marked.
    for (let n = 0; n < 60; n += 1) mockTapLater({ id: `${day} ${n}`, button: null, data: { kind: 'test' } });
  }
  expect(mockRouter.push).toHaveBeenCalledTimes(1);
});

test('an answer from an invitation that doesn’t reach the server is said to be lost', async () => {
  startBy('n0');
  const lost = new Error('No connection.');
  mockAnswer.mockRejectedValue(lost);
  // Without a workspaceId the tap counts as one for the current workspace, so the answer is sent
  // at once.
  mockTapLater({ id: 'asked', button: 'rsvp_yes', data: { kind: 'huddle_scheduled', meetingId: 'm' } });
  // Lets the rejection reach toast.fail.
  await new Promise(process.nextTick);
  expect(mockAnswer.mock.calls).toEqual([['m', 'yes']]);
  expect(mockFail.mock.calls).toEqual([[lost]]);
});

test('news of the room on screen opens no second one over it', () => {
  mockShown = '/room/r';
  // The path equals the one on screen, so nothing happens. The next tap only adds "?message=m1" to
  // it, which replaces the route instead of pushing another.
  startBy('n3');
  startBy('n4', 'm1');
  expect(mockRouter.push).not.toHaveBeenCalled();
  expect(mockRouter.replace.mock.calls).toEqual([['/room/r?message=m1']]);
});

test('whoever looks at the activity stays there for its news', () => {
  mockShown = '/activity';
  // Without a roomId the message leads to /activity, which is already shown.
  startBy('n9', undefined, { roomId: undefined });
  expect(mockRouter.dismissTo).not.toHaveBeenCalled();
});

test.each([
  ['a further account is added above the workspace', '/server', false, 'r', '/room/r'],
  ['a room stands above the tab that they lead to', '/room/x', true, undefined, '/activity'],
])(
  'news that come while %s leave that first, or what lies below would open twice',
  (...[, shown, inFront, roomId, path]) => {
    mockShown = shown;
    mockInFront = inFront;
    // The path makes the id differ for each row; otherwise the second could count as handled.
    startBy(`n5 ${path}`, undefined, { roomId });
    // Jest numbers calls across all mocks, so the order of dismissTo and push can be compared.
    const [left, opened] = [mockRouter.dismissTo, mockRouter.push].map(
      ({ mock }) => mock.invocationCallOrder[0],
    );
    expect(left).toBeLessThan(Number(opened));
    expect(mockRouter.push.mock.calls).toEqual([[path]]);
  },
);

describe('a tap for another workspace that starts the app', () => {
  // The address that the server knows itself by is not the one that people typed.
  const serverUrl = 'https://10.0.0.7';
  // With null the server hasn't answered yet and lists no workspaces. With a time it has, and it
  // names "new".
  const answer = (lastSeenAt: string | null) => [
    {
      account: mockAccount,
      workspaces: lastSeenAt ? [{ id: 'new' }] : [],
      reachable: !!lastSeenAt,
      lastSeenAt,
    },
  ];

  test('leads there at once when the own record names it', () => {
    // The directory is empty and the address matches no account, so only the workspaces in `me`
    // can tell the owner.
    startBy('n6', undefined, { workspaceId: 'own', serverUrl });
    expect(mockSwitch).toHaveBeenCalledWith(mockAccount.server, 'own');
  });

  test.each([
    ['is followed', '/home', 1],
    ['takes nobody away who has gone on', '/room/x', 0],
  ])('waits for the first server that answers, and then %s', (_name, shown, times) => {
    // No owner is found and no server has answered, so the tap is set aside with the screen of
    // that moment.
    const { rerender } = startBy(`n7 ${shown}`, undefined, { workspaceId: 'new', serverUrl });
    mockDirectory = answer(null);
    rerender({});
    expect(mockSwitch).not.toHaveBeenCalled();
    mockShown = shown;
    mockDirectory = answer('2026-03-05T14:07:09Z');
    // The directory now counts as looked up, which runs the effect for the waiting tap. On /home
    // it is followed; on /room/x the screen differs from the remembered one, and the tap is only
    // marked as handled.
    rerender({});
    expect(mockSwitch).toHaveBeenCalledTimes(times);
  });
});
