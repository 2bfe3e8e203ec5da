/*
 * Checks tasks from outside, through the calls that members make and the events that their
 * listeners receive. The tests share one server and two members who are signed in once. After each
 * test the listeners are cut off, the clock is released and the data is reset, so no test sees the
 * tasks of another. A listener is mostly opened just before the change under test, so that events
 * of the preparation don't reach it.
 */
import type { Todo } from '#/core/records/work';
import { type Caller, type Listener, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let ben: Caller;
const open: Listener[] = [];

beforeAll(async () => {
  server = await startTestServer();
  ana = await server.signIn('ana');
  ben = await server.signIn('ben');
});

afterEach(async () => {
  // splice(0) empties the list while handing it over, so the next test starts with none.
  for (const listener of open.splice(0)) listener.socket.terminate();
  await server.door('clock', { now: null });
  await server.door('reset');
});

afterAll(() => server.close());

async function listen(caller: Caller): Promise<Listener> {
  const listener = await caller.listen();
  open.push(listener);
  return listener;
}

const add = async (fields: object): Promise<Todo> => (await ana.post('/api/todos', fields)).body;
const patch = (caller: Caller, id: string, body: object) => caller.call('PATCH', `/api/todos/${id}`, body);
const listed = async (caller: Caller): Promise<string[]> =>
  (await caller.get('/api/todos')).body.todos.map(({ id }: Todo) => id);

test('those who do a task hear of it, and those who no longer do that it is gone', async () => {
  const ear = await listen(ben);
  const { id } = await add({ title: 'Mend the kiosk' });
  expect(await listed(ben)).not.toContain(id);
  // The first of the assignees is also the single assigneeId that the event shows.
  await patch(ana, id, { assigneeIds: [ben.memberId, ana.memberId] });
  const { todo } = await ear.next('todo.updated', (event) => event.todo.id === id);
  expect(todo).toMatchObject({ assigneeId: ben.memberId, unread: true, canEdit: true });

  await ben.post(`/api/todos/${id}/seen`);
  expect((await ear.next('todo.updated')).todo.unread).toBe(false);
  await patch(ana, id, { assigneeId: null });
  expect((await ear.next('todo.removed')).todoId).toBe(id);
  // For somebody who can't see it, the task answers as if it weren't there: 404, not 403.
  expect((await patch(ben, id, { title: 'Mine' })).status).toBe(404);
});

test('whom a blocked task waits on can read and answer it, and then it goes from their list', async () => {
  const { id } = await add({ title: 'Open the kiosk', stage: 'doing' });
  const blocked = { needs: 'The key', onMemberId: ben.memberId };
  // No stage is named, which the move takes as "blocked".
  await ana.post(`/api/todos/${id}/move`, { blocked });
  expect((await ben.get(`/api/todos/${id}`)).body.todo).toMatchObject({ canEdit: false, blocked });
  expect((await patch(ben, id, { status: 'done' })).status).toBe(403);
  // The space is trimmed away, so this counts as no answer and needs the right to edit, which Ben
  // lacks.
  expect((await ben.post(`/api/todos/${id}/unblock`, { answer: ' ' })).status).toBe(403);
  // Ben saw the task only because it waited on him. Once it is unblocked he is no longer among its
  // seers, so the reply is empty.
  expect((await ben.post(`/api/todos/${id}/unblock`, { answer: 'Under the mat' })).body).toEqual({});
  expect(await listed(ben)).not.toContain(id);
  expect((await ana.get(`/api/todos/${id}`)).body.todo).toMatchObject({ stage: 'doing', blocked: null });
});

test('a task counts its parts, and takes them with it', async () => {
  const { id } = await add({ title: 'Party' });
  const part = await add({ title: 'Cake', parentId: id });
  const ear = await listen(ana);
  await patch(ana, part.id, { status: 'done' });
  // The part was changed, but the whole is told anew as well, because it shows the count.
  const counted = await ear.next('todo.updated', ({ todo }) => todo.id === id);
  expect(counted.todo.subtasks).toEqual({ done: 1, total: 1, blocked: 0 });
  await ana.call('DELETE', `/api/todos/${id}`);
  const gone = [(await ear.next('todo.removed')).todoId, (await ear.next('todo.removed')).todoId];
  // Sorted on both sides, so the order in which the two go doesn't matter.
  expect(gone.sort()).toEqual([id, part.id].sort());
});

test('a repeating task that is done comes round again on its next day', async () => {
  // Months count from 0, so this is 31 January at nine. A month later would be 31 February, which
  // runs over into March and is set back to 28 February.
  const dueAt = new Date(2030, 0, 31, 9).toISOString();
  await server.door('clock', { now: new Date(2030, 0, 31, 8).getTime() });
  const { id } = await add({ title: 'Expenses', dueAt, recurrence: { freq: 'monthly' } });
  await patch(ana, id, { status: 'done' });
  const ear = await listen(ana);
  // An hour before midnight the next due day hasn't begun, so the task stays done.
  await server.door('clock', { now: new Date(2030, 1, 27, 23).getTime() });
  expect((await ana.get(`/api/todos/${id}`)).body.todo.status).toBe('done');
  // One o'clock is before the due time of nine, but the task opens from the start of that day.
  await server.door('clock', { now: new Date(2030, 1, 28, 1).getTime() });
  const { todo } = await ear.next('todo.updated', (event) => event.todo.id === id);
  expect(todo).toMatchObject({ status: 'open', dueAt: new Date(2030, 1, 28, 9).toISOString() });
  // Whoever takes the tick back by then finds it as it was.
  await patch(ana, id, { status: 'open', dueAt });
  expect((await ana.get(`/api/todos/${id}`)).body.todo).toMatchObject({ status: 'open', dueAt });
});

test('a task outlives the message that it was made from', async () => {
  const message = (await ana.post('/api/rooms/room_general/messages', { body: 'Who has the **key**?' })).body;
  const { id, source } = await add({ title: 'Find the key', sourceMessageId: message.id });
  expect(source).toMatchObject({
    messageId: message.id,
    authorId: ana.memberId,
    excerpt: 'Who has the key?',
  });
  // Opened after the task was made, so the event awaited below comes from deleting the message.
  const ear = await listen(ana);
  await ana.call('DELETE', `/api/messages/${message.id}`);
  const { todo } = await ear.next('todo.updated', (event) => event.todo.id === id);
  expect(todo.source?.deleted).toBe(true);
});

test('two linked tasks each tell of the other, and never wait on each other', async () => {
  const [soup, pot] = [await add({ title: 'Soup' }), await add({ title: 'Pot' })];
  const ear = await listen(ana);
  await ana.post(`/api/todos/${soup.id}/dependencies`, { dependsOnId: pot.id });
  const blocking = await ear.next('todo.updated', ({ todo }) => todo.id === pot.id);
  expect(blocking.todo.blocking).toMatchObject([{ id: soup.id, status: 'open', visible: true }]);
  // The pot would wait on the soup that already waits on it, so the second link is refused.
  expect((await ana.post(`/api/todos/${pot.id}/dependencies`, { dependsOnId: soup.id })).status).toBe(400);

  await patch(ana, pot.id, { status: 'done' });
  // Ticking off the pot also sends the soup, whose link shows the pot's status.
  const waiting = await ear.next('todo.updated', ({ todo }) => todo.dependsOn?.[0]?.status === 'done');
  expect(waiting.todo.id).toBe(soup.id);
  await ana.call('DELETE', `/api/todos/${soup.id}/dependencies/${pot.id}`);
  // The condition passes over updates of the pot that still name the soup.
  const free = await ear.next('todo.updated', ({ todo }) => todo.id === pot.id && !todo.blocking?.length);
  expect(free.todo.status).toBe('done');
});
