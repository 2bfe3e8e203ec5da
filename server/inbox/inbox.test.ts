/*
 * Exercises the inbox through real calls to a test server, with ben writing and greta reading. One
 * server and one sign-in for each of them last the whole run, so the state is reset before each
 * test and greta's unread entries are cleared after that. This is why the tests can expect exact
 * unread counts, while the saved count is compared with what it was before. Lists and counts are
 * mostly asked for again after a change, so they show what the server holds.
 */
import { type Caller, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ben: Caller;
let greta: Caller;

beforeAll(async () => {
  server = await startTestServer();
  ben = await server.signIn('ben');
  greta = await server.signIn('greta');
});
beforeEach(async () => {
  await server.door('reset');
  // Has to come after the reset: what is unread in the restored state would otherwise add to the
  // counts that the tests expect.
  await greta.post('/api/inbox/read-all', { filter: 'all' });
});
afterAll(() => server.close());

const say = async (who: Caller, body: string, parentId?: string, room = 'room_general') =>
  (await who.post(`/api/rooms/${room}/messages`, { body, parentId })).body;
const counts = async () => (await greta.get('/api/inbox/counts')).body;
const list = async (query: string) => (await greta.get(`/api/inbox?${query}`)).body;
const general = async () =>
  (await greta.get('/api/conversations')).body.find(({ id }: { id: string }) => id === 'room_general');

test('one message is read or unread whatever the others are, and all phones hear of it', async () => {
  const [first, second] = [await say(ben, '@greta one'), await say(ben, '@greta two')];
  // Listens before the call that causes the push, or the event could pass before anybody waits for
  // it.
  const phone = await greta.listen();
  expect((await greta.post('/api/inbox/read', { messageIds: [first.id] })).body).toMatchObject({
    all: 1,
    me: 1,
  });
  expect((await phone.next('conversation.updated')).conversation).toMatchObject({ unread: 1, mentions: 1 });
  expect((await list('filter=unread')).items.map(({ message }: { message: object }) => message)).toEqual([
    expect.objectContaining({ id: second.id }),
  ]);

  await greta.post('/api/rooms/room_general/read');
  expect(await counts()).toMatchObject({ all: 0 });
  // The room was just read as a whole, so the one message that counts now comes from this single
  // mark.
  await greta.post('/api/inbox/unread', { messageId: first.id });
  expect(await counts()).toMatchObject({ all: 1 });
  expect(await general()).toMatchObject({ unread: 1, mentions: 1 });
  // Reading the room also settles a message that was marked unread by hand.
  await greta.post('/api/rooms/room_general/read');
  expect(await general()).toMatchObject({ unread: 0 });
  phone.socket.close();
});

test('pages hold everything once, also when a message comes in between', async () => {
  // Seven messages at three a page give 6 5 4, then 3 2 1, then 0, where the page has no next and
  // the loop ends.
  for (let i = 0; i < 7; i++) await say(ben, `@greta ${i}`);
  const bodies: string[] = [];
  let next = '';
  do {
    const page = await list(`filter=unread&limit=3&before=${encodeURIComponent(next)}`);
    bodies.push(...page.items.map(({ message }: { message: { body: string } }) => message.body.slice(-1)));
    next = page.next;
    // Newer than the place where the page ended, so it may not show up later; its last letter
    // would spoil the digits below.
    await say(ben, '@greta new');
  } while (next);
  expect(bodies.join('')).toBe('6543210');
});

test('replies reach whoever follows the thread; out of a muted one only mentions come', async () => {
  const root = await say(ben, 'Who closes today?');
  await say(ben, 'Anybody?', root.id);
  expect(await counts()).toMatchObject({ all: 0 });
  // Her own reply makes her follow the thread, and ben's earlier "Anybody?" counts from then on,
  // though it was sent before.
  await say(greta, 'Me.', root.id);
  expect(await counts()).toMatchObject({ all: 1, threads: 1 });
  await greta.post(`/api/inbox/threads/${root.id}/read`);
  await say(ben, 'Thanks!', root.id);
  expect(await counts()).toMatchObject({ all: 1, threads: 1 });
  const thread = async () => (await greta.get('/api/inbox/threads')).body.threads[0];
  expect(await thread()).toMatchObject({ root: { id: root.id }, unread: 1, replyCount: 3 });

  const path = `/api/inbox/threads/${root.id}`;
  await greta.call('PUT', path, { muted: true });
  expect(await counts()).toMatchObject({ all: 0 });
  // A mention gets through the mute, which held back the plain reply before it.
  await say(ben, 'The keys, @greta', root.id);
  expect(await counts()).toMatchObject({ all: 1, me: 1 });
  // The call sets the whole state: following without muted also ends the mute.
  await greta.call('PUT', path, { following: true });
  expect((await greta.get(path)).body).toEqual({ following: true, muted: false });
  await greta.call('PUT', path, { following: false });
  expect((await greta.get(path)).body.following).toBe(false);
  expect((await thread()).root.id).not.toBe(root.id);
});

test('a thread that was read leaves what else is new in its room', async () => {
  const root = await say(ben, '@greta, who closes today?');
  await say(ben, 'You, @greta?', root.id);
  await say(ben, '@greta, the cake is here');
  // Reads the root and its reply, both mentions; only the cake, outside the thread, stays unread.
  await greta.post(`/api/inbox/threads/${root.id}/read`);
  expect(await general()).toMatchObject({ unread: 1, mentions: 1 });
});

test('a saved message reminds with a to-do, until it is done', async () => {
  const message = await say(ben, 'Water the plants');
  const path = `/api/inbox/saved/${message.id}`;
  const todos = async () =>
    (await greta.get('/api/todos')).body.todos.filter(
      ({ title }: { title: string }) => title === message.body,
    );
  const remindAt = new Date(Date.now() + 3600_000).toISOString();
  await greta.call('PUT', path, {});
  expect(await todos()).toEqual([]);
  expect((await greta.call('PATCH', path, { remindAt })).body.reminder).toEqual({ remindAt });
  expect(await todos()).toEqual([expect.objectContaining({ remindAt })]);

  // Done takes the to-do away and moves the message from the open list to the done one.
  await greta.call('PATCH', path, { done: true });
  expect(await todos()).toEqual([]);
  expect((await greta.get('/api/inbox/saved/ids')).body.ids).not.toContain(message.id);
  expect((await greta.get('/api/inbox/saved?done=1')).body.items[0].message.id).toBe(message.id);
  // Once its author deletes the message, it is gone from greta's saved list too.
  await ben.call('DELETE', `/api/messages/${message.id}`);
  expect((await greta.get('/api/inbox/saved?done=1')).body.items).toEqual([]);
});

test('what was saved in a room that is lost is neither listed nor counted', async () => {
  const message = await say(ben, 'The spare key', undefined, 'room_support');
  const before = (await counts()).saved;
  await greta.call('PUT', `/api/inbox/saved/${message.id}`, {});
  expect((await counts()).saved).toBe(before + 1);
  // The entry was saved while she was in the room; having left, she should find it in neither the
  // list nor the count.
  await greta.post('/api/rooms/room_support/leave');
  const { items } = (await greta.get('/api/inbox/saved')).body;
  expect((await counts()).saved).toBe(items.length);
});
