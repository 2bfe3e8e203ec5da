/*
 * Runs `useHuddles` against a mocked `request` and a fake clock, and looks at `comingUp` after
 * news, a reconnection, an answer and a cancellation. The mock replies by path, so the hook's
 * loads can come in any order.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { WorkspaceEvent } from '#/core/records/events';
import type { Meeting } from '#/core/records/meetings';
import { request } from '#/core/server/request';
import { emitConnected, emitWorkspaceEvent } from '#/core/workspace/buses';
import { inside } from '#/core/workspace/testing';
import { useHuddles } from './useHuddles';

// The hook ignores workspace events unless its screen is in front.
jest.mock('expo-router', () => ({ useIsFocused: () => true }));
jest.mock('#/core/server/request', () => ({
  ...jest.requireActual('#/core/server/request'),
  request: jest.fn(),
}));

const wrapper = inside({
  account: { server: 'https://s', token: 't' },
  state: { workspace: { id: 'w1' } },
});

// News is gathered for a while before it leads to a load, so the tests move the clock themselves.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('what others change is seen without a pull, and so is what happened while the phone slept', async () => {
  // The mock reads this at the time of the request, so setting it stands for a change made by
  // someone else.
  let title = 'Lamp oil';
  // The path is the fifth argument of `request`.
  const loads = () => jest.mocked(request).mock.calls.filter(([, , , , path]) => path === '/api/meetings');
  jest
    .mocked(request)
    .mockImplementation(async (_server, _token, _workspace, _method, path) =>
      path === '/api/meetings' ? [{ id: 'm1', title, updatedAt: '2' }] : { live: [], huddles: [] },
    );
  const { result } = renderHook(() => useHuddles(undefined), { wrapper });
  await act(async () => {});

  title = 'Lamp oil and wicks';
  const card = { type: 'message.updated', message: { scheduledHuddle: {} } } as WorkspaceEvent;
  // Twenty cards at once may cost one load: with the first, that makes the two expected below.
  for (let guest = 0; guest < 20; guest++) emitWorkspaceEvent(card);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(result.current.comingUp).toMatchObject([{ title }]);
  expect(loads()).toHaveLength(2);

  title = 'Wicks';
  await act(async () => emitConnected());
  expect(result.current.comingUp).toMatchObject([{ title }]);

  // This reply is older than what is listed, '1' against '2', so the newer title has to stay.
  const late = { id: 'm1', title: 'Lamp oil', updatedAt: '1' };
  jest.mocked(request).mockResolvedValueOnce(late);
  await act(() => result.current.answer(late as Meeting, 'yes'));
  expect(result.current.comingUp).toMatchObject([{ title }]);
});

test('what a reminder led to is listed when it is over, and gone once it was cancelled here', async () => {
  // The list comes back empty, so this meeting can reach `comingUp` just by being loaded by its
  // id.
  const over = { id: 'm1', title: 'Lamp oil', state: 'over', updatedAt: '1' };
  jest
    .mocked(request)
    .mockImplementation(async (_server, _token, _workspace, _method, path) =>
      path === '/api/meetings' ? [] : path.startsWith('/api/meetings/m1') ? over : { live: [], huddles: [] },
    );
  const { result } = renderHook(() => useHuddles('m1'), { wrapper });
  await act(async () => {});
  expect(result.current.comingUp).toMatchObject([over]);

  // The mock goes on returning the meeting after this. It stays away because the hook remembers
  // the cancelled id and stops asking for it, even when the next card causes a reload.
  await act(() => result.current.cancel(over as Meeting));
  const card = { type: 'message.updated', message: { scheduledHuddle: {} } } as WorkspaceEvent;
  emitWorkspaceEvent(card);
  await act(() => jest.advanceTimersByTimeAsync(2000));
  expect(result.current.comingUp).toEqual([]);
});
