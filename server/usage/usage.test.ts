/*
 * Tests usage reports and budgets from outside, through HTTP calls and the event socket of one
 * server in the same process. The server and the two signed-in callers are shared by all tests,
 * while clock and data are put back after each. Runs come about as they do for people: someone
 * writes to an agent in a room, and the test waits for the event that says how the run stands.
 */
import type { Run } from '#/core/records/runs';
import type { Budget, UsageReport } from '#/core/records/usage';
import { type Caller, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let ben: Caller;

beforeAll(async () => {
  server = await startTestServer();
  // Signed in once, so the tests count on these tokens still working after a reset.
  [ana, ben] = await Promise.all([server.signIn('ana'), server.signIn('ben')]);
});

// Otherwise one test's budgets and its moved clock would reach into the next.
afterEach(async () => {
  await server.door('clock', { now: null });
  await server.door('reset');
});
afterAll(() => server.close());

/**
 * Drops the status, so a test that expects a refusal has to call `get` itself.
 */
const report = async (who: Caller, fields: Record<string, string>): Promise<UsageReport> =>
  (await who.get(`/api/usage/report?${new URLSearchParams(fields)}`)).body;

/** Has an agent answer, and waits until it is done. */
async function ask(who: Caller, body: string): Promise<void> {
  // Opened before the message is sent, or a quick run could be over before anybody listens.
  const listener = await who.listen();
  await who.post('/api/rooms/room_general/messages', { body });
  await listener.next('run.updated', ({ run }) => run.status === 'succeeded');
  listener.socket.close();
}

test('a run late in the evening is of the day that it was where the reader is', async () => {
  // Half past eleven in UTC is 00:30 on the 10th in London, which has summer time, and 20:30 on
  // the 9th in São Paulo.
  await server.door('clock', { now: Date.parse('2031-05-09T23:30:00Z') });
  await ask(ana, '@scout thanks');
  const on = async (day: string, tz: string) => {
    const range = { from: day, to: day, tz };
    const { days, totals, agents } = await report(ana, { scope: 'mine', ...range });
    expect(agents.reduce((sum, { runs }) => sum + runs, 0)).toBe(totals.runs);
    // Holds for no runs as well: the day is still listed, with zeros.
    expect(days).toEqual([{ day, costUsd: totals.costUsd, runs: totals.runs }]);
    return totals.runs;
  };
  expect(await on('2031-05-09', 'Europe/London')).toBe(0);
  expect(await on('2031-05-10', 'Europe/London')).toBe(1);
  expect(await on('2031-05-09', 'America/Sao_Paulo')).toBe(1);
});

/** Days so long ago up to others, as a report takes them. */
function range(from: number, to: number): Record<'from' | 'to' | 'tz', string> {
  // Both ends count, so 29 to 0 is thirty days, and 59 to 30 is the thirty before them. Days are
  // cut in UTC, which is why `tz` says so too.
  const day = (ago: number) => new Date(Date.now() - ago * 24 * 3600_000).toISOString().slice(0, 10);
  return { from: day(from), to: day(to), tz: 'UTC' };
}

test('what a report breaks down adds up to its total, and the days before make the comparison', async () => {
  const scope = 'workspace';
  const now = await report(ana, { scope, ...range(29, 0) });
  const before = await report(ana, { scope, ...range(59, 30) });
  expect(now.totals.runs).toBeGreaterThan(40);
  expect(now.previous.costUsd).toBe(before.totals.costUsd);
  for (const lines of [now.days, now.agents, now.people, now.places, now.models]) {
    const sum = (of: 'runs' | 'costUsd') => lines.reduce((all, line) => all + line[of], 0);
    expect(sum('runs')).toBe(now.totals.runs);
    // Only close, because each line is rounded by itself before it is added here.
    expect(sum('costUsd')).toBeCloseTo(now.totals.costUsd, 2);
  }
  const forBen = new URLSearchParams({ scope, ...range(29, 0) });
  expect((await ben.get(`/api/usage/report?${forBen}`)).status).toBe(403);
});

test('a private room is named only to the people in it', async () => {
  // Makes Ben somebody who manages the agent; without that he would get no report at all.
  await ana.post('/api/agents/agent_ledger/maintainers', { memberId: ben.memberId });
  const placesFor = async (who: Caller) => {
    const { places } = await report(who, { scope: 'agent', agentId: 'agent_ledger', ...range(60, 0) });
    return places.map(({ label }) => label);
  };
  expect(await placesFor(ana)).toContain('#leads');
  const seen = await placesFor(ben);
  expect(seen).toContain('Private rooms');
  expect(seen).not.toContain('#leads');
});

test('a used-up budget keeps requests waiting until its limit goes up', async () => {
  const fields = {
    scope: 'agent',
    agentId: 'agent_scout',
    appliesTo: 'member',
    memberId: ana.memberId,
    period: 'day',
    metric: 'runs',
    limit: 100,
    onExceed: 'pause',
  };
  const budgets = '/api/usage/budgets';
  expect((await ben.post(budgets, { ...fields, timeZone: 'UTC' })).status).toBe(403);
  expect((await ana.post(budgets, { ...fields, limit: 2.5, timeZone: 'UTC' })).status).toBe(400);
  // A limit of 100 lets the first run through, so that there is some use to count.
  const { id }: Budget = (await ana.post(budgets, { ...fields, timeZone: 'UTC' })).body;
  await ask(ana, '@scout thanks');
  // Lowering the limit to 1 makes that run alone enough to use the budget up.
  const { used }: Budget = (await ana.call('PATCH', `${budgets}/${id}`, { ...fields, limit: 1 })).body;
  expect(used).toBeGreaterThanOrEqual(1);

  const listener = await ana.listen();
  await ana.post('/api/rooms/room_general/messages', { body: '@scout thanks again' });
  const isHeld = ({ run }: { run: Run }) => run.waitReason === 'budget';
  const { run } = await listener.next('run.updated', isHeld);
  // One above what is used is just enough: with 1 used and a limit of 2, nothing is held. The
  // change itself starts the waiting run, so the answer already says `held: 0`.
  const raised = await ana.call('PATCH', `${budgets}/${id}`, { ...fields, limit: used + 1 });
  expect(raised.body).toMatchObject({ used, held: 0 });
  // The id makes sure that it is the held run that finishes, not some other.
  await listener.next('run.updated', (event) => event.run.id === run.id && event.run.status === 'succeeded');
  listener.socket.close();
});
