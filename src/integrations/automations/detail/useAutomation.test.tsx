import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { createBus } from '#/core/bus';
import type { Automation } from '#/core/records/integrations';
import { ApiError, request } from '#/core/server/request';
import { emitConnected } from '#/core/workspace/buses';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { useAutomationsPlace } from '../automations';
import { useAutomation } from './useAutomation';

jest.mock('expo-router', () => ({}));
jest.mock('#/platform/appState', () => ({}));
jest.mock('#/core/server/request', () => ({
  ...jest.requireActual('#/core/server/request'),
  request: jest.fn(),
}));

const tides = { id: 'tides', name: 'Tides', timeZone: 'Europe/Lisbon' };

function open() {
  const server = { status: 'pending', loads: 0 };
  jest.mocked(request).mockImplementation(async (...asked) => {
    const address = asked.find((part) => typeof part === 'string' && part.startsWith('/api/'));
    if (address === '/api/automations') return [tides];
    const run = { id: 'r1', runId: 'work', status: server.status };
    if (!String(address).includes('/runs')) return { ...tides, lastRun: run };
    server.loads += 1;
    return { runs: [run], more: false };
  });
  const bus = createBus();
  const runs = new Map<string, { id: string; status: string }>();
  const at = () =>
    ({
      account: { server: 'https://s', token: 't' },
      state: { workspace: { id: 'w1' }, runs },
      me: { id: 'ana' },
    }) as unknown as WorkspaceContext;
  const wrapper = ({ children }: { children: ReactNode }) => (
    <WorkspaceSourceContext value={{ current: at, subscribe: bus.subscribe }}>
      {children}
    </WorkspaceSourceContext>
  );
  return { server, runs, wrapper };
}

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('a run that ended before its page came, or while the phone slept, is not shown as running', async () => {
  const { server, runs, wrapper } = open();
  runs.set('work', { id: 'work', status: 'succeeded' });
  const { result } = renderHook(() => useAutomation('tides'), { wrapper });
  await pass(0);
  expect(result.current.runs.items).toMatchObject([{ status: 'pending' }]);
  server.status = 'completed';
  await pass(400);
  expect(result.current.runs.items).toMatchObject([{ status: 'completed' }]);

  server.status = 'failed';
  await act(async () => emitConnected());
  expect(result.current.runs.items).toMatchObject([{ status: 'failed' }]);
  const { loads } = server;
  await pass(60_000);
  expect(server.loads).toBe(loads);
});

test('what an action answers after its screen has gone stands in the list', async () => {
  const { wrapper } = open();
  const { result: place } = renderHook(useAutomationsPlace, { wrapper });
  place.current.list.subscribe(() => {});
  const { result, unmount } = renderHook(() => useAutomation('tides'), { wrapper });
  await pass(0);
  unmount();
  result.current.show({ ...tides, paused: true } as Automation);
  expect(place.current.list.current().value).toMatchObject([{ id: 'tides', paused: true }]);
});

test('a press whose answer got lost has set it off', async () => {
  const { wrapper } = open();
  const { result } = renderHook(() => useAutomation('tides'), { wrapper });
  await pass(0);
  const runs: object[] = [];
  jest.mocked(request).mockImplementation(async (_server, _token, _workspace, method) => {
    if (method === 'GET') return { ...tides, runs };
    runs.push({ id: `new ${runs.length}`, status: 'pending', trigger: 'manual', triggeredBy: 'ana' });
    throw new ApiError('No connection.', 0);
  });
  expect(await result.current.setOff(false)).toMatchObject({ id: 'new 0' });
  expect(runs).toHaveLength(1);
});

test.each([
  ['has ended by then', true, 'completed', 1],
  ['has ended by then, but may be an older one', false, 'completed', 2],
  ['goes on', false, 'pending', 1],
])('a first run that nobody heard of and that %s', async (_, wereKnown, status, expected) => {
  const { wrapper } = open();
  const runs: object[] = [];
  const started = { id: 'new', trigger: 'manual', triggeredBy: 'ana' };
  let line = wereKnown;
  jest.mocked(request).mockImplementation(async (_server, _token, _workspace, method) => {
    if (method === 'POST') runs.push({ ...started, status });
    if (!line) throw new ApiError('No connection.', 0);
    return { ...tides, runs: [...runs], more: false };
  });
  const { result } = renderHook(() => useAutomation('tides'), { wrapper });
  await pass(0);
  line = false;
  await expect(result.current.setOff(false)).rejects.toThrow('No connection.');
  line = true;
  await act(async () => void (await result.current.reload()));
  await act(async () => void (await result.current.setOff(false)));
  expect(runs).toHaveLength(expected);
});

test('an automation that somebody else deleted is no longer offered', async () => {
  const { wrapper } = open();
  const { result } = renderHook(() => useAutomation('tides'), { wrapper });
  await pass(0);
  jest.mocked(request).mockRejectedValue(new ApiError('That automation was deleted.', 404));
  await act(async () => void result.current.reload());
  expect(result.current).toMatchObject({ automation: undefined, error: 'That automation was deleted.' });
});
