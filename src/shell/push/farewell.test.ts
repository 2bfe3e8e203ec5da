/*
 * Checks that the badge is cleared when the account leaves the store, and not when it is renamed
 * or changes workspace. The account store is the real one; the session mock reads from it at each
 * render.
 */
import { renderHook } from '@testing-library/react-native';
import { accounts } from '#/core/session/accounts';
import { usePushFarewell } from './farewell';

const mockSaid = jest.fn(async (_count: number) => {});
jest.mock('#/platform/push', () => ({ setBadgeCount: (count: number) => mockSaid(count) }));
jest.mock('#/core/session/context', () => ({
  useSession: () => ({
    account: require('#/core/session/accounts').accounts.snapshot.accounts.at(-1) ?? null,
    setBeforeSignOut() {},
  }),
}));

test('notifications go with who signs out, and with no other change', () => {
  const [server, name, email] = ['https://team.example', 'Ana', 'ana@team.example'];
  accounts.signedIn({ server, token: 't', userId: 'ana', name, email }, 'w');
  const { rerender } = renderHook(() => usePushFarewell());
  accounts.updateAccount(server, { name: 'Ana M.' });
  rerender({});
  accounts.setActive(server, 'other');
  rerender({});
  expect(mockSaid).not.toHaveBeenCalled();
  accounts.remove(server);
  rerender({});
  expect(mockSaid.mock.calls).toEqual([[0]]);
});
