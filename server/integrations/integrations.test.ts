import type { Automation, WorkspaceApp } from '#/core/records/integrations';
import type { MessageRecord } from '#/core/records/messages';
import { type Caller, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let ben: Caller;
let greta: Caller;

beforeAll(async () => {
  server = await startTestServer();
  ana = await server.signIn('ana');
  ben = await server.signIn('ben');
  greta = await server.signIn('greta');
});
beforeEach(() => server.door('reset'));
afterEach(() => server.door('clock', { now: null }));
afterAll(() => server.close());

const as = (handle: string, path: string, body: object) => server.door(`as/${handle}`, { path, body });
const inHours = (hours: number) => new Date(Date.now() + hours * 3600_000).toISOString();

const appFor = async (who: Caller, id: string): Promise<WorkspaceApp | undefined> =>
  (await who.get('/api/apps')).body.find((app: WorkspaceApp) => app.id === id);

async function pageOf(who: Caller, appId: string, draft = false) {
  const { env } = (await who.post(`/api/apps/${appId}/launch`, { draft })).body;
  const { token } = (await who.post(`/api/apps/${appId}/token`, { env })).body;
  const call = async (method: string, path: string, body?: object) => {
    const answer = await fetch(`${server.url}/api/app-records/${path}`, {
      method,
      headers: { Authorization: `Bearer ${token}` },
      body: body && JSON.stringify(body),
    });
    return { status: answer.status, body: await answer.json() };
  };
  return call;
}

test("an app's page reaches its own records for minutes, and only while its reader may open the app", async () => {
  const [live, draft] = [await pageOf(ben, 'app_tides'), await pageOf(ana, 'app_tides', true)];
  const listener = await ana.listen();
  const { body: sighting } = await live('POST', 'sightings', { text: 'A wet dog', by: 'Ben' });
  const { ids, env } = await listener.next('app.records.changed');
  expect([ids, env]).toEqual([[sighting.id], 'live']);
  listener.socket.close();
  expect((await draft('GET', 'sightings')).body).toEqual([]);

  await server.door('clock', { now: inHours(0.1) });
  expect((await live('GET', 'sightings')).status).toBe(401);
  await server.door('clock', { now: null });
  await ben.post('/api/rooms/room_log/leave');
  expect((await live('GET', 'sightings')).status).toBe(404);
});

test('a new version goes live once, by somebody who manages the app, and its agent may then publish for a day', async () => {
  const decide = (who: Caller, standing: string | null = null) =>
    who.post('/api/app-publish-requests/publish_roster/decide', { action: 'publish', standing });
  expect((await decide(greta)).status).toBe(403);
  expect((await decide(ana, '24h')).status).toBe(200);
  expect((await decide(ana)).status).toBe(409);
  expect(await appFor(greta, 'app_roster')).toMatchObject({ live: { number: 3 }, draftChanged: false });

  const propose = async (page: string) => {
    await server.door('as/pilot', { method: 'PUT', path: '/api/apps/app_roster/draft', body: { page } });
    return (await as('pilot', '/api/apps/app_roster/publish-requests', { note: 'Better' })) as WorkspaceApp;
  };
  expect((await propose('<p>4</p>')).live?.number).toBe(4);
  await server.door('clock', { now: inHours(25) });
  const asked = await propose('<p>5</p>');
  expect(asked).toMatchObject({ live: { number: 4 }, pendingRequestId: expect.any(String) });
});

test('an app moves when whoever asked for it confirms, away from those who stay behind', async () => {
  const hugo = await server.signIn('hugo');
  const path = '/api/apps/app_posters/move-requests';
  const { requestId } = await as('scout', path, { roomId: 'room_incidents', askedBy: ana.memberId });
  const decide = (who: Caller) =>
    who.post(`/api/app-move-requests/${requestId}/decide`, { action: 'confirm' });
  expect((await decide(hugo)).status).toBe(403);
  const left = await hugo.listen();
  expect((await decide(ana)).status).toBe(204);
  expect((await left.next('app.removed')).appId).toBe('app_posters');
  left.socket.close();
  expect([await appFor(hugo, 'app_posters'), await appFor(greta, 'app_posters')]).toEqual([
    undefined,
    expect.objectContaining({ roomId: 'room_incidents' }),
  ]);
  const { body } = await hugo.get('/api/rooms/room_marketing/messages');
  const preview = body.find(({ id }: MessageRecord) => id === 'msg_posters-preview');
  expect(preview.app.movedTo).toEqual({ label: '#incidents' });
});

describe('automations', () => {
  const get = async (id: string): Promise<Automation> => (await ana.get(`/api/automations/${id}`)).body;

  async function run(id: string, tryOnce = false): Promise<Automation> {
    const before = (await get(id)).lastRun?.id;
    const { status } = await ana.post(`/api/automations/${id}/run`, { tryOnce });
    expect(status).toBe(200);
    for (;;) {
      const { lastRun, ...rest } = await get(id);
      if (lastRun?.id !== before && lastRun?.status !== 'pending') return { ...rest, lastRun };
      await new Promise((resolve) => setTimeout(resolve, 20));
    }
  }

  test('a trial counts for nothing, the third failure in a row pauses, and a paused one still can be tried', async () => {
    expect(await run('automation_soup', true)).toMatchObject({ paused: false, consecutiveFailures: 2 });
    expect(await run('automation_soup')).toMatchObject({ paused: true, pausedReason: 'failures' });
    expect((await ana.post('/api/automations/automation_soup/run')).status).toBe(409);
    await run('automation_soup', true);
    const { body } = await ana.post('/api/automations/automation_soup/resume');
    expect(body).toMatchObject({ paused: false, consecutiveFailures: 0 });
  });

  test('what is only tried, or kept in the history, is posted nowhere', async () => {
    const newest = async () => (await ana.get('/api/rooms/room_log/messages')).body.at(-1).id;
    const before = await newest();
    expect((await run('automation_water', true)).lastRun?.status).toBe('completed');
    expect(await newest()).toBe(before);
    await run('automation_water');
    expect(await newest()).not.toBe(before);
  });

  test('a webhook that calls during a pause is answered after it', async () => {
    await ana.post('/api/automations/automation_merged/pause');
    const body = JSON.stringify({ pull: 431 });
    await fetch(`${server.url}/api/hooks/automations/demo-merged`, { method: 'POST', body });
    const newest = async () =>
      (await ana.get('/api/automations/runs?automationId=automation_merged&limit=1')).body.runs[0];
    expect((await newest()).payload).toBeUndefined();
    await ana.post('/api/automations/automation_merged/resume');
    expect(await newest()).toMatchObject({ trigger: 'replay', payload: { pull: 431 } });
  });
});

test('no answer holds a secret, and only owners learn how a service is set up', async () => {
  const { webhookUrl } = (await ana.post('/api/workspace/feeds/jira/url')).body;
  await ana.call('PUT', '/api/workspace/feeds/jira', { secret: 'tell-nobody' });
  await ana.call('PUT', '/api/workspace/feeds/jira', { token: 'not-this-either' });
  await ana.call('PUT', '/api/connections/connection_wind', { env: [{ key: 'KEY', value: 'nor-this' }] });
  const told = await Promise.all(
    ['workspace/feeds', 'connections'].map(async (path) =>
      JSON.stringify((await ana.get(`/api/${path}`)).body),
    ),
  );
  expect(told.join()).not.toMatch(/tell-nobody|not-this|nor-this/);
  expect(told.join()).not.toContain(webhookUrl);
  const { body } = await greta.get('/api/workspace/feeds');
  const jira = body.find(({ service }: { service: string }) => service === 'jira');
  expect(jira).toEqual({
    service: 'jira',
    ready: true,
    enabled: true,
    reachable: true,
    secretSet: true,
    buttons: true,
    rooms: [],
  });
});

test("a command on somebody else's computer waits for them, and they see what their agent got", async () => {
  const path = '/api/connections/connection_timetables/grants';
  await ana.call('DELETE', `${path}/agent_mason`);
  expect((await ben.get('/api/connections')).body.connections).toEqual([]);
  expect((await ben.call('PUT', `${path}/agent_mason`, { rooms: [] })).status).toBe(403);
  expect((await ana.call('PUT', `${path}/agent_tally`, { rooms: [] })).status).toBe(409);
  await ana.call('PUT', `${path}/agent_mason`, { rooms: ['room_release'] });
  const [connection] = (await ben.get('/api/connections')).body.connections;
  expect(connection.grants).toEqual([
    { agentId: 'agent_mason', status: 'awaiting_owner', rooms: [{ label: '#release-3' }] },
  ]);
});
