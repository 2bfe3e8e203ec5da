/*
 * Checks what a conversation adds to the icon's number, and when a 0 may reach the phone. Storage,
 * push, session and workspace are mocked, while `badge` and `notifications` run for real.
 */
import { badgeOf } from './badge';

/**
 * Outlives `jest.resetModules`, as stored preferences outlive a run of the app. The `mock` prefix
 * is what lets Jest's hoisted factories use such variables.
 */
const mockKept = new Map<string, string | null>();
jest.mock('#/platform/preferences', () => ({
  readText: (name: string) => mockKept.get(name) ?? null,
  writeText: (name: string, text: string | null) => mockKept.set(name, text),
}));
const mockSaid = jest.fn(async () => {});
jest.mock('#/platform/push', () => ({ setBadgeCount: mockSaid }));
/**
 * Read anew at each `useSession` call, so assigning another list shows at the next render.
 */
let mockDirectory: object[] = [];
jest.mock('#/core/session/context', () => ({ useSession: () => ({ directory: mockDirectory }) }));
const mockWorkspace = {
  state: { ready: true, workspace: { id: 'here' }, conversations: new Map() },
};
jest.mock('#/core/workspace/context', () => ({
  useWorkspaceValue: (read: (workspace: object) => unknown) => read(mockWorkspace),
}));

test.each([
  ['room', 'mentions', 1],
  ['room', 'all', 5],
  ['dm', 'mentions', 5],
  ['dm', 'off', 0],
] as const)('a %s on "%s" with 5 unread and 1 mention adds %i', (kind, notify, expected) =>
  expect(badgeOf({ kind, notify, unread: 5, mentions: 1 })).toBe(expected),
);

test('invitations stay on the phone at a start with nothing to read, until there was something', () => {
  /** The numbers that one run of the app comes to. */
  const run = (...counts: number[]) => {
    // Fresh modules stand for a new start of the app; what is in `mockKept` stays.
    jest.resetModules();
    const { setBadge } = require('./notifications');
    mockSaid.mockClear();
    for (const count of counts) setBadge(count);
    return mockSaid.mock.calls.flat();
  };
  expect(run(0, 0)).toEqual([]);
  expect(run(2)).toEqual([2]);
  // The run before left its mark, so the first 0 goes out and removes it, and the second stays
  // silent.
  expect(run(0, 0)).toEqual([0]);
  expect(run(0)).toEqual([]);
});

test('before the other workspaces are known, nothing here isn’t nothing', () => {
  mockKept.clear();
  jest.resetModules();
  const { renderHook } = require('@testing-library/react-native/pure');
  const { setBadge } = require('./notifications');
  const { useBadge } = require('./badge');
  // Leaves the mark that lets a 0 through. Without it, the silence checked below would prove
  // nothing.
  setBadge(2);
  mockSaid.mockClear();
  const { rerender } = renderHook(() => useBadge());
  expect(mockSaid).not.toHaveBeenCalled();
  mockDirectory = [{ workspaces: [{ id: 'there', mentions: 2 }], lastSeenAt: '2026-03-05T14:07:09Z' }];
  rerender({});
  expect(mockSaid.mock.calls.flat()).toEqual([2]);
});
