/*
 * Runs the server calls against a fake `fetch`, from the headers they send to the values or errors
 * that come of an answer. `checkServer`, `findServer` and the calls of `callsTo` all end in the
 * same `fetch`, so one mock serves them all: a test sets what it gives, makes the call and looks
 * at the outcome. The listeners for signing out live as long as the module, so the test that adds
 * one also removes it.
 */
import type { MessageRecord } from '#/core/records/messages';
import { callsTo } from './calls';
import { type Abort, ApiError, checkServer, findServer, onSignedOut, request } from './request';

const SERVER = 'https://team.example:8443';
const fetchMock = jest.fn();

beforeEach(() => {
  // Drops the recorded calls too: the test of the headers reads `mock.calls[0]` and must find its
  // own.
  fetchMock.mockReset();
  globalThis.fetch = fetchMock;
});

function answer(status: number, text: string) {
  // Holds for every call until it is set again. A status and a text are all that `request` reads
  // of a response.
  fetchMock.mockResolvedValue({ status, text: async () => text });
}

// An empty token or workspace counts as none, so its header is left out altogether rather than
// sent without a value.
test.each([
  [
    'a signed-in call with a body',
    't',
    'w',
    {},
    ['Authorization', 'Content-Type', 'X-Wickloft-Understands', 'X-Workspace-Id'],
  ],
  ['one without', 't', 'w', undefined, ['Authorization', 'X-Wickloft-Understands', 'X-Workspace-Id']],
  ['the workspace list', 't', null, undefined, ['Authorization', 'X-Wickloft-Understands']],
  ['signing in', null, null, { email: 'a' }, ['Content-Type', 'X-Wickloft-Understands']],
  ['a call with an empty token', '', '', undefined, ['X-Wickloft-Understands']],
])('headers of %s', async (_name, token, workspaceId, body, expected) => {
  answer(200, '{}');
  await request(SERVER, token, workspaceId, 'POST', '/api/x?y=1', body);
  const [url, options] = fetchMock.mock.calls[0];
  expect(url).toBe(`${SERVER}/api/x?y=1`);
  expect(Object.keys(options.headers).sort()).toEqual(expected);
  // Without a body this expects undefined, not the text "undefined"; an empty record still goes
  // out as "{}".
  expect(options.body).toBe(body && JSON.stringify(body));
});

const WEB_PAGE = '<!doctype html><title>Welcome to our hotel</title>';

// A 204 is never parsed. A web page gives the `UNREADABLE` object, which equals an empty record
// here; it is up to the calls of `callsTo` to refuse it.
test.each([
  [204, '', {}],
  [200, WEB_PAGE, {}],
  [200, '[1]', [1]],
])('an answer %i %s', async (status, text, expected) => {
  answer(status, text);
  expect(await request(SERVER, 't', 'w', 'GET', '/api/x')).toEqual(expected);
});

// The server's own words win. Where `error` is null or missing, or the whole answer is null or a
// page, the sentence with the status takes their place.
test.each([
  [400, '{"error":"Pick a name."}', 'Pick a name.'],
  [400, '{"error":null}', 'The server answered 400.'],
  [502, WEB_PAGE, 'The server answered 502.'],
  [500, 'null', 'The server answered 500.'],
])('a refusal %i %s', async (status, text, message) => {
  answer(status, text);
  const refused = request(SERVER, 't', 'w', 'GET', '/api/x');
  await expect(refused).rejects.toBeInstanceOf(ApiError);
  await expect(refused).rejects.toMatchObject({ status, message });
});

// Half an answer comes with status 200, but it starts like JSON and can't be parsed, so it counts
// as a broken connection and the status becomes 0.
test.each([
  ['no answer', () => fetchMock.mockRejectedValue(new TypeError('Network request failed'))],
  ['half an answer', () => answer(200, '[{"id":"m1","bo')],
])('%s names the server without its scheme', async (_name, happens) => {
  happens();
  await expect(request(SERVER, null, null, 'GET', '/api/x')).rejects.toMatchObject({
    status: 0,
    message: "Can't reach team.example:8443. Check the address and your connection.",
  });
});

test('a refused token signs out before the call fails; a wrong password signs nobody out', async () => {
  const events: string[] = [];
  const stop = onSignedOut((server, token) => events.push(`signed out of ${server} with ${token}`));
  answer(401, '{"error":"No."}');

  await request(SERVER, 'old', 'w', 'GET', '/api/x').catch(() => events.push('failed'));
  // The order matters: listeners are called before the error is thrown, so whoever catches it
  // finds the person signed out already.
  expect(events).toEqual([`signed out of ${SERVER} with old`, 'failed']);

  // Without a token a 401 can only mean wrong credentials, so no listener hears of it.
  await request(SERVER, null, null, 'POST', '/api/auth/login', {}).catch(() => events.push('failed'));
  expect(events.slice(2)).toEqual(['failed']);
  stop();
});

test('a connection that died is not waited for without end', async () => {
  jest.useFakeTimers();
  // Settles only when its signal is aborted, like a connection that went dead without a word.
  fetchMock.mockImplementation(
    (_url, { signal }) =>
      new Promise((_resolve, reject) => signal.addEventListener('abort', () => reject(new Error('aborted')))),
  );
  // Caught at once, so that the rejection has a handler when it comes while the clock is moved on.
  const sent = request(SERVER, 't', 'w', 'POST', '/api/x').catch((error) => error);
  // The limit for writing. A GET would still be waiting, as reading may take 120,000.
  await jest.advanceTimersByTimeAsync(60_000);
  expect(await sent).toMatchObject({ status: 0 });

  const abort: Abort = {};
  const ended = request(SERVER, 't', 'w', 'POST', '/api/x', {}, abort).catch((error) => error);
  // `request` fills in `cancel` before it first waits for anything, so it can be called right
  // away, with no timer moved on.
  abort.cancel?.();
  expect(await ended).toMatchObject({ status: 0 });
  jest.useRealTimers();
});

const NOT_OURS = "That address answered, but it isn't a Wickloft server.";

// An `expectedStatus` of null stands for success. A refusal keeps its own status and words; only a
// success without a version is told to be no Wickloft server.
test.each([
  [200, '{"version":"2.4.0"}', null, undefined],
  [200, '{"version":""}', 0, NOT_OURS],
  [200, WEB_PAGE, 0, NOT_OURS],
  [200, 'null', 0, NOT_OURS],
  [404, WEB_PAGE, 404, 'The server answered 404.'],
])('checking a server that answers %i %s', async (status, text, expectedStatus, message) => {
  answer(status, text);
  const outcome = await checkServer(SERVER).catch((error) => error);
  if (expectedStatus === null) expect(outcome).toEqual({ version: '2.4.0' });
  else expect(outcome).toMatchObject({ status: expectedStatus, message });
});

const INVITATION = `${SERVER}/join/AB12-CD34`;

// The address itself is tried first, then the places above it, the nearest first. For
// "/team/join/AB12?a=b" both "/team" and the bare origin answer, and "/team" wins. When none does,
// the error is the one of the address itself.
test.each([
  ['the link of an invitation', INVITATION, [SERVER], SERVER],
  ['a server under a path', `${SERVER}/team`, [`${SERVER}/team`, SERVER], `${SERVER}/team`],
  ['an invitation from there', `${SERVER}/team/join/AB12?a=b`, [`${SERVER}/team`, SERVER], `${SERVER}/team`],
  ['a page without a path', `${SERVER}?a=b`, [SERVER], SERVER],
  ['no server at all', INVITATION, [], 'The server answered 404.'],
])('finding the server of %s', async (_name, address, servers, found) => {
  fetchMock.mockImplementation(async (url: string) =>
    servers.some((server) => url === `${server}/api/server`)
      ? { status: 200, text: async () => '{"version":"2.4.0"}' }
      : { status: 404, text: async () => WEB_PAGE },
  );
  expect(await findServer(address).catch(({ message }) => message)).toBe(found);
});

test('an address that never answers is given up while the person waits', async () => {
  jest.useFakeTimers();
  fetchMock.mockImplementation(
    (_url, { signal }) => new Promise((_, fail) => signal.addEventListener('abort', () => fail(new Error()))),
  );
  const outcome = findServer(INVITATION).catch((error) => error);
  // More than the 15,000 that a check may take, yet less than the 45,000 that this address and the
  // two places above it would need one after the other. They have to be tried together.
  await jest.advanceTimersByTimeAsync(20_000);
  jest.useRealTimers();
  expect(await outcome).toMatchObject({ message: expect.stringContaining("Can't reach") });
});

// An empty answer or a plain word is enough for a change. A page means that something else
// answered, and half an answer that the connection broke.
test.each([
  [204, '', 'done'],
  [200, '', 'done'],
  [200, '{"ok":true}', 'done'],
  [200, 'null', 'done'],
  [200, 'OK', 'done'],
  [200, WEB_PAGE, NOT_OURS],
  [200, '{"ok":tr', expect.stringContaining("Can't reach")],
])('a change that needs no answer gets %i "%s"', async (status, text, outcome) => {
  answer(status, text);
  // Renamed because `answer` here is what sets the fake response.
  const { send, answer: fields } = callsTo(SERVER, 't', 'w');
  const sent = [send('DELETE', '/api/x'), fields([], 'PATCH', '/api/x', {})].map((call) =>
    call.then(
      () => 'done',
      ({ message }) => message,
    ),
  );
  expect(await Promise.all(sent)).toEqual([outcome, outcome]);
});

// A field that is null counts as missing. Reading with no fields named still needs a record,
// though a change accepts null.
test.each([
  ['a list', '[]', '{}'],
  ['a record', '{"id":"m1"}', '{"ok":true}'],
  ['its fields', '{"root":{}}', '{"replies":[]}'],
  ['its fields', '{"root":{}}', '{"root":null}'],
  ['a record to read', '{}', 'null'],
])('an answer without %s has failed', async (promise, good, bad) => {
  const { list, record, answer: fields } = callsTo(SERVER, 't', 'w');
  // Makes a new call each time, so that it meets the answer set just before.
  const call = () => {
    if (promise === 'a list') return list('GET', '/api/x');
    if (promise === 'a record') return record<MessageRecord>('POST', '/api/x');
    if (promise === 'a record to read') return fields([], 'GET', '/api/x');
    return fields<{ root: object }>(['root'], 'GET', '/api/x');
  };
  answer(200, good);
  expect(await call()).toEqual(JSON.parse(good));
  // What a mere change lets pass, an empty text or "OK", is a failure once something was promised.
  for (const text of [bad, WEB_PAGE, 'OK', '']) {
    answer(200, text);
    await expect(call()).rejects.toMatchObject({ status: 0, message: NOT_OURS });
  }
});
