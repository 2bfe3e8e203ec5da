/*
 * Runs the bridge against a fake frame and a fake token call. `open` builds one bridge for a test,
 * `say` feeds it texts as if a page had sent them, and what the bridge posts is collected in
 * order. Token calls stay pending until `answer` resolves them, so a test can place a second
 * request or a reset between a question and its answer.
 */
import type { AppEvent } from '#/core/records/events';
import type { AppToken } from '#/core/records/integrations';
import { ApiError } from '#/core/server/request';
import { createBridge, type Surroundings } from './bridge';

const FOLDER = 'https://team.example/app-view/k/';
const hello = '{"wickloft":1,"type":"hello"}';
const request = (session: string, id = 'q') =>
  JSON.stringify({ wickloft: 1, type: 'token-request', id, session });

function open({ env = 'live', url = `${FOLDER}index.html` } = {}) {
  const posted: { type: string; session?: string; id?: string; error?: string }[] = [];
  const answers: ((token: AppToken) => void)[] = [];
  // Each call parks its resolver in `answers`, which is what `asked` counts. A call that
  // `mockRejectedValueOnce` takes over parks none.
  const token = jest.fn(() => new Promise<AppToken>((resolve) => answers.push(resolve)));
  let sessions = 0;
  const surroundings: Surroundings = {
    app: { id: 'a', name: 'Tides' },
    launch: { url, env, number: 1 },
    apiBase: 'https://team.example',
    viewer: { id: 'm', name: 'Ana', handle: 'ana' },
    theme: { mode: 'light', tokens: {} },
  };
  const bridge = createBridge(surroundings, {
    token,
    newSession: () => {
      sessions += 1;
      return `s${sessions}`;
    },
    onStarted: () => {},
  });
  bridge.connect({ post: (text) => posted.push(JSON.parse(text)) });
  return {
    bridge,
    token,
    posted,
    asked: () => answers.length,
    say: (text: string, from = `${FOLDER}index.html`) => bridge.hear(text, from),
    /** Lets the server answer everything that was asked so far. */
    async answer() {
      // Resolvers stay in the list after use. Resolving a settled promise again does nothing, so
      // `answer` can be called repeatedly.
      for (const resolve of answers) resolve({ token: 't', expiresAt: 'later' });
      await Promise.resolve();
      // The tick comes after the queued promise steps, so the bridge has finished its own awaits
      // and posted before the list is read.
      await new Promise(process.nextTick);
      return posted.map(({ type, session }) => (session ? `${type} ${session}` : type));
    },
  };
}

test('a page is greeted once, and gets further tokens for its own session only', async () => {
  const { say, answer } = open();
  say(hello);
  say(hello);
  expect(await answer()).toEqual(['init s1']);
  // No session `s2` was opened, so this is dropped, and only the request for `s1` adds a token.
  say(request('s2'));
  say(request('s1'));
  expect(await answer()).toEqual(['init s1', 'token']);
});

test('a page whose token got lost begins once there is a connection', async () => {
  // `answer` waits for a real `nextTick` and would hang on a faked one.
  jest.useFakeTimers({ doNotFake: ['nextTick'] });
  const { token, say, answer } = open();
  token.mockRejectedValueOnce(new ApiError('No connection.', 0));
  say(hello);
  expect(await answer()).toEqual([]);
  jest.advanceTimersByTime(10_000);
  expect(await answer()).toEqual(['init s1']);
  jest.useRealTimers();
});

test('however often a page asks for a token, one call is under way, and each request gets its answer', async () => {
  const { token, say, answer } = open();
  say(hello);
  await answer();
  // The greeting made call one, and these 3000 requests share call two. Their ids are only q0, q1
  // and q2, hence three answers.
  for (let asked = 0; asked < 3000; asked += 1) say(request('s1', `q${asked % 3}`));
  expect(token).toHaveBeenCalledTimes(2);
  expect(await answer()).toEqual(['init s1', 'token', 'token', 'token']);
  say(request('s1'));
  expect(token).toHaveBeenCalledTimes(3);
});

test('each request is told that there is no token, and the next one asks again', async () => {
  const { token, say, answer, posted } = open();
  say(hello);
  await answer();
  token.mockRejectedValueOnce(new ApiError('The app was archived.', 403));
  for (const id of ['a', 'b']) say(request('s1', id));
  await answer();
  // The first message is the `init` of the greeting, so the refusals start at index 1.
  expect(posted.slice(1)).toMatchObject(['a', 'b'].map((id) => ({ id, error: 'The app was archived.' })));
  say(request('s1', 'c'));
  await answer();
  expect(posted.at(-1)).toMatchObject({ id: 'c', token: 't' });
});

test('what one page asked for is not told to the next', async () => {
  const { bridge, say, answer } = open();
  say(hello);
  bridge.reset();
  expect(await answer()).toEqual([]);
  say(hello);
  expect(await answer()).toEqual(['init s2']);
  say(request('s2'));
  // The call made for `s2` is still under way, and the next greeting shares it. Its result starts
  // `s3`, while the request of `s2` goes unanswered.
  bridge.reset();
  say(hello);
  expect(await answer()).toEqual(['init s2', 'init s3']);
});

test.each([
  ['another app of the same server', 'https://team.example/app-view/other/index.html', {}],
  ['another site', 'https://team.example.evil.example/app-view/k/', {}],
  ['nowhere', 'about:blank', {}],
  ['a page outside any app', 'https://team.example/page', { url: 'https://team.example/page' }],
  ['a launch without an environment', `${FOLDER}index.html`, { env: '' }],
])('%s gets no token', (_, from, launch) => {
  const { say, asked } = open(launch);
  say(hello, from);
  expect(asked()).toBe(0);
});

test('changes of records are told only to the app and the environment that have them', async () => {
  const { bridge, say, answer } = open();
  const change: AppEvent = {
    type: 'app.records.changed',
    appId: 'a',
    env: 'live',
    entity: 'e',
    ids: ['r'],
    change: 'x',
  };
  // Nobody has greeted yet, so this change is dropped, not kept for after the `init`.
  bridge.tellEvent(change);
  say(hello);
  bridge.tellEvent({ ...change, env: 'draft' });
  bridge.tellEvent({ ...change, appId: 'b' });
  expect(await answer()).toEqual(['init s1']);
  bridge.tellEvent(change);
  expect(await answer()).toEqual(['init s1', 'records-changed']);
});
