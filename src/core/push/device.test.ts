/*
 * Checks the two promises that push calls share in module state: the queue that tells a server of
 * changed switches, and the one token request. Platform modules are mocked, so each test decides
 * when an answer comes or is lost.
 */
import type { PushPrefs } from '#/core/records/account';
import type { Api } from '#/core/server/api';
import { pushToken, updatePrefs } from './device';

const mockAsked = jest.fn();
jest.mock('#/platform/push', () => ({ requestPushToken: () => mockAsked() }));
jest.mock('#/platform/device', () => ({ pushProjectId: 'project' }));
jest.mock('#/platform/preferences', () => ({
  // Without a saved token `updatePrefs` tells the server nothing, and `told` would stay empty.
  readText: (key: string) => (key === 'wickloft.push.token' ? 'phone' : null),
  writeText: () => {},
}));

test('a switch pressed twice is told to the server in that order, also when the first call is lost', async () => {
  const told: Partial<PushPrefs>[] = [];
  let lose = (_: Error) => {};
  const api = {
    server: 'https://team.example',
    updateDevice(_: string, prefs: Partial<PushPrefs>) {
      told.push(prefs);
      return told.length > 1 ? Promise.resolve() : new Promise<void>((_, reject) => (lose = reject));
    },
  } as unknown as Api;

  updatePrefs(api, { messages: false });
  const last = updatePrefs(api, { messages: true });
  // Lets waiting promise callbacks run, so a second call that didn't queue would show up here.
  await new Promise(setImmediate);
  expect(told).toEqual([{ messages: false }]);
  lose(new Error('No connection.'));
  await last;
  expect(told).toEqual([{ messages: false }, { messages: true }]);
});

test('a push service that never answers is asked again', async () => {
  jest.useFakeTimers();
  mockAsked.mockReturnValueOnce(new Promise(() => {})).mockResolvedValue('phone');
  const first = pushToken();
  // As long as `PATIENCE`: the timeout clears `asked`, so the next call makes a new request.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await first).toBeNull();
  expect(await pushToken()).toBe('phone');
  jest.useRealTimers();
});
