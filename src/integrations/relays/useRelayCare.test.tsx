/*
 * Takes a list of relays through two deletions made elsewhere, one noticed on reconnecting and one
 * when a change fails. The mocked `request` answers reads from a variable that the test shortens,
 * and any other method with a 404.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { Relay } from '#/core/records/integrations';
import { ApiError, request } from '#/core/server/request';
import { emitConnected } from '#/core/workspace/buses';
import { inside } from '#/core/workspace/testing';
import { useRelayCare } from './useRelayCare';

jest.mock('expo-router', () => ({ useNavigation: jest.fn() }));
jest.mock('#/ui/navigation', () => ({}));
jest.mock('#/core/server/request', () => ({
  ...jest.requireActual('#/core/server/request'),
  request: jest.fn(),
}));

const wrapper = inside({
  account: { server: 'https://s', token: 't' },
  state: { workspace: { id: 'w1' } },
});

test('a relay that was deleted elsewhere goes once the phone is back, or when it can’t be changed', async () => {
  let relays = ['tides', 'locker', 'helpdesk'].map((id) => ({ id, kind: 'custom' }));
  jest.mocked(request).mockImplementation(async (_server, _token, _workspace, method) => {
    if (method === 'GET') return relays;
    throw new ApiError('That relay was deleted.', 404);
  });
  const { result } = renderHook(useRelayCare, { wrapper });
  // Lets the first load settle before the list is checked.
  await act(async () => {});
  const shown = () => result.current.relays?.map(({ id }) => id);
  expect(shown()).toEqual(['tides', 'locker', 'helpdesk']);

  relays = relays.slice(1);
  await act(async () => emitConnected());
  expect(shown()).toEqual(['locker', 'helpdesk']);

  relays = relays.slice(1);
  // The 404 makes `api.remove` throw, so the filter that follows it in `remove` is never reached,
  // and still the row has to go.
  await act(() => result.current.remove({ id: 'locker', name: 'Locker' } as Relay));
  expect(shown()).toEqual(['helpdesk']);
});
