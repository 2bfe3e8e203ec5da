/*
 * Tests the knowledge routes over one server that is started once, with three members signed in
 * for the whole run. Each test begins with a reset and a new listener through which Ben hears of
 * changed pages. The tests check who may see, edit and decide what, by calling the same routes as
 * different members and comparing statuses.
 */
import { type Caller, type Listener, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let ben: Caller;
let luca: Caller;
let listener: Listener;

beforeAll(async () => {
  server = await startTestServer();
  ana = await server.signIn('ana');
  ben = await server.signIn('ben');
  luca = await server.signIn('luca');
});
beforeEach(async () => {
  // The reset comes before Ben listens, so his socket belongs to the state that the test works on.
  await server.door('reset');
  listener = await ben.listen();
  listener.send({ type: 'accept', events: ['knowledge.changed'] });
});
afterEach(() => listener.socket.close());
afterAll(() => server.close());

const K = '/api/knowledge';

/**
 * Ana makes the page, which starts at version 1 with an empty body. `fields` can replace any of
 * the defaults.
 */
async function newPage(fields: object = {}): Promise<string> {
  const { body } = await ana.post(`${K}/pages`, {
    title: 'Éclairs & tea',
    roomId: null,
    tags: [],
    ...fields,
  });
  return body.page.id;
}

const save = (who: Caller, id: string, body: string, baseVersion: number) =>
  who.call('PATCH', `${K}/pages/${id}`, { body, tags: [], baseVersion });

test('of two people who edit a page at once, the second is told and nothing is lost', async () => {
  const id = await newPage();
  expect((await save(ana, id, 'Hers', 1)).status).toBe(204);
  await listener.next('knowledge.changed', ({ pageId }) => pageId === id);
  // Ben still builds on version 1 while Ana's save has made version 2, so he is refused and told
  // whose edit came first.
  const refused = await save(ben, id, 'His', 1);
  expect(refused).toMatchObject({ status: 409, body: { error: expect.stringContaining('Ana Lima') } });
  expect((await save(ben, id, 'Both', 2)).status).toBe(204);

  // Three versions exist by now, so restoring the second adds a fourth with the text "Hers".
  await ben.post(`${K}/pages/${id}/restore`, { version: 2 });
  const { revisions } = (await ben.get(`${K}/pages/${id}/history`)).body;
  expect(revisions.map((one: { version: number; via: string }) => [one.version, one.via])).toEqual([
    [4, 'restore'],
    [3, 'edit'],
    [2, 'edit'],
    [1, 'create'],
  ]);
  // The slug of "Éclairs & tea" has lost the accent, the capital and the ampersand.
  expect((await ben.get(`${K}/slugs/eclairs-tea`)).body.page).toMatchObject({ id, body: 'Hers', version: 4 });
});

test("a room's page is seen, found and told of only in that room", async () => {
  const id = await newPage({ title: 'Zeppelin', roomId: 'room_engineering' });
  const finds = async (who: Caller) => (await who.get(`${K}/search?q=zepp`)).body.results.length;
  expect((await ben.get(`${K}/pages/${id}`)).status).toBe(200);
  expect(await finds(ben)).toBe(1);
  // Luca gets 404 and not 403, which would tell him that the page exists.
  expect((await luca.get(`${K}/pages/${id}`)).status).toBe(404);
  expect(await finds(luca)).toBe(0);
  expect((await luca.get(K)).body.pages.map((page: { id: string }) => page.id)).not.toContain(id);

  // Those who lose it hear of that too.
  await ana.call('PUT', `${K}/pages/${id}/settings`, { roomId: 'room_leads' });
  // Two events are awaited, as Ben hears of the page when it is made and again when it moves.
  // Waiting for one would pass even if nobody told him of losing it.
  await listener.next('knowledge.changed', ({ pageId }) => pageId === id);
  await listener.next('knowledge.changed', ({ pageId }) => pageId === id);
  expect((await ben.get(`${K}/pages/${id}`)).status).toBe(404);
});

test('a fact falls due, and only evidence makes it checked again', async () => {
  // With this policy Ben can't edit the page, so his right to review rests on being the fact's
  // keeper.
  const id = await newPage({ editPolicy: 'owners' });
  const entry = async () => (await ben.get(`${K}/pages/${id}`)).body.entries[0];
  await ana.post(`${K}/pages/${id}/entries`, { text: 'Tea at four', ownerId: ben.memberId });
  expect(await entry()).toMatchObject({ review: 'ok', validatedBy: ana.memberId });
  // Other facts may be due for Ben as well, so the test compares counts instead of expecting a
  // fixed one.
  const before = (await ben.get(K)).body.dueForYou;
  // A hundred days on is past the 90 that a fact counts as checked.
  await server.door('clock', { now: new Date(Date.now() + 100 * 86_400_000).toISOString() });
  expect((await entry()).review).toBe('due');
  expect((await ben.get(K)).body.dueForYou).toBeGreaterThan(before);

  const review = async (who: Caller, fields: object) =>
    (await who.post(`${K}/entries/${(await entry()).id}/review`, fields)).status;
  // Ben may review, so his 400 is about the blank evidence. Luca's evidence is fine, so his 403 is
  // about the missing right.
  expect(await review(ben, { action: 'confirm', evidence: ' ' })).toBe(400);
  expect(await review(luca, { action: 'confirm', evidence: 'I drank it' })).toBe(403);
  expect(await review(ben, { action: 'update', text: 'Tea at five', evidence: 'The kettle' })).toBe(204);
  // The review took place on the moved clock, and the new due date is counted from there, so the
  // fact is no longer due.
  expect(await entry()).toMatchObject({ text: 'Tea at five', review: 'ok', validatedBy: ben.memberId });
  expect(await review(ben, { action: 'remove', evidence: 'Coffee now' })).toBe(204);
  expect(await entry()).toBeUndefined();
  await server.door('clock', { now: null });
});

test('a message becomes a page once somebody in its room approves it', async () => {
  const { body: message } = await ana.post('/api/rooms/room_engineering/messages', { body: 'Tea\nat four' });
  await ana.post(`/api/messages/${message.id}/knowledge`);
  const proposed = async (who: Caller) =>
    (await who.get(K)).body.proposals.find((one: { title: string }) => one.title === 'Tea');
  // The message's first line, "Tea", has become the proposal's title, which is how it is found
  // here.
  expect(await proposed(ana)).toMatchObject({ needsYou: true, canDecide: true });
  expect(await proposed(luca)).toBeUndefined();
  const { id } = await proposed(ben);
  // The title and text sent with the approval replace the proposed ones.
  const { body } = await ben.post(`${K}/proposals/${id}/approve`, { body: 'At five', title: 'Tea time' });
  expect((await ana.get(`${K}/pages/${body.pageId}`)).body.page).toMatchObject({
    title: 'Tea time',
    body: 'At five',
    roomId: 'room_engineering',
  });
  // Once approved, a proposal can't be decided again and is no longer found.
  expect((await ana.post(`${K}/proposals/${id}/reject`, { note: '' })).status).toBe(404);
});

test('a bio is a page with three parts, which its versions keep apart', async () => {
  const path = `${K}/bios/${luca.memberId}`;
  // The third part has a heading and a blank line of its own, which must come through the
  // splitting unchanged.
  const bio = { responsibilities: 'Invoices', goals: '', more: '# Tea\n\nat four' };
  expect((await luca.get(path)).body).toEqual({ responsibilities: '', goals: '', more: '', canEdit: true });
  expect((await ben.call('PUT', path, bio)).status).toBe(403);
  expect((await luca.call('PUT', path, bio)).status).toBe(204);
  // The first save went without a base version because there was no page yet. Now there is one, so
  // the same request is refused as outdated.
  expect((await luca.call('PUT', path, bio)).status).toBe(409);
  expect((await luca.call('PUT', path, { ...bio, goals: 'Fewer', baseVersion: 1 })).status).toBe(204);
  expect((await ben.get(path)).body).toMatchObject({ ...bio, goals: 'Fewer', canEdit: false });
  const { id } = (await ben.get(path)).body.page;
  // Version 1 had no goals, so they must be empty again and not left over from version 2.
  await luca.post(`${K}/pages/${id}/restore`, { version: 1 });
  expect((await ben.get(path)).body).toMatchObject(bio);

  // The edit goes through as version 4, yet the title stays the person's name.
  await luca.call('PATCH', `${K}/pages/${id}`, { title: 'Somebody else', baseVersion: 3 });
  expect((await ben.get(path)).body.page).toMatchObject({ title: 'Luca Rossi', version: 4 });
});
