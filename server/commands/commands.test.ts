/*
 * Runs the command, grant, feed and away routes against a real test server, signed in as different
 * people. The tests share one server and three callers, and the data is reset after each test, so
 * none may rely on what another left behind. Where a test is about who learns of something, it
 * listens to the pushed events as well as the replies.
 */
import type { Approval, Run } from '#/core/records/runs';
import { type Caller, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let greta: Caller;
let luca: Caller;

// Signed in once for all tests, so these sessions have to outlast the reset between them.
beforeAll(async () => {
  server = await startTestServer();
  [ana, greta, luca] = await Promise.all([
    server.signIn('ana'),
    server.signIn('greta'),
    server.signIn('luca'),
  ]);
});

afterEach(() => server.door('reset'));
afterAll(() => server.close());

/**
 * A valid request for a summary; each test overrides only the fields it is about.
 */
const summary = (fields: object) => ({
  kind: 'tldr',
  roomId: 'room_leads',
  messageId: 'msg_leads-3',
  thread: false,
  agentId: null,
  remember: false,
  ...fields,
});

test("a private answer reaches nobody but whoever asked, not even the agent's owner who allowed it", async () => {
  // Both listen before the command is sent, so no early event can be missed.
  const [asking, watching] = await Promise.all([luca.listen(), ana.listen()]);
  const { runId } = (await luca.post('/api/commands/ephemeral', summary({ agentId: 'agent_ledger' }))).body;
  const approvals: Approval[] = (await ana.get('/api/approvals')).body;
  // The owner does see that an approval is waiting, but its text must not hold the content.
  const waiting = approvals.find(({ run }) => run.id === runId);
  expect(waiting?.text).not.toContain('eleventh line');
  expect((await ana.post(`/api/runs/${runId}/approve`)).status).toBe(204);

  const { run } = await asking.next(
    'run.updated',
    (event) => event.run.id === runId && event.run.status === 'succeeded',
  );
  expect(run.ephemeral?.result).toContain('eleventh line');
  const listed: Run[] = (await ana.get('/api/rooms/room_leads/runs')).body;
  expect(listed.map(({ id }) => id)).not.toContain(runId);
  // Looks through everything pushed to the owner up to here, whatever the type of event.
  expect(JSON.stringify(watching.events)).not.toContain(runId);
  for (const { socket } of [asking, watching]) socket.close();
});

test('nobody sums up what the person themselves cannot read', async () => {
  expect((await greta.post('/api/commands/ephemeral', summary({ agentId: 'agent_scout' }))).status).toBe(404);
  // The same request and agent for another room, to show that the refusal isn't tied to one place.
  const elsewhere = summary({ agentId: 'agent_scout', roomId: 'room_general' });
  expect((await greta.post('/api/commands/ephemeral', elsewhere)).status).toBe(404);
});

test('the agent that was picked is asked from then on, where it can read along', async () => {
  // Starting from 1970 makes older messages count as missed, however far she has read. Without
  // any, the route would report her as caught up before it looked for an agent.
  const since = new Date(0).toISOString();
  const catchUp = (fields: object) =>
    ana.post('/api/commands/catchup', { roomId: 'room_release', since, ...fields });
  // No agent was picked yet, hence 409. The next call picks one with `remember`, and the third
  // leaves it out and still gets it.
  expect((await catchUp({})).status).toBe(409);
  expect((await catchUp({ agentId: 'agent_scout', remember: true })).status).toBe(200);
  expect((await catchUp({})).body).toMatchObject({ agentId: 'agent_scout', covers: '#release-3' });
  expect((await catchUp({ roomId: 'dm_ana-ben' })).status).toBe(409);
});

// Managing the agent is what counts: owning the workspace or being allowed to use the agent is not
// enough.
test.each([
  ['ben', 'agent_mason', 200, 'owns it'],
  ['ana', 'agent_mason', 200, 'helps to manage it'],
  ['ana', 'agent_pilot', 403, 'only owns the workspace'],
  ['greta', 'agent_mason', 403, 'may only use it'],
])('%s writes a permission for %s: %i, who %s', async (handle, agentId, status) => {
  const caller = await server.signIn(handle);
  const path = `/api/agents/${agentId}/grants`;
  // Counted before and after, so a refusal must also leave the list as it was.
  const before = (await ana.get(path)).body.length;
  expect((await caller.post(path, { text: 'You may merge what is green.', expiresAt: null })).status).toBe(
    status,
  );
  expect((await ana.get(path)).body).toHaveLength(before + (status === 200 ? 1 : 0));
});

test('following again only adds, and a part of it can be ended', async () => {
  const follow = (path: string, features?: string[]) =>
    ana.post(`/api/rooms/room_release/${path}`, { service: 'linear', scope: 'eng', features });
  // 'issues' and then 'comments' gives both. Ending 'issues' leaves 'comments', and ending without
  // naming features removes the whole subscription.
  await follow('feeds', ['issues']);
  expect((await follow('feeds', ['comments'])).body).toMatchObject({
    scope: 'ENG',
    features: ['issues', 'comments'],
  });
  expect((await follow('feeds/unsubscribe', ['issues'])).body.subscription.features).toEqual(['comments']);
  expect((await follow('feeds/unsubscribe')).body).toEqual({ subscription: null });
  expect((await ana.get('/api/rooms/room_release/feeds')).body).toEqual([]);
});

test('whoever writes to somebody who is away is told so by their stand-in', async () => {
  // An hour ahead, so that the period is still running when the message arrives.
  const until = new Date(Date.now() + 3600_000).toISOString();
  const { period } = (await ana.post('/api/away', { until, note: 'At the dentist' })).body;
  const listener = await greta.listen();
  await greta.post('/api/rooms/dm_ana-greta/messages', { body: 'Are you there?' });
  const { message } = await listener.next('message.created', (event) => Boolean(event.message.standIn));
  expect(message.standIn).toEqual({ forMemberId: ana.memberId, kind: 'away_note' });
  await ana.post(`/api/stand-ins/agent_understudy/periods/${period.id}/end`);
  // A period can be ended once; the second try no longer finds it.
  expect((await ana.post(`/api/stand-ins/agent_understudy/periods/${period.id}/end`)).status).toBe(404);
  listener.socket.close();
});
