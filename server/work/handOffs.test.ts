/*
 * Plays through the work of agents on tasks over the server's own routes, from handing over to
 * review, questions, plans and recurring work. All tests share one server, which is reset after
 * each of them. Agents work in the background, so a test acts, then polls with `until` for the
 * state it expects before it acts again. Where time matters, the test sets the server's clock
 * through a door made for that.
 */
import type { TaskDetail, Todo } from '#/core/records/work';
import { type Caller, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let greta: Caller;

beforeAll(async () => {
  server = await startTestServer();
  ana = await server.signIn('ana');
  greta = await server.signIn('greta');
});

afterEach(async () => {
  // A clock left in 2030 would carry over into the tests that follow.
  await server.door('clock', { now: null });
  await server.door('reset');
});

afterAll(() => server.close());

const add = async (fields: object): Promise<Todo> => (await ana.post('/api/todos', fields)).body;

/** The task once it is as `test` wants it. */
async function until(id: string, test: (detail: TaskDetail) => boolean): Promise<TaskDetail> {
  // 200 tries with 20 ms between them give an agent at least four seconds. After that the error
  // shows the task as it stands, which tells more than a bare timeout.
  for (let tries = 0; tries < 200; tries++) {
    const { body } = await ana.get(`/api/todos/${id}`);
    if (test(body)) return body;
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
  throw new Error(`It never came to that: ${JSON.stringify((await ana.get(`/api/todos/${id}`)).body.todo)}`);
}

const agentIs = (state: string) => (detail: TaskDetail) => detail.todo.agent?.state === state;

test('a task comes back for review, is sent back with a wish, and is accepted', async () => {
  const { id } = await add({ title: 'Find the friendliest harbour' });
  const handed: TaskDetail = (await ana.post(`/api/todos/${id}/handoff`, { agentId: 'agent_scout' })).body;
  // The handoff answers when the run has been queued, so the task is at `doing` before the agent
  // has said anything.
  expect(handed.todo).toMatchObject({ stage: 'doing', agent: { state: 'working', handedBy: ana.memberId } });
  expect((await until(id, agentIs('review'))).todo.stage).toBe('review');

  await ana.post(`/api/todos/${id}/send-back`, { feedback: 'Only those with soup' });
  // Asking for two runs as well makes sure that this is the second review and not the first.
  const again = await until(id, (detail) => agentIs('review')(detail) && detail.runs.length === 2);
  expect(again.todo.agent?.summary).toContain('Only those with soup');
  expect(again.attempts).toMatchObject([{ number: 1 }, { number: 2, run: { status: 'succeeded' } }]);

  await ana.call('PATCH', `/api/todos/${id}`, { status: 'done' });
  // Ticking the task off ends the review, and `openTask` then refuses any further round.
  expect((await ana.post(`/api/todos/${id}/send-back`, { feedback: 'More' })).status).toBe(409);
});

test('whoever takes back that a task is done finds what waited on it', async () => {
  const { id } = await add({ title: 'Kiosk' });
  const path = `/api/todos/${id}`;
  const tickAndBack = async (move: object): Promise<Todo> => {
    await ana.call('PATCH', path, { status: 'done' });
    await ana.call('PATCH', path, { status: 'open' });
    return (await ana.post(`${path}/move`, move)).body;
  };
  await ana.post(`${path}/handoff`, { agentId: 'agent_scout' });
  const { blocked, agent } = (await until(id, agentIs('blocked'))).todo;
  // The agent's question comes back with the stage, so it can still be answered below.
  expect(await tickAndBack({ stage: 'blocked', blocked })).toMatchObject({
    stage: 'blocked',
    blocked,
    agent,
  });

  await ana.post(`${path}/unblock`, { answer: 'A list of its opening hours' });
  const { summary } = (await until(id, agentIs('review'))).todo.agent ?? {};
  expect(await tickAndBack({ stage: 'review' })).toMatchObject({ agent: { state: 'review', summary } });
  // It was ticked off in review, so a move to `doing` gives nothing back and the agent stays
  // stopped.
  expect(await tickAndBack({ stage: 'doing' })).toMatchObject({ agent: { state: 'none' } });
  // The detour has used up the kept standing: even the right stage no longer wakes the agent.
  expect((await ana.post(`${path}/move`, { stage: 'review' })).body.agent.state).toBe('none');
});

test('whom the demo’s agents wait for lets them end their tasks, at the price of their work', async () => {
  // With the clock five hours on, the runs that waited for a person must still cost less than 3
  // dollars each.
  await server.door('clock', { now: Date.now() + 5 * 3600_000 });
  await ana.post('/api/runs/run_norvik-sales/approve');
  const [request] = (await ana.get('/api/permissions')).body;
  await ana.post(`/api/permissions/${request.id}/decide`, { decision: 'allow' });
  for (const id of ['task_norvik-sales', 'task_receipts']) {
    const { todo, runs } = await until(id, agentIs('review'));
    expect(todo.agent?.summary).toBeTruthy();
    expect(runs[0]?.costUsd).toBeLessThan(3);
  }
});

test('an agent that was denied a step says so in its task', async () => {
  const [request] = (await ana.get('/api/permissions')).body;
  await ana.post(`/api/permissions/${request.id}/decide`, { decision: 'deny' });
  const { agent, planning } = (await until('task_receipts', agentIs('review'))).todo;
  expect(agent?.summary).toContain('denied');
  // The agent's last words differ from the prepared answer, so `outcomeOf` marks them as other.
  // `plannedSteps` then stops one short of the full number, and the last step stays undone
  // although the run succeeded.
  expect(planning?.steps?.at(-1)?.done).toBe(false);
});

test('what was taken back stays with its person, whatever the agent was at', async () => {
  const { id } = await add({ title: 'Find the friendliest harbour' });
  await ana.post(`/api/todos/${id}/handoff`, { agentId: 'agent_scout' });
  // This comes while the run is still open. `stopWork` sets the agent to `none` before it cancels
  // the run, so `follow` lets the late news of its end pass.
  const { body } = await ana.post(`/api/todos/${id}/take-back`);
  expect(body).toMatchObject({
    todo: { stage: 'todo', agent: { state: 'none' } },
    runs: [{ status: 'cancelled' }],
  });
});

test('whoever gives a task away after somebody else stops nobody at work', async () => {
  const { id } = await add({ title: 'Find the friendliest harbour' });
  await ana.post(`/api/todos/${id}/handoff`, { agentId: 'agent_scout' });
  expect((await ana.post(`/api/todos/${id}/handoff`, { agentId: 'agent_ledger' })).status).toBe(409);
  // The refused handoff must leave the first agent's run alone, and it reaches review as if
  // nothing had happened.
  expect((await until(id, agentIs('review'))).todo.agent?.memberId).toBe('agent_scout');
});

test('a paused task waits, and goes on when it is resumed', async () => {
  const { id } = await add({ title: 'Find the friendliest harbour' });
  await ana.post(`/api/todos/${id}/handoff`, { agentId: 'agent_scout' });
  await until(id, agentIs('review'));
  await ana.post(`/api/todos/${id}/pause`, { paused: true });
  await ana.post(`/api/todos/${id}/send-back`, { feedback: 'Shorter' });
  // The wish is only kept in `waitingFor`: no message is posted and no second run exists until the
  // pause ends.
  expect((await ana.get(`/api/todos/${id}`)).body.runs).toHaveLength(1);
  await ana.post(`/api/todos/${id}/pause`, { paused: false });
  await until(id, ({ runs }) => runs.length === 2);
});

test('an agent that has to ask goes on with the answer', async () => {
  const { id } = await add({ title: 'Kiosk' });
  await ana.post(`/api/todos/${id}/handoff`, { agentId: 'agent_scout' });
  const { todo } = await until(id, agentIs('blocked'));
  // The question is put to whoever handed the task over, which is why the caller is the one it
  // waits on.
  expect(todo).toMatchObject({
    stage: 'blocked',
    blocked: { onMemberId: ana.memberId, byMemberId: 'agent_scout' },
  });
  await ana.post(`/api/todos/${id}/unblock`, { answer: 'A list of its opening hours' });
  await until(id, agentIs('review'));
});

test('of a plan for sub-tasks the approved ones are done, and then the whole comes back', async () => {
  const { id } = await add({ title: 'Summer party', notes: '- Find a boat\n- Find a band\n- Find a cake' });
  await ana.post(`/api/todos/${id}/handoff`, { agentId: 'agent_scout' });
  const { todo } = await until(id, agentIs('plan'));
  // The plan has an item for each of the three lines in the notes; leaving out the last shows that
  // only what is approved becomes a part.
  const items = todo.plan?.items.slice(0, 2);
  const { body } = await ana.post(`/api/todos/${id}/plan/approve`, { items });
  expect(body.subtasks).toHaveLength(2);
  // Nobody ticks the parts off here. They close by themselves, and the last one brings the whole
  // to review.
  const { subtasks } = await until(id, agentIs('review'));
  expect(subtasks.map(({ status }) => status)).toEqual(['done', 'done']);
});

test('planners go on with an answer, and only the kept steps are carried out', async () => {
  const stuck = 'task_refund-words';
  const { body: more } = await ana.post(`/api/todos/${stuck}/planning/extend`, { answer: 'Dates are fine' });
  expect(more.todo.planning).toMatchObject({ state: 'planning', roundsLimit: 5 });
  await until(stuck, ({ todo }) => todo.planning?.state === 'proposed');

  const id = 'task_group-tickets';
  expect((await greta.post(`/api/todos/${id}/planning/approve`, { agentId: 'agent_mason' })).status).toBe(
    403,
  );
  // Steps 0 and 2 are kept, so the approved plan has two steps, and both must be done at the end.
  await ana.post(`/api/todos/${id}/planning/approve`, { agentId: 'agent_mason', keep: [0, 2] });
  const { todo, evidence } = await until(id, agentIs('review'));
  expect(todo.planning?.steps?.map(({ done }) => done)).toEqual([true, true]);
  // Evidence is written only for work that changed files, so this also shows that the agent had a
  // working copy and its project a repository.
  expect(evidence?.[0]?.changedFiles).not.toEqual([]);
});

// The month counts from 0, so this is 31 January: set up at 8, due at 9, looked at again at 10.
// The next day's turn falls into February.
test('recurring work begins by itself when it falls due', async () => {
  const dueAt = new Date(2030, 0, 31, 9).toISOString();
  await server.door('clock', { now: new Date(2030, 0, 31, 8).getTime() });
  const fields = { title: 'Sum up the letters', dueAt, recurrence: { freq: 'daily' }, autoStart: true };
  const { id } = await add(fields);
  const wish = { agentId: 'agent_scout', finish: 'close', start: 'due' };
  // `start: 'due'` hands the task over without a run, even though the agent is already named.
  expect((await ana.post(`/api/todos/${id}/handoff`, wish)).body.runs).toEqual([]);
  await server.door('clock', { now: new Date(2030, 0, 31, 10).getTime() });
  // Done only for a moment: it is in the list again for the next day.
  await until(id, ({ todo }) => todo.dueAt !== dueAt);
  await server.door('clock', { now: new Date(2030, 1, 1, 10).getTime() });
  // The second attempt needs a due time that has passed and that lies after the first attempt. One
  // from 31 January at 10 is older than 1 February at 9, so the work begins again.
  await until(id, ({ attempts }) => attempts?.length === 2);
});
