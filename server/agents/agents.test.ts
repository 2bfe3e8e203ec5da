/*
 * Calls the agent routes of a test server as five different people. It checks who may change an
 * agent, how one changes hands, what becomes of it when its owner leaves, and how a copy follows
 * its source. All tests share one server and the same sign-ins, with a reset after each, so they
 * can use the same sample agents again. Within a test the order counts, since later steps build on
 * what earlier ones left.
 */
import type { AgentTransfer, ConfigHistory } from '#/core/records/agentSetup';
import type { MemoryFact } from '#/core/records/agents';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Member } from '#/core/records/workspace';
import { type Caller, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let people: Record<'ana' | 'ben' | 'greta' | 'jonas' | 'luca', Caller>;

beforeAll(async () => {
  server = await startTestServer();
  const handles = ['ana', 'ben', 'greta', 'jonas', 'luca'] as const;
  const callers = await Promise.all(handles.map((handle) => server.signIn(handle)));
  // Promise.all keeps the order of the handles, so callers[i] belongs to handles[i].
  people = Object.fromEntries(handles.map((handle, i) => [handle, callers[i]])) as typeof people;
});

// People sign in once for all tests, so their sign-ins have to outlast this reset.
afterEach(() => server.door('reset'));
afterAll(() => server.close());

/**
 * Reads the list as Ana, so it needs her to be in the workspace still. An agent that is gone gives
 * undefined.
 */
const agentNow = async (id: string): Promise<Member | undefined> =>
  (await people.ana.get('/api/members')).body.find((member: Member) => member.id === id);

// Mason is Ben's, and Ana maintains it. Jonas owns the workspace.
test.each([
  ['ben', 'PATCH', '', { purpose: 'Code' }, 200],
  ['ana', 'PATCH', '', { purpose: 'Code' }, 200],
  ['jonas', 'PATCH', '', { purpose: 'Code' }, 403],
  ['ana', 'PATCH', '', { sessionAccess: true }, 403],
  ['ana', 'PATCH', '', { gatewayId: 'computer_macbook' }, 400],
  ['ana', 'PUT', '/tools', { tools: { create_task: { enabled: false } }, skills: [] }, 200],
  ['ana', 'PUT', '/tools', { tools: { view_page: { localNetwork: true } }, skills: [] }, 403],
  ['ana', 'PUT', '/tools', { tools: { list_sessions: { enabled: false } }, skills: [] }, 403],
  ['ben', 'PUT', '/tools', { tools: { list_sessions: { enabled: false } }, skills: [] }, 200],
  ['ana', 'POST', '/transfers', { to: 'member_greta' }, 403],
  ['ana', 'DELETE', '/maintainers/member_ana', undefined, 200],
  ['ana', 'PUT', '/config-sharing', { shared: false }, 403],
  ['greta', 'GET', '/config-versions', undefined, 200],
  ['ana', 'DELETE', '', undefined, 403],
] as const)('%s may %s Mason%s %j: %i', async (who, method, path, body, status) => {
  // Each row is a test of its own with a reset after it. That is why Ana can give up her place as
  // maintainer in one row and the others don't notice.
  expect((await people[who].call(method, `/api/agents/agent_mason${path}`, body)).status).toBe(status);
});

test('a refused change leaves the whole agent as it was', async () => {
  const before = await agentNow('agent_scout');
  const path = '/api/agents/agent_scout';
  // Only the handle is in the way, as Mason has it. Name and purpose would be fine alone, so the
  // comparison below fails if the route stores them before it checks the handle.
  const taken = await people.ana.call('PATCH', path, { name: 'Mason', purpose: 'Code', handle: 'mason' });
  expect(taken.status).toBe(409);
  expect(await agentNow('agent_scout')).toEqual(before);
});

test('an agent changes hands once it is accepted, and leaves behind what was its owner’s own', async () => {
  const { ana, ben, luca } = people;
  const path = '/api/agents/agent_scout';
  const { id }: AgentTransfer = (await ana.post(`${path}/transfers`, { to: ben.memberId })).body;
  // An agent has one open offer at a time, even when the second would go to somebody else.
  expect((await ana.post(`${path}/transfers`, { to: luca.memberId })).status).toBe(409);
  const offersFor = async (who: Caller): Promise<AgentTransfer[]> =>
    (await who.get('/api/agent-transfers')).body.filter((one: AgentTransfer) => one.id === id);
  // The one who offers sees the offer but can't accept it, and a third person doesn't see it at
  // all.
  expect(await offersFor(ana)).toMatchObject([{ canAccept: false }]);
  expect(await offersFor(ben)).toMatchObject([{ canAccept: true }]);
  expect(await offersFor(luca)).toEqual([]);
  const accept = (who: Caller, gatewayId: string) =>
    who.post(`/api/agent-transfers/${id}/accept`, { gatewayId });
  // Luca is refused as a person, Ben for the computer he names. Neither attempt may use up the
  // offer, because Ben accepts the same one below.
  expect((await accept(luca, 'computer_studio')).status).toBe(403);
  expect((await accept(ben, 'computer_macbook')).status).toBe(400);

  // Fetched before the handover, to have the number of owner's facts that should be retired.
  const facts: MemoryFact[] = (await ana.get(`${path}/memories`)).body;
  // Has to listen before Ben accepts, or the event could pass before anybody waits for it.
  const listener = await ana.listen();
  const { body } = await accept(ben, 'computer_studio');
  expect(body.droppedServers).toEqual(['letters', 'tides']);
  expect(body.retiredMemories).toBe(facts.filter(({ scope }) => scope === 'owner').length);
  const { member } = await listener.next('member.updated');
  expect(member.agent).toMatchObject({ ownerMemberId: ben.memberId, gatewayId: 'computer_studio' });
  listener.socket.close();
  // Ana keeps no right to change the agent: the former owner doesn't turn into a maintainer.
  expect((await ana.call('PATCH', path, { purpose: 'Mine?' })).status).toBe(403);
  expect((await ben.get(`${path}/grants`)).body).toEqual([]);
  // An accepted offer is gone, so accepting it again finds nothing.
  expect((await accept(ben, 'computer_studio')).status).toBe(404);
});

test('agents of somebody who leaves wait until someone takes them over', async () => {
  const { ana, ben, jonas } = people;
  expect((await ben.call('DELETE', `/api/workspace/members/${jonas.memberId}`)).status).toBe(403);
  const { body } = await ana.call('DELETE', `/api/workspace/members/${ben.memberId}`);
  expect(body).toEqual({ agentsWaiting: 1 });
  expect((await ben.get('/api/members')).status).toBe(403);
  const places: ConversationRecord[] = (await ana.get('/api/conversations')).body;
  const withBen = places.filter(({ memberIds }) => memberIds.includes(ben.memberId));
  // The rooms have let go of Ben, while direct messages still name him. Comparing sets also fails
  // when no place with him is left.
  expect(new Set(withBen.map(({ kind }) => kind))).toEqual(new Set(['dm']));
  expect((await agentNow('agent_mason'))?.agent).toMatchObject({
    gatewayId: null,
    pausedAt: expect.any(String),
  });

  // Ana offers the agent to herself. In the table above she gets a 403 for an offer while Ben is
  // still its owner; now that he has left, she may.
  const offer = (await ana.post('/api/agents/agent_mason/transfers', { to: ana.memberId })).body;
  await ana.post(`/api/agent-transfers/${offer.id}/accept`, { gatewayId: 'computer_macbook' });
  const { agent } = (await agentNow('agent_mason')) ?? {};
  // Accepting also ends the pause, with no separate call to resume.
  expect(agent).toMatchObject({ ownerMemberId: ana.memberId, needsOwnerSince: null, pausedAt: null });
});

test('a copy moves to a newer version of its source, and its own versions bring it back', async () => {
  const { ana, ben } = people;
  const path = (id: string) => `/api/agents/agent_${id}/config-versions`;
  const historyOf = async (id: string): Promise<ConfigHistory> => (await ana.get(path(id))).body;
  expect((await ana.post(path('pebble'), { summary: 'As it was copied' })).body.version).toBe(1);
  // Nothing has changed since the first version, so there is nothing to publish.
  expect((await ana.post(path('pebble'), { summary: 'Again' })).status).toBe(409);
  await ben.call('PATCH', '/api/agents/agent_mason', { instructions: 'Ask first.', gatewayId: null });
  // The computer was changed as well but isn't listed, because it is no part of a version. The
  // arrays have to match in full, so a second entry would fail.
  expect(await historyOf('mason')).toMatchObject({ unpublished: ['instructions'] });
  const newest = (await ben.post(path('mason'), { summary: 'Asks first' })).body;
  // The copy learns of the newer version before it takes it over.
  expect((await agentNow('agent_pebble'))?.agent?.copiedFrom?.latestVersion).toBe(newest.version);

  const apply = async (id: string) => (await ana.post(`${path('pebble')}/${id}/apply`)).body.agent.agent;
  // The instructions come from Mason, but the copy keeps its own computer, although Mason has none
  // at this point.
  expect(await apply(newest.id)).toMatchObject({
    instructions: 'Ask first.',
    gatewayId: 'computer_macbook',
    copiedFrom: { version: newest.version },
  });
  const { versions, unpublished } = await historyOf('pebble');
  // What came from the source counts as a change against Pebble's own version 1, until somebody
  // publishes it.
  expect(unpublished).toContain('instructions');
  // Pebble has published once, so this is the version from the start of the test. Going back to it
  // leaves nothing unpublished.
  expect((await apply(versions[0]?.id ?? '')).instructions).not.toBe('Ask first.');
  expect((await historyOf('pebble')).unpublished).toEqual([]);

  // Closes both ways to Mason's versions, the sharing and Ana's place as maintainer, before she is
  // expected to be refused.
  await ben.call('PUT', '/api/agents/agent_mason/config-sharing', { shared: false });
  await ben.call('DELETE', `/api/agents/agent_mason/maintainers/${ana.memberId}`);
  expect((await ana.get(path('mason'))).status).toBe(403);
});
