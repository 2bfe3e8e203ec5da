/*
 * Runs a test server and plays out what happens when an agent needs somebody's word: access its
 * owner must allow, a question for a teammate, and a post in another room. People act through HTTP
 * calls, while the outcome is mostly read from the events that reach Greta's listener. The helpers
 * wait for the next fitting event, so they have to be awaited in the order in which the server
 * sends them.
 */
import type { SystemRecord } from '#/core/records/messages';
import { type Caller, type Listener, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let ben: Caller;
let greta: Caller;
let listener: Listener;

// Server and sign-ins are shared by all tests, so a test must not count on what another one left
// behind.
beforeAll(async () => {
  server = await startTestServer();
  ana = await server.signIn('ana');
  ben = await server.signIn('ben');
  greta = await server.signIn('greta');
});
beforeEach(async () => {
  // The reset comes before listening, so each test begins with fresh data and a new listener.
  await server.door('reset');
  listener = await greta.listen();
});
afterEach(() => listener.socket.close());
afterAll(() => server.close());

/** Asks an agent for something and answers the record of what it can't do by itself. */
async function request(who: Caller, body: string): Promise<SystemRecord> {
  // Whoever posts, the system message is picked up by Greta's listener.
  await who.post('/api/rooms/room_general/messages', { body });
  const { message } = await listener.next('message.created', (event) => event.message.kind === 'system');
  return message.system as SystemRecord;
}

/**
 * Waits for the next message that the agent itself writes and gives its text.
 */
const answer = async () =>
  (await listener.next('message.created', ({ message }) => message.authorMemberId === 'agent_scout')).message
    .body;

/**
 * Waits for the next update of a system message, which is how a decision shows up in the
 * conversation.
 */
const ended = async () =>
  (await listener.next('message.updated', ({ message }) => message.kind === 'system')).message.system;

test('an owner allows less than was asked for, and the rest is asked for again', async () => {
  const body = '@scout update ~/books/march with https://rates.example and run `make books`';
  const { ownerAsk } = await request(greta, body);
  const id = ownerAsk?.id;
  const seenBy = async (who: Caller) =>
    (await who.get('/api/owner-asks')).body.asks.find((one: { id: string }) => one.id === id);
  // What the sentence comes to: updating means edit access, the command becomes a rule, and of the
  // web address only the host is kept.
  const access = {
    folders: [{ path: '~/books/march', edit: true }],
    commands: ['Bash(make books:*)'],
    web: ['rates.example'],
  };
  // The owner may decide, the requester may only look, and somebody who isn't involved doesn't
  // find the ask in the list.
  expect(await seenBy(ana)).toMatchObject({ status: 'open', canDecide: true, access });
  expect(await seenBy(greta)).toMatchObject({ canDecide: false });
  expect(await seenBy(ben)).toBeUndefined();

  const allow = (chosen: object) =>
    ana.post(`/api/owner-asks/${id}/decide`, { action: 'allow', scope: 'always', access: chosen });
  const more = { folders: [{ path: '~/secrets', edit: true }], commands: [], web: [] };
  // Allowing something that wasn't asked for is refused and leaves the ask open, or the next call
  // couldn't succeed.
  expect((await allow(more)).status).toBe(400);
  // Edit access was wanted and read access is given, so the folder stays partly unmet, and the
  // command wholly.
  const less = { folders: [{ path: '~/books/march', edit: false }], commands: [], web: ['rates.example'] };
  expect((await allow(less)).body).toMatchObject({ status: 'allowed', granted: less });
  // A decided ask can't be decided again, not even in the same way.
  expect((await allow(less)).status).toBe(409);
  expect((await ended())?.ownerAsk?.outcome).toBe(
    'Ana allowed read access to ~/books/march and rates.example',
  );
  expect(await answer()).toContain('I went without edit access to ~/books/march and make books.');

  // The scope was always, so the same request now lacks only what was held back before: reading
  // the folder and rates.example are covered.
  expect((await request(greta, body)).ownerAsk?.summary).toBe('edit access to ~/books/march and make books');
  const { grants } = (await ana.get('/api/agents/agent_scout/access')).body;
  // Once the grant is taken back, the web address has to be asked for again.
  await ana.call('DELETE', `/api/agents/agent_scout/access-grants/${grants[0].id}`);
  expect((await request(greta, body)).ownerAsk?.summary).toContain('rates.example');
});

test('a question goes to a teammate once the person who wanted it has confirmed', async () => {
  const { ownerAsk } = await request(greta, '@scout ask Ben whether the lift works again');
  const path = `/api/owner-asks/${ownerAsk?.id}`;
  expect(ownerAsk).toMatchObject({ status: 'pending_confirm', targetId: 'member_ben' });
  // Until Greta confirms, the ask doesn't exist for Ben: he gets 404 and not 403.
  expect((await ben.post(`${path}/decide`, { action: 'reply', text: 'Yes' })).status).toBe(404);

  await greta.post(`${path}/confirm`, { send: true });
  // Confirming opens the ask, and only then does Ben's reply count.
  expect((await ended())?.ownerAsk?.status).toBe('open');
  expect((await ben.post(`${path}/decide`, { action: 'reply', text: 'Since noon.' })).body.status).toBe(
    'answered',
  );
  expect(await answer()).toBe('Ben says: Since noon.');
});

test('stopping the work takes its question back', async () => {
  const { ownerAsk } = await request(greta, '@scout ask Ben whether the lift works again');
  const runs = (await greta.get('/api/rooms/room_general/runs')).body;
  // Only the run is cancelled here; the ask has to follow by itself.
  await greta.post(`/api/runs/${runs.at(-1).id}/cancel`);
  expect((await ended())?.ownerAsk).toMatchObject({
    id: ownerAsk?.id,
    status: 'cancelled',
    outcome: 'Cancelled',
  });
});

test('an agent posts elsewhere once the person has agreed, and not at all after a day', async () => {
  const offered = await request(greta, '@scout post in #support: The lift works again.');
  const path = (system: SystemRecord) => `/api/cross-posts/${system.crossPost?.id}/confirm`;
  // Nobody but the requester may confirm, so Ben is turned away before Greta's own answer goes
  // through.
  expect((await ben.post(path(offered), { post: true })).status).toBe(403);
  const { body } = await greta.post(path(offered), { post: true });
  expect(body).toMatchObject({ status: 'posted', targetLabel: '#support' });
  // The agent also writes its own reply, so the post is picked out by the id that the confirmation
  // returned.
  const posted = (
    await listener.next('message.created', ({ message }) => message.id === body.postedMessageId)
  ).message;
  expect(posted).toMatchObject({ roomId: 'room_support', body: 'The lift works again.' });
  expect(posted.postedFor).toEqual({ requesterId: 'member_greta', fromLabel: '#general' });

  await request(greta, '@scout forward this to #support');
  // An hour past the limit of 24, so that the regular look at open offers finds this one too old.
  await server.door('clock', { now: Date.now() + 25 * 3600_000 });
  await listener.next('message.updated', ({ message }) => message.system?.crossPost?.status === 'expired');
  // Takes the shifted clock back, so that it doesn't outlast this test.
  await server.door('clock', { now: null });
});
