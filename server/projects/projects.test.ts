/*
 * Runs the project rules through HTTP calls and a live socket against one test server: who sees a
 * project and its tasks, who may change them, and how tasks relate to statuses and rooms. Four
 * signed-in callers stand for the different roles, and a reset after each test keeps the changes
 * of one from reaching the next.
 */
import type { Project, WorkItem } from '#/core/records/work';
import { type Caller, startTestServer, type TestServer } from '../testing';

let server: TestServer;
let ana: Caller;
let ben: Caller;
let cleo: Caller;
let hugo: Caller;

beforeAll(async () => {
  server = await startTestServer();
  ana = await server.signIn('ana');
  ben = await server.signIn('ben');
  cleo = await server.signIn('cleo');
  hugo = await server.signIn('hugo');
});

afterEach(() => server.door('reset'));
afterAll(() => server.close());

const create = async (visibility: string): Promise<Project> =>
  (await ana.post('/api/projects', { name: 'Night boats', visibility })).body;

test('members see the tasks, maintainers change them, and outsiders learn no more than what it is', async () => {
  const { id } = await create('listed');
  const fields = { title: 'Lamps', projectId: id, visibility: 'project' };
  const task = (await ana.post('/api/todos', fields)).body;
  // NIG comes from the first three letters of "Night boats", and 1 is the project's first task.
  expect(task.ref).toBe('NIG-1');
  // Ben has to listen before he is added, or he would miss the event that joining sends him.
  const ear = await ben.listen();
  await ana.call('PUT', `/api/projects/${id}/members/${ben.memberId}`, { role: 'member' });
  // Joining alone brings him the task that was already there, as an update he can read but not
  // edit.
  expect((await ear.next('todo.updated')).todo).toMatchObject({ id: task.id, canEdit: false, unread: false });
  expect((await ben.call('PATCH', `/api/todos/${task.id}`, { title: 'Candles' })).status).toBe(403);
  expect((await ben.call('PATCH', `/api/projects/${id}`, { visibility: 'private' })).status).toBe(403);
  const { tasks } = (await ben.get(`/api/todos?scope=project:${id}`)).body;
  expect(tasks.map((item: WorkItem) => item.task.id)).toEqual([task.id]);

  const { body } = await cleo.get(`/api/projects/${id}`);
  // The exact list of keys matters: a key, role or member list showing up here would tell an
  // outsider too much.
  expect(Object.keys(body).sort()).toEqual(['description', 'id', 'name', 'state', 'visibility']);
  // Seeing a listed project doesn't open its tasks, not even one whose id is known.
  expect((await cleo.get(`/api/todos?scope=project:${id}`)).status).toBe(404);
  expect((await cleo.get(`/api/todos/${task.id}`)).status).toBe(404);

  await ana.call('PUT', `/api/projects/${id}/members/${ben.memberId}`, { role: 'maintainer' });
  expect((await ben.call('PATCH', `/api/todos/${task.id}`, { title: 'Candles' })).status).toBe(200);
  await ana.call('DELETE', `/api/projects/${id}/members/${ben.memberId}`);
  // Losing access takes the task away from an open client, without a reload.
  expect((await ear.next('todo.removed')).todoId).toBe(task.id);
  ear.socket.terminate();
});

test('the last maintainer can neither leave nor step down', async () => {
  // Private, so that leaving ends in a 404 below; a listed project would still be shown to her.
  const { id } = await create('private');
  const own = `/api/projects/${id}/members/${ana.memberId}`;
  expect((await ana.call('DELETE', own)).status).toBe(409);
  expect((await ana.call('PUT', own, { role: 'member' })).status).toBe(409);
  await ana.call('PUT', `/api/projects/${id}/members/${ben.memberId}`, { role: 'maintainer' });
  expect((await ana.call('DELETE', own)).status).toBe(204);
  expect((await ana.get(`/api/projects/${id}`)).status).toBe(404);
});

test('a status of its own counts as its stage, and stays behind when a task leaves the project', async () => {
  const path = '/api/todos/task_captain-photo';
  const move = (statusId: string) => ben.post(`${path}/move`, { statusId });
  // status_boat belongs to the project and counts as review. A built-in status is stored as the
  // stage alone, hence the null below.
  expect((await move('status_boat')).body).toMatchObject({ stage: 'review', statusId: 'status_boat' });
  expect((await move('status_doing')).body).toMatchObject({ stage: 'doing', statusId: null });
  await move('status_boat');
  // Ben may move the task between statuses, but taking it out of the project needs more than that.
  expect((await ben.call('PATCH', path, { projectId: null })).status).toBe(403);
  expect((await hugo.call('PATCH', path, { projectId: null })).body).toMatchObject({
    projectId: null,
    visibility: 'private',
    stage: 'review',
    statusId: null,
  });
});

test('a task from a room lands in the one project that the room belongs to', async () => {
  const { id } = await create('private');
  const fields = { title: 'Lamps', roomId: 'room_random' };
  await ana.call('PUT', `/api/projects/${id}/rooms/room_random`);
  expect((await ana.post('/api/todos', fields)).body.projectId).toBe(id);
  // With a second project linked to the room there is no single answer, so the task gets no
  // project.
  await ana.call('PUT', '/api/projects/project_release/rooms/room_random');
  expect((await ana.post('/api/todos', fields)).body.projectId).toBeNull();
});
