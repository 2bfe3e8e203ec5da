/*
 * Checks on a running server that the task cards in one message follow their tasks. The listener
 * opens before the first change, and each change is read from the next update of that message, so
 * the steps depend on their order.
 */
import type { BlockState } from '#/core/records/blocks';
import { type Caller, type Listener, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let greta: Caller;
let ear: Listener;

beforeAll(async () => {
  server = await startTestServer();
  ana = await server.signIn('ana');
  greta = await server.signIn('greta');
  ear = await ana.listen();
});

afterAll(() => {
  ear.socket.terminate();
  return server.close();
});

/** How the cards of Scout's overview stand after its next change. */
async function changedCards(): Promise<BlockState['task'][]> {
  const { message } = await ear.next('message.updated', (event) => event.message.id === 'msg_overview');
  return Object.values(message.blockState ?? {}).map(({ task }) => task);
}

test('a task in a message follows the task and its run, and names nothing that a reader may not see', async () => {
  await ana.post('/api/runs/run_norvik-sales/approve');
  const [, , sales, , , invoice] = await changedCards();
  expect(sales).toMatchObject({ agentState: 'queued', button: 'open', runId: null });
  expect(invoice).toEqual({ private: true, title: '', status: '', stage: 'todo' });

  // Without assignees the task loses seers. As soon as one reader of the conversation can't see
  // it, the card turns private for all of them.
  await greta.call('PATCH', '/api/todos/task_school-class', { assigneeIds: [] });
  expect((await changedCards())[3]).toMatchObject({ private: true, title: '' });
});
