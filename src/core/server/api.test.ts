/*
 * Checks the client's requests against a faked fetch, without a server. The first table makes one
 * call per row and compares the method, path and body it sends with the row's title. The second
 * feeds a few calls an answer that isn't JSON and expects them to fail rather than report a
 * result.
 */
import { type Api, createApi } from './api';

/**
 * Its colons show whether a time is encoded in a query: they must arrive as %3A.
 */
const time = '2026-03-01T10:00:00Z';
/**
 * The const assertion keeps start as the literal 'due' instead of widening it to string.
 */
const recurring = { agentId: 'a', start: 'due' } as const;

// The expected text also fixes the order of query fields: q comes first although the call names
// limit first. Fields that are false, undefined or blank must be missing from the query, while a
// false in a body, as in recover, must be sent.
test.each<[string, (api: Api) => Promise<unknown>]>([
  ['GET /api/rooms/r/messages', (api) => api.messages('r')],
  ['GET /api/rooms/r/messages?before=2026-03-01T10%3A00%3A00Z', (api) => api.messages('r', time)],
  [
    'GET /api/files?q=a+b&type=image%2Cpdf&limit=40',
    (api) => api.files({ limit: 40, type: ['image', 'pdf'], agents: false, q: 'a b' }),
  ],
  ['GET /api/files?agents=1', (api) => api.files({ agents: true })],
  ['GET /api/files/f/info', (api) => api.fileInfo('f')],
  ['GET /api/files/f/info?download=1', (api) => api.fileInfo('f', true)],
  ['GET /api/audit?limit=50', (api) => api.audit({ before: undefined, limit: 50 })],
  ['GET /api/todos?scope=mine&attention=1', (api) => api.tasks('mine', { q: '  ', attention: true })],
  // Ids go as they are, but for a few.
  ['POST /api/rooms/a b/join {}', (api) => api.joinRoom('a b')],
  ['POST /api/relays/a%2Fb%20c/dm {}', (api) => api.openRelayDm('a/b c')],
  ['POST /api/todos/a%2Fb%23c/seen {}', (api) => api.todoSeen('a/b#c')],
  ['POST /api/todos/a b/pause {"paused":true}', (api) => api.pauseTodo('a b', true)],
  ['DELETE /api/todos/a%20b/dependencies/c d', (api) => api.removeDependency('a b', 'c d')],
  ['DELETE /api/todos/a%20b/relations/c%20d', (api) => api.removeRelation('a b', 'c d')],
  // What a body says, and what it leaves out.
  ['POST /api/rooms/r/messages {"body":"hi","parentId":null}', (api) => api.postMessage('r', 'hi')],
  ['POST /api/todos/t/planning/approve {"agentId":"a"}', (api) => api.approvePlanning('t', 'a')],
  ['POST /api/todos/t/handoff {"agentId":"a","start":"due"}', (api) => api.handOff('t', recurring)],
  ['POST /api/agents/a/memories {"content":"x"}', (api) => api.remember('a', 'x', { scope: 'project' })],
  [
    'POST /api/runs/r/recover {"action":"resume","acknowledge":false}',
    (api) => api.recoverRun('r', 'resume'),
  ],
  ['POST /api/knowledge/held/h/discard {}', (api) => api.decideHeld('h', false)],
  ['DELETE /api/rooms/r {"confirmName":"Ops"}', (api) => api.deleteRoom('r', 'Ops')],
  ['PUT /api/projects/p/rooms/r', (api) => api.linkProjectRoom('p', 'r')],
])('%s', async (expected, call) => {
  // A new mock for each row, so calls[0] below can't be a request from an earlier one.
  const fetchMock = jest.fn().mockResolvedValue({ status: 200, text: async () => '{}' });
  globalThis.fetch = fetchMock;
  // An empty object needn't be a valid answer for the call. Its rejection is ignored, because only
  // the request that went out matters here.
  await call(createApi('https://a.example', 't', 'w')).catch(() => {});
  const [url, { method, body }] = fetchMock.mock.calls[0];
  // Calls without a body leave it undefined; filtering drops it, so that such a row ends after the
  // path with no trailing blank.
  expect([method, url.replace('https://a.example', ''), body].filter(Boolean).join(' ')).toBe(expected);
});

// These calls return something that the answer has to state, so a bare OK can't be taken for it.
test.each<[string, (api: Api) => Promise<unknown>]>([
  ['what a room notifies of', (api) => api.setNotify('r', 'off')],
  ['whether a pull request was found', (api) => api.reconcileTaskGithub('t')],
  ['whether the agents rest', (api) => api.pauseWorkspace(true)],
])("an answer of just a word doesn't say %s", async (_what, call) => {
  globalThis.fetch = jest.fn().mockResolvedValue({ status: 200, text: async () => 'OK' });
  // The rejection carries status 0 although the response itself had 200, which keeps an unreadable
  // answer apart from an error status sent by the server.
  await expect(call(createApi('https://a.example', 't', 'w'))).rejects.toMatchObject({ status: 0 });
});
