/*
 * Runs the shared relay profiles and the opening of a conversation against a mocked `request`. The
 * profiles are kept per server, token and workspace id, so hooks rendered with the same sign-in
 * share what was loaded before. That is why the test of a refusal signs in to another server.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import type { ReactNode } from 'react';
import type { RelayProfile } from '#/core/records/integrations';
import { ApiError, request } from '#/core/server/request';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { room } from '#/core/workspace/fixtures';
import { forgetRelayProfiles, messageRelay, useRelayProfile, useRelayProfiles } from './profiles';

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));
jest.mock('#/core/server/request', () => ({
  ...jest.requireActual('#/core/server/request'),
  request: jest.fn(),
}));

const relay = (id: string): RelayProfile => ({
  id,
  name: id,
  handle: id,
  kind: 'custom',
  description: '',
  takesDms: true,
});
const tides = relay('tides');
const openRelayDm = jest.fn(async () => room('new', { kind: 'dm' }));

/**
 * `fields` replaces whole top-level entries: a test that passes `state` has to bring the workspace
 * id along.
 */
const workspace = (fields: object = {}) =>
  ({
    api: { openRelayDm },
    account: { server: 'https://s', token: 't' },
    capabilities: { features: ['relay-dms'] },
    state: { workspace: { id: 'w1' }, conversations: new Map() },
    upsertConversation: jest.fn(),
    ...fields,
  }) as unknown as WorkspaceContext;

/**
 * Each call mounts a tree of its own, so two calls stand for two screens.
 */
function show<T>(hook: () => T, current = workspace()) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <WorkspaceSourceContext value={{ current: () => current, subscribe: () => () => {} }}>
      {children}
    </WorkspaceSourceContext>
  );
  return renderHook(hook, { wrapper }).result;
}

test('the relays are asked for once a minute, or when a change made them old', async () => {
  jest.mocked(request).mockResolvedValue([tides, relay('locker')]);
  const first = show(useRelayProfiles);
  await waitFor(() => expect(first.current).toHaveLength(2));
  // The second screen opens within the minute, so `renew` leaves the list alone and the count
  // stays at one.
  expect(show(useRelayProfiles).current).toHaveLength(2);
  expect(request).toHaveBeenCalledTimes(1);

  jest.mocked(request).mockResolvedValue([{ ...tides, name: 'Tide table' }]);
  act(() => forgetRelayProfiles('locker'));
  // 'locker' is dropped at once, while the old name of 'tides' stays until the reload has
  // answered.
  expect(first.current).toEqual([tides]);
  await waitFor(() => expect(first.current[0]?.name).toBe('Tide table'));

  expect(show(useRelayProfiles, workspace({ capabilities: { features: [] } })).current).toEqual([]);
});

// A refusal proves nothing about the relay, so `gone` stays false; an empty list from the server
// does prove it. `toEqual` passes over undefined keys, hence no `relay` in the expected objects.
test('a relay is said to be gone only when the server has told so', async () => {
  const elsewhere = workspace({ account: { server: 'https://other', token: 't' } });
  jest.mocked(request).mockRejectedValueOnce(new ApiError('No way in.', 403));
  const refused = show(() => useRelayProfile('tides'), elsewhere);
  expect(refused.current).toEqual({ gone: false });
  await waitFor(() => expect(refused.current).toEqual({ gone: false, error: 'No way in.' }));
  jest.mocked(request).mockResolvedValue([]);
  act(() => forgetRelayProfiles());
  await waitFor(() => expect(refused.current).toEqual({ gone: true }));
});

// An archived conversation is passed over, so `openRelayDm` is called and its room 'new' opens.
test.each([
  ['the one there is', null, 'old'],
  ['a new one in place of an archived one', '2025-01-01T00:00:00Z', 'new'],
])('a message to a relay opens %s', async (_, archivedAt, opened) => {
  const old = room('old', {
    kind: 'dm',
    purpose: 'relay_dm',
    relay: { id: 'tides', name: 'Tides' },
    archivedAt,
  });
  const state = { workspace: { id: 'w1' }, conversations: new Map([['old', old]]) };
  await messageRelay(workspace({ state }), 'tides');
  expect(router.push).toHaveBeenLastCalledWith(`/room/${opened}`);
});
