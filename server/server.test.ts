/*
 * Tests the demo server from outside, over HTTP and its event socket, against the seeded data. One
 * server and the callers ana and ben are shared between tests; after each test the sockets are
 * closed and the server is reset, so no test may count on what another one did. Listeners are
 * opened before the call whose events they wait for, or the events could be missed. The door calls
 * steer the server itself: its clock, its reset and how it answers next.
 */
import { type Caller, type Listener, startTestServer, type TestServer } from './testing';

let server: TestServer;
let ana: Caller;
let ben: Caller;
/**
 * What the running test has opened; afterEach empties it.
 */
const open: Listener[] = [];

// Signed in once for the whole run, so the tokens of ana and ben have to outlast the reset after
// each test.
beforeAll(async () => {
  server = await startTestServer();
  ana = await server.signIn('ana');
  ben = await server.signIn('ben');
});

afterEach(async () => {
  // splice(0) empties the list while handing its listeners over, so the next test starts with
  // none. The sockets go before the reset, so its events reach no listener of a finished test.
  for (const listener of open.splice(0)) listener.socket.terminate();
  await server.door('reset');
});

afterAll(() => server.close());

/**
 * Tests listen through here and not through caller.listen, or their sockets would stay open when
 * they end.
 */
async function listen(caller: Caller): Promise<Listener> {
  const listener = await caller.listen();
  open.push(listener);
  return listener;
}

/**
 * The room as it stands in this caller's own list, with their counts, or undefined if it is not in
 * there.
 */
const conversation = async (caller: Caller, id: string) =>
  (await caller.get('/api/conversations')).body.find((one: { id: string }) => one.id === id);

describe('bad calls', () => {
  test.each([
    ['malformed JSON', 'POST', '/api/auth/login', '{"email":', 400],
    ['a JSON text that is no object', 'POST', '/api/auth/login', '[1]', 400],
    ['a field of the wrong kind', 'POST', '/api/auth/login', '{"email":7}', 400],
    ['an unknown path', 'GET', '/api/nothing', undefined, 404],
    ['a known path with the wrong method', 'DELETE', '/api/workspaces', undefined, 405],
    ['no token', 'GET', '/api/conversations', undefined, 401],
    ['an address that cannot be read', 'GET', '/api/rooms/%E0%A4%A/pins', undefined, 400],
  ])('%s is refused with a text', async (_, method, path, body, status) => {
    // Plain fetch and no Caller, so no token goes along. The unknown path still gets 404 and the
    // wrong method 405, not 401, so the route has to be settled before the token is asked for. In
    // the last path, %A lacks its second hex digit and cannot be decoded.
    const response = await fetch(`${server.url}${path}`, { method, body });
    expect(response.status).toBe(status);
    expect((await response.json()).error).toEqual(expect.any(String));
  });

  test('a forged token signs nobody in', async () => {
    // The first two parts stay as they were issued and only the third is swapped, so the 401 shows
    // that the third part counts.
    const [id, nonce] = ana.token.split('.');
    const headers = { Authorization: `Bearer ${id}.${nonce}.x` };
    expect((await fetch(`${server.url}/api/me`, { headers })).status).toBe(401);
  });
});

test('a newcomer signs up, makes a workspace, and a second one joins it with the code', async () => {
  // Makes an account and returns a function that calls the server with its token: POST when there
  // is a body, GET when there is none.
  const signUp = async (name: string) => {
    const fields = { name, email: `${name}@example.com`, password: 'long enough' };
    const response = await fetch(`${server.url}/api/auth/signup`, {
      method: 'POST',
      body: JSON.stringify(fields),
    });
    const { token, me } = await response.json();
    expect(me.workspaces).toEqual([]);
    return (path: string, body?: object) =>
      fetch(`${server.url}${path}`, {
        method: body ? 'POST' : 'GET',
        headers: { Authorization: `Bearer ${token}` },
        body: body && JSON.stringify(body),
      }).then((answer) => answer.json());
  };
  const rosa = await signUp('Rosa');
  const made = await rosa('/api/workspaces', { name: 'Garden' });
  const theo = await signUp('Theo');
  // The code has to work in small letters and with a space for the dash, as somebody might type
  // it.
  const inviteCode = made.workspace.inviteCode.toLowerCase().replace('-', ' ');
  const joined = await theo('/api/workspaces/join', { inviteCode });
  expect(joined.workspace.id).toBe(made.workspace.id);
  // Joining the workspace puts the newcomer into general at once, with nothing marked as unread.
  const [general] = await theo('/api/conversations');
  expect(general).toMatchObject({ name: 'general', unread: 0 });
  expect(general.memberIds).toHaveLength(2);
});

test('a message counts for the others and not for its author, until they read it on any phone', async () => {
  const counts = async (caller: Caller) => {
    const { unread, mentions } = await conversation(caller, 'room_release');
    return [unread, mentions];
  };
  // The room may have unread messages from the seed, so the later counts are compared with these.
  const [hers, [unread, mentions]] = await Promise.all([counts(ana), counts(ben)]);
  // Two listeners for Ben stand for two devices of one person; Ana's is there to show what she
  // does not hear.
  const [phone, laptop, other] = await Promise.all([listen(ben), listen(ben), listen(ana)]);
  const say = async (caller: Caller, body: string) =>
    (await caller.post('/api/rooms/room_release/messages', { body })).body;
  const sent = await say(ana, 'Look, @ben!');
  expect((await phone.next('message.created')).message).toMatchObject({ id: sent.id, body: 'Look, @ben!' });
  const gone = await say(ana, 'Or not, @ben.');
  await ana.call('DELETE', `/api/messages/${gone.id}`);
  const last = await say(ben, 'Looking.');
  // Both of Ana's messages named Ben, but the deleted one no longer counts and his own never did:
  // one more unread, one more mention. For Ana only Ben's message adds to the unread, and it
  // mentions nobody.
  expect(await counts(ben)).toEqual([unread + 1, mentions + 1]);
  expect(await counts(ana)).toEqual([hers[0] + 1, hers[1]]);

  await ben.post('/api/rooms/room_release/read');
  // Ben wrote last, so reading the room moves lastReadAt to the time of his own message.
  const read = { id: 'room_release', unread: 0, mentions: 0, lastReadAt: last.createdAt };
  for (const listener of [phone, laptop]) {
    expect((await listener.next('conversation.updated')).conversation).toMatchObject(read);
  }
  expect(await conversation(ben, 'room_release')).toMatchObject(read);
  // Both of Ben's devices have heard of it by now. That he has read the room is not told to Ana.
  expect(other.events).not.toContainEqual(expect.objectContaining({ type: 'conversation.updated' }));
});

test('pages of messages meet without a gap or a double', async () => {
  // Awaited one by one, so that the lines are stored in the order of their numbers.
  for (let i = 0; i < 70; i++) await ana.post('/api/rooms/room_marketing/messages', { body: `Line ${i}` });
  const newest = (await ana.get('/api/rooms/room_marketing/messages')).body;
  const before = encodeURIComponent(newest[0].createdAt);
  const older = (await ana.get(`/api/rooms/room_marketing/messages?before=${before}`)).body;
  expect(newest).toHaveLength(60);
  const lines = [...older, ...newest].map(({ body }) => body).filter((body) => body.startsWith('Line '));
  expect(lines).toEqual(Array.from({ length: 70 }, (_, i) => `Line ${i}`));
});

test('a private room, its messages and its files are closed to everybody else', async () => {
  const { body: room } = await ana.post('/api/rooms', { name: 'secrets', private: true, memberIds: [] });
  const form = new FormData();
  form.append('body', 'Keep this');
  // Quotes, spaces and a per cent sign have to come back unchanged in the name. The size of 6 is
  // the length of the word hidden.
  form.append('file', new Blob(['hidden']), 'plan "b" 100%.txt');
  const { body: message } = await ana.call('POST', `/api/rooms/${room.id}/files`, form);
  const [file] = message.attachments;
  expect(file).toMatchObject({ name: 'plan "b" 100%.txt', size: 6 });
  // Fetched without a token header, so the url has to be enough by itself.
  expect(await (await fetch(file.url)).text()).toBe('hidden');

  const listener = await listen(ben);
  // That nothing arrives is hard to wait for, so a message in an open room follows. Had the
  // private one reached Ben, it would have been the first he heard.
  await ana.post(`/api/rooms/${room.id}/messages`, { body: 'Still here' });
  await ana.post('/api/rooms/room_release/messages', { body: 'For everyone' });
  expect((await listener.next('message.created')).message.body).toBe('For everyone');
  for (const path of [
    `/api/rooms/${room.id}/messages`,
    `/api/messages/${message.id}/thread`,
    `/api/files/${file.id}/info`,
    `/api/rooms/${room.id}/runs`,
  ]) {
    // 404 and not 403, so the answer does not give away that there is such a room.
    expect(await ben.get(path)).toMatchObject({ status: 404 });
  }
  expect((await ben.post(`/api/rooms/${room.id}/join`)).status).toBe(404);
  // The first message, Keep this, would match the search if Ben were allowed to see it.
  expect((await ben.get('/api/search?q=keep')).body).not.toContainEqual(
    expect.objectContaining({ roomId: room.id }),
  );

  // Posting the file again where more people see it needs a confirmation, and gets 409 without
  // one. Afterwards the same file id that gave Ben 404 above gives him 200. The body may be empty
  // because a file goes with it.
  const again = { body: '', fileIds: [file.id] };
  expect((await ana.post('/api/rooms/room_release/messages', again)).status).toBe(409);
  const shared = await ana.post('/api/rooms/room_release/messages', { ...again, confirmWider: true });
  expect(shared.body.attachments).toHaveLength(1);
  expect((await ben.get(`/api/files/${file.id}/info`)).status).toBe(200);
});

test('an agent’s work shows to everyone, what was asked of it in private to nobody else', async () => {
  // For each recent run from Ana's chat with scout, whether the caller is shown its text.
  const asked = async (caller: Caller) => {
    const { body } = await caller.get('/api/agents/agent_scout/stats');
    const chat = body.recent.filter(({ roomId }: { roomId: string }) => roomId === 'agent_ana-scout');
    return chat.map(({ text }: { text: string }) => text !== '');
  };
  expect(await asked(ana)).toContain(true);
  // This shows that the runs are in Ben's list with their text blanked. The next line alone would
  // also pass on an empty list.
  expect(await asked(ben)).toContain(false);
  expect(await asked(ben)).not.toContain(true);
});

test('a mentioned agent goes to work and answers in the thread', async () => {
  const listener = await listen(ana);
  const { body: asked } = await ana.post('/api/rooms/room_design/messages', {
    body: '@scout who likes the bicycle?',
  });
  const statuses: string[] = [];
  // The filter does a second job: it notes each status of this run as the events go by, until the
  // run has succeeded.
  const { run } = await listener.next('run.updated', (event) => {
    if (event.run.triggerMessageId === asked.id) statuses.push(event.run.status);
    return event.run.triggerMessageId === asked.id && event.run.status === 'succeeded';
  });
  // A run may report the same status more than once. The Set keeps the first of each, in the order
  // they came.
  expect([...new Set(statuses)]).toEqual(['queued', 'running', 'succeeded']);
  const { body: thread } = await ana.get(`/api/messages/${asked.id}/thread`);
  expect(thread.replies).toEqual([
    expect.objectContaining({ id: run.replyMessageId, authorMemberId: 'agent_scout' }),
  ]);
});

test.each([
  ['mason', 'why does the timetable test fail?', /clock change/],
  ['scout', 'what do you know about espresso on Mars?', /I'd rather not guess/],
  ['scout', 'who brings the route for the crane?', /Farid brings the route/],
  ['mason', 'thanks!', /^Any time/],
])('@%s, asked “%s”, answers that or says that it knows nothing', async (agent, question, expected) => {
  const listener = await listen(ana);
  await ana.post('/api/rooms/room_design/messages', { body: `@${agent} ${question}` });
  // Ana's question is a message.created as well, so the wait has to skip whatever the agent did
  // not write.
  const isAnswer = ({ message }: { message: { authorMemberId?: string | null } }) =>
    message.authorMemberId === `agent_${agent}`;
  expect((await listener.next('message.created', isAnswer)).message.body).toMatch(expected);
});

test('work that was under way when people came ends a while later', async () => {
  const listener = await listen(ana);
  // Its minute begins once the server has seen that somebody is there.
  await new Promise((resolve) => setTimeout(resolve, 150));
  // Puts the clock 61 seconds ahead, one more than the minute that the work takes, so the test
  // need not sit through it.
  await server.door('clock', { now: new Date(Date.now() + 61_000).toISOString() });
  const { run } = await listener.next('run.updated', ({ run: { status } }) => status === 'succeeded');
  const { body: thread } = await ana.get('/api/messages/msg_review-again/thread');
  expect(thread.replies).toContainEqual(expect.objectContaining({ id: run.replyMessageId }));
  // Lets go of the time set above, so that it does not reach into the next test.
  await server.door('clock', { now: null });
});

test('a run that needs the OK of an agent’s owner starts with it, and only with theirs', async () => {
  const [approval] = (await ana.get('/api/approvals')).body;
  const luca = await server.signIn('luca');
  // Luca is tried while the run still waits. Later a refusal could be due to the run's state and
  // not to the person, as the 409 at the end shows.
  expect((await luca.post(`/api/runs/${approval.run.id}/approve`)).status).toBe(403);
  const listener = await listen(luca);
  expect((await ana.post(`/api/runs/${approval.run.id}/approve`)).status).toBe(204);
  await listener.next('run.updated', ({ run }) => run.id === approval.run.id && run.status === 'succeeded');
  // Empty now, so the approval taken at the start was the only one waiting for Ana.
  expect((await ana.get('/api/approvals')).body).toEqual([]);
  expect((await ana.post(`/api/runs/${approval.run.id}/approve`)).status).toBe(409);
});

test('a scheduled message is sent when its time comes', async () => {
  const listener = await listen(ben);
  const sendAt = new Date(Date.now() + 3_600_000).toISOString();
  await ana.post('/api/scheduled', { roomId: 'dm_ana-ben', body: 'Later!', sendAt });
  expect((await ana.get('/api/scheduled?roomId=dm_ana-ben')).body).toHaveLength(1);
  // Moving the clock to sendAt stands in for an hour of waiting. Ben then hears the message, and
  // it leaves Ana's list of scheduled ones.
  await server.door('clock', { now: sendAt });
  expect((await listener.next('message.created')).message.body).toBe('Later!');
  expect((await ana.get('/api/scheduled')).body).toEqual([]);
  await server.door('clock', { now: null });
});

test('an archived room is read-only until it is restored, and deleted only by its name', async () => {
  const room = '/api/rooms/room_marketing';
  await ana.post(`${room}/archive`);
  expect((await ana.post(`${room}/messages`, { body: 'Hello?' })).status).toBe(409);
  expect((await ana.get(`${room}/messages`)).status).toBe(200);
  // market is only a part of the room's name, so the call is refused. That the room takes a
  // message after the restore shows it was not deleted.
  expect((await ana.call('DELETE', room, { confirmName: 'market' })).status).toBe(400);
  await ana.post(`${room}/restore`);
  expect((await ana.post(`${room}/messages`, { body: 'Hello!' })).status).toBe(200);
});

test('a deleted question keeps its thread until the last reply is gone', async () => {
  const { body: root } = await ana.post('/api/rooms/room_design/messages', { body: 'Anyone?' });
  // Ben joins the room before he replies in it.
  const { body: reply } = await ben
    .post('/api/rooms/room_design/join')
    .then(() => ben.post('/api/rooms/room_design/messages', { body: 'Me', parentId: root.id }));
  const shown = async () => {
    const { body } = await ana.get('/api/rooms/room_design/messages');
    return body.find(({ id }: { id: string }) => id === root.id);
  };
  await ana.call('DELETE', `/api/messages/${root.id}`);
  // The question stays as an empty shell because a reply hangs on it. Once that reply is deleted
  // the shell goes too, and find returns undefined.
  expect(await shown()).toMatchObject({ deleted: true, body: '', replyCount: 1 });
  await ben.call('DELETE', `/api/messages/${reply.id}`);
  expect(await shown()).toBeUndefined();
});

test('a server that was never updated lacks the calls of newer features, and says so', async () => {
  // The features are given at the start, so this takes a server of its own. afterAll does not know
  // it, which is why the test closes it at the end.
  const old = await startTestServer({ features: 'old' });
  const caller = await old.signIn('ana');
  const { capabilities } = (await caller.get('/api/workspace')).body;
  expect(capabilities.features).not.toContain('audit');
  expect((await caller.get('/api/audit')).status).toBe(404);
  expect((await caller.get('/api/conversations')).status).toBe(200);
  await old.close();
});

test('the test door holds answers back, and refuses as it is told', async () => {
  await server.door('next', { path: '/api/members', status: 503, body: { error: 'Busy' } });
  expect(await ana.get('/api/members')).toEqual({ status: 503, body: { error: 'Busy' } });
  // The star takes the place of the room's id, and the hold gets a name by which it is let go
  // below.
  await server.door('next', { path: '/api/rooms/*/pins', hold: 'pins' });
  let answered = false;
  // Not awaited yet: the answer comes only after the release, so waiting here would never end.
  const pins = ana.get('/api/rooms/room_release/pins').then((answer) => {
    answered = true;
    return answer;
  });
  // A whole round trip to another path gives a pins answer that was not held back the time to
  // arrive.
  await ana.get('/api/members');
  expect(answered).toBe(false);
  await server.door('release', { hold: 'pins' });
  expect((await pins).body).toHaveLength(1);
});
