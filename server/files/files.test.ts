/*
 * Tests files over HTTP against one running test server: who can open and list them, how pages
 * join up, what saving a version does, and how public links are granted and withdrawn. The server
 * and three signed-in callers are shared by all tests, and a reset before each lets a test change
 * rooms and files freely. Small helpers upload text files and return API paths, from which the
 * tests build the rest.
 */
import type { FilePage, FileVersions, PublicLink, WorkspaceFile } from '#/core/records/files';
import type { MessageRecord } from '#/core/records/messages';
import { type Caller, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let luca: Caller;
let cleo: Caller;

beforeAll(async () => {
  server = await startTestServer();
  ana = await server.signIn('ana');
  luca = await server.signIn('luca');
  cleo = await server.signIn('cleo');
});
// The callers signed in once, before the first reset, so their sign-ins have to outlast it.
beforeEach(() => server.door('reset'));
afterAll(() => server.close());

/**
 * Sends all the files in one form, and they come back as the attachments of a single message.
 */
async function upload(who: Caller, roomId: string, ...files: [name: string, text: string][]) {
  const form = new FormData();
  for (const [name, text] of files) form.append('file', new Blob([text], { type: 'text/plain' }), name);
  const { body } = await who.call('POST', `/api/rooms/${roomId}/files`, form);
  return body as MessageRecord & { attachments: { id: string; name: string; url: string }[] };
}

/**
 * The content is the word "first", which the public link tests look for in the pages they fetch.
 */
async function fileIn(who: Caller, roomId: string, name: string) {
  const [file] = (await upload(who, roomId, [name, 'first'])).attachments;
  return `/api/files/${file?.id}`;
}

const infoFor = async (who: Caller, file: string): Promise<WorkspaceFile | undefined> =>
  (await who.get(`${file}/info`)).body.file;

test('a file is open to its conversation and to the agents that could read there, and then to whom it is shared with', async () => {
  const file = await fileIn(ana, 'room_leads', 'plan.txt');
  // Asks for the file as five members in turn. A refused call becomes null and then an empty
  // array, which flat removes; Promise.all keeps the order, so the result can be compared as a
  // list.
  const readers = async () => {
    const asked = ['ana', 'luca', 'cleo', 'ledger', 'scout'].map(async (handle) =>
      (await server.door(`as/${handle}`, { path: `${file}/info` }).catch(() => null)) ? handle : [],
    );
    return (await Promise.all(asked)).flat();
  };
  expect(await readers()).toEqual(['ana', 'luca', 'ledger']);
  // With this scope the agent's visibleFrom is the moment it joins, later than the file's
  // createdAt, so the file stays closed to it.
  const late = { agentId: 'agent_scout', scope: 'none' };
  expect((await ana.post('/api/rooms/room_leads/agents', late)).status).toBe(200);
  expect(await readers()).not.toContain('scout');

  const fileIds = [file.split('/').at(-1)];
  const there = { body: 'For you', fileIds, confirmWider: true };
  // Being able to read the file isn't enough to share it further, even with confirmWider set.
  expect((await luca.post('/api/rooms/room_random/messages', there)).status).toBe(403);
  const { body: sent } = await ana.post('/api/rooms/dm_ana-cleo/messages', there);
  // One file reports a different place to each reader: Cleo is only in the direct message, Luca
  // only in the room.
  expect(await infoFor(cleo, file)).toMatchObject({ roomId: 'dm_ana-cleo', messageId: sent.id });
  expect(await infoFor(luca, file)).toMatchObject({ roomId: 'room_leads' });
  // Deleting the message takes that place away again, and Cleo's access with it.
  await ana.call('DELETE', `/api/messages/${sent.id}`);
  expect(await readers()).toEqual(['ana', 'luca', 'ledger']);
});

test('files of a public room are listed for the people in it, and open to everybody', async () => {
  const names = async (who: Caller) =>
    ((await who.get('/api/files?limit=100')).body as FilePage).files.map(({ name }) => name);
  // Ana leaves first, so that the file is open to her only because the room is public. It is then
  // missing from her list, yet its info still loads.
  await ana.call('POST', '/api/rooms/room_design/leave');
  const file = await fileIn(cleo, 'room_design', 'poster.txt');
  expect(await names(cleo)).toContain('poster.txt');
  expect(await names(ana)).not.toContain('poster.txt');
  expect(await infoFor(ana, file)).toMatchObject({ roomId: 'room_design' });

  const there = { body: 'For you', fileIds: [file.split('/').at(-1)] };
  await cleo.post('/api/rooms/dm_ana-cleo/messages', there);
  expect(await names(ana)).toContain('poster.txt');
  // A place that Ana is in comes before a public room that she has left, so the direct message is
  // named now.
  expect(await infoFor(ana, file)).toMatchObject({ roomId: 'dm_ana-cleo' });
});

test.each(['newest', 'viewed', 'name', 'size'])(
  'pages sorted by “%s” meet without a gap or a double, whatever is opened or deleted meanwhile',
  async (sort) => {
    // At 5 a page, 23 files make five pages, the last one short. The lengths run from 0 to 3 and
    // repeat, so sorting by size has many ties to break.
    const names = Array.from(
      { length: 23 },
      (_, i) => [`buoy ${i}.txt`, 'x'.repeat(i % 4)] as [string, string],
    );
    const { attachments } = await upload(ana, 'room_release', ...names);
    const seen: string[] = [];
    let cursor = '';
    do {
      const query = new URLSearchParams({ q: 'buoy', sort, limit: '5', cursor });
      const page: FilePage = (await cleo.get(`/api/files?${query}`)).body;
      seen.push(...page.files.map(({ name }) => name));
      cursor = page.next ?? '';
      const last = page.files.at(-1)?.id;
      // The one that the cursor stands at, of all things.
      if (seen.length === 5) await cleo.post(`/api/files/${last}/view`);
      // This file has been seen already, so the total stays 23, but the next page has to be found
      // without the file that the cursor stands at.
      if (seen.length === 10) await ana.call('DELETE', `/api/files/${last}`);
    } while (cursor);
    // Both sides are sorted because the order isn't what is tested; a skipped or repeated name
    // still makes them differ.
    expect(seen.sort()).toEqual(attachments.map(({ name }) => name).sort());
  },
);

test('whoever saves over a version that is not the newest any more is told so', async () => {
  const message = await upload(ana, 'room_leads', ['poster.txt', 'first']);
  const [attachment] = message.attachments;
  const path = `/api/files/${attachment?.id}/versions`;
  const save = (who: Caller, baseVersion: string, text: string) => {
    const form = new FormData();
    for (const [name, value] of Object.entries({ baseVersion, note: '' })) form.append(name, value);
    form.append('file', new Blob([text]), 'IMG_0042.txt');
    return who.call('POST', path, form);
  };
  // Listening starts before the save, so the events it causes can't be missed.
  const phone = await luca.listen();
  expect((await save(ana, '1', 'second')).body).toMatchObject({ current: 2 });
  const { message: told } = await phone.next('message.updated');
  // The upload was called IMG_0042.txt, yet the file keeps its name. Size 6 is the length of
  // "second".
  expect(told.attachments).toEqual([expect.objectContaining({ name: 'poster.txt', size: 6 })]);
  await phone.next('file.changed', ({ what }) => what === 'versions');
  phone.socket.close();

  // Luca still builds on version 1 when 2 is the newest, which is a conflict. Cleo names the right
  // version but can't open the file, so for her it doesn't exist.
  expect((await save(luca, '1', 'other')).status).toBe(409);
  expect((await save(cleo, '2', 'third')).status).toBe(404);
  // Restoring doesn't rewind: it adds version 3 with the content of version 1, and version 2 stays
  // in the list.
  const { body }: { body: FileVersions } = await luca.post(`${path}/1/restore`, { baseVersion: 2 });
  expect(body.versions.map(({ number, current, restoredFrom }) => [number, current, restoredFrom])).toEqual([
    [3, true, 1],
    [2, false, undefined],
    [1, false, undefined],
  ]);
  const info = await infoFor(ana, `/api/files/${attachment?.id}`);
  expect(await (await fetch(info?.url ?? '')).text()).toBe('first');
});

test('a private file becomes public only on purpose, and only until its link is revoked', async () => {
  const file = await fileIn(ana, 'room_leads', 'salaries.txt');
  // 1e8 milliseconds is a little under 28 hours, so the link can't expire during the test.
  const fields = { version: 1, allowDownload: true, expiresAt: new Date(Date.now() + 1e8).toISOString() };
  const links = `${file}/public-links`;
  // Confirming doesn't help Luca, who didn't share the file. Ana did, and still has to confirm
  // that a private file goes public.
  expect((await luca.post(links, { ...fields, confirmPrivate: true })).status).toBe(403);
  expect((await ana.post(links, fields)).status).toBe(409);
  const { body: link }: { body: PublicLink } = await ana.post(links, { ...fields, confirmPrivate: true });
  const page = async (url = '') => {
    const answer = await fetch(url);
    return [answer.status, (await answer.text()).includes('first')];
  };
  const content = `${link.url}/${link.fileId}`;
  expect([await page(link.url), await page(content)]).toEqual([
    [200, true],
    [200, true],
  ]);
  expect(await infoFor(luca, file)).toMatchObject({ publicLinks: 1 });
  const { body: renewed } = await ana.post(`/api/public-links/${link.id}/regenerate`);
  // Regenerating ends the old address at once, while the link keeps its id, which the revoke below
  // uses.
  expect([await page(link.url), await page(renewed.url)]).toEqual([
    [404, false],
    [200, true],
  ]);
  await ana.post(`/api/public-links/${link.id}/revoke`);
  expect(await page(renewed.url)).toEqual([404, false]);
  // The address of the content has to stop working too, not just the page around it.
  expect(await page(content)).toEqual([404, false]);
});

test('an agent can only ask for a public link, and whoever shared the file decides', async () => {
  const file = await fileIn(ana, 'room_leads', 'fees.txt');
  const phone = await ana.listen();
  const asked = await server.door('as/ledger', { path: `${file}/public-links`, body: { reason: 'Taxes' } });
  expect(asked).toMatchObject({ status: 'pending', requestedDays: 7 });
  // While the request is pending there is no address that the agent could pass on.
  expect(asked.url).toBeUndefined();
  const { message } = await phone.next('message.created');
  expect(message.system).toMatchObject({ event: 'public_link_request', linkId: asked.id });

  const approve = (who: Caller, confirmPrivate?: boolean) =>
    who.post(`/api/public-links/${asked.id}/approve`, { expiresAt: null, confirmPrivate });
  // Approving follows the same rules as creating a link: Luca is refused even when he confirms,
  // and Ana has to confirm.
  expect((await approve(luca, true)).status).toBe(403);
  expect((await approve(ana)).status).toBe(409);
  expect((await approve(ana, true)).body).toMatchObject({ status: 'active', decidedBy: ana.memberId });
  // Waits for an update of the request message itself, picked by its id, since the decision shows
  // there.
  const { message: decided } = await phone.next(
    'message.updated',
    (event) => event.message.id === message.id,
  );
  expect(decided.system).toMatchObject({ linkStatus: 'active' });
  phone.socket.close();
});
