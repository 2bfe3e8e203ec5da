/*
 * Tests the relay cache and the opening of a relay's conversation against a made-up workspace. The
 * cache lives in the module, not in a component, so separate renders share it and the steps of the
 * first test build on one another.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import type { ReactNode } from 'react';
import type { RelayProfile } from '#/core/records/integrations';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { room } from '#/core/workspace/fixtures';
import { forgetRelayProfiles, messageRelay, useRelayProfiles } from './relays';

// Navigation is replaced by a mock, so the test can read which room was opened.
jest.mock('expo-router', () => ({ router: { push: jest.fn() } }));

const tide: RelayProfile = {
  id: 'tide',
  name: 'Tide',
  handle: 'tide',
  kind: 'custom',
  description: '',
  takesDms: true,
};
const relays = jest.fn(async () => [tide]);
const openRelayDm = jest.fn(async () => room('new', { kind: 'dm' }));

/**
 * The given fields replace whole entries, not parts of them, so a new state has to bring its
 * workspace id along.
 */
const workspace = (fields: object = {}) =>
  ({
    api: { relays, openRelayDm },
    account: { server: 'https://s' },
    capabilities: { features: ['relay-dms'] },
    state: { workspace: { id: 'w1' }, conversations: new Map() },
    upsertConversation: jest.fn(),
    ...fields,
  }) as unknown as WorkspaceContext;

function show(current = workspace()) {
  const wrapper = ({ children }: { children: ReactNode }) => (
    <WorkspaceSourceContext value={{ current: () => current, subscribe: () => () => {} }}>
      {children}
    </WorkspaceSourceContext>
  );
  return renderHook(useRelayProfiles, { wrapper }).result;
}

test('the relays are asked for once a minute, or when a change made them old', async () => {
  const first = show();
  await waitFor(() => expect(first.current).toEqual([tide]));
  // No waiting here: the second render finds the first one's answer in the cache, under the same
  // server and workspace.
  expect(show().current).toEqual([tide]);
  expect(relays).toHaveBeenCalledTimes(1);

  relays.mockResolvedValue([{ ...tide, name: 'Tides' }]);
  // Marks the kept answer as old and makes the mounted hook ask again.
  act(forgetRelayProfiles);
  // The old list stays up until the new answer is in, so nothing flickers to empty.
  expect(first.current).toEqual([tide]);
  await waitFor(() => expect(first.current[0]?.name).toBe('Tides'));

  // The cache still holds an answer for this workspace, yet without the feature the hook gives
  // none.
  expect(show(workspace({ capabilities: { features: [] } })).current).toEqual([]);
});

test.each([
  ['the one there is', null, 'old'],
  ['a new one in place of an archived one', '2025-01-01T00:00:00Z', 'new'],
])('a message to a relay opens %s', async (_, archivedAt, opened) => {
  const relay = { id: 'tide', name: 'Tide' };
  // An archived conversation is passed over, so the second case goes on to openRelayDm, which
  // answers with the room "new".
  const old = room('old', { kind: 'dm', purpose: 'relay_dm', relay, archivedAt });
  const state = { workspace: { id: 'w1' }, conversations: new Map([['old', old]]) };
  await messageRelay(workspace({ state }), 'tide');
  expect(router.push).toHaveBeenLastCalledWith(`/room/${opened}`);
});
