/*
 * Runs two browser journeys over to-dos: the marker beside a room message, which comes and goes
 * for two people as the task is made, assigned and deleted, and the counts on the home screen. The
 * pages come from `person`, while `door` acts beside them: it writes messages, calls the API as
 * somebody, and arranges a refusal or a cut connection. Each step builds on the state left by the
 * one before.
 */
import { press } from './steps';
import { expect, test } from './test';

test('a to-do made from a message shows beside it to everybody who does it, for as long as they do', async ({
  person,
  door,
}) => {
  await door.write('ben', 'room_general', 'Who waters the plants?');
  const [ana, ben] = [await person('ana', '/room/room_general'), await person('ben', '/room/room_general')];
  const marker = { name: 'To-do: Who waters the plants?' };
  // "Add task" is reached by a long press, so the click is held down for 700 ms.
  const hold = () => ana.getByText('Who waters the plants?', { exact: true }).first().click({ delay: 700 });
  await hold();
  await door.next({ method: 'POST', path: '/api/todos', status: 500, body: { error: 'The list is full.' } });
  await press(ana, 'Add task');
  await expect(ana.getByText('The list is full.')).toBeVisible();
  await expect(ana.getByRole('button', marker)).toHaveCount(0);
  await hold();
  await press(ana, 'Add task');
  await expect(ana.getByRole('button', marker)).toBeVisible();

  const { todos }: { todos: { id: string; title: string }[] } = await door.as('ana', 'GET', '/api/todos');
  const path = `/api/todos/${todos.find(({ title }) => title === 'Who waters the plants?')?.id}`;
  // Ana's task is nothing to Ben until he is among its assignees.
  await expect(ben.getByRole('button', marker)).toHaveCount(0);
  await door.as('ana', 'PATCH', path, { assigneeIds: ['member_ben'] });
  await expect(ben.getByRole('button', marker)).toBeVisible();
  await door.as('ana', 'DELETE', path);
  for (const page of [ana, ben]) await expect(page.getByRole('button', marker)).toHaveCount(0);
});

test('home counts what is due and what waits, also what changed while there was no connection', async ({
  person,
  door,
}) => {
  await door.call('features', { off: ['work-one'] });
  const page = await person('ana', '/home');
  await expect(page.getByText('4 need you · 2 due today')).toBeVisible();
  await door.as('ana', 'PATCH', '/api/todos/task_bicycle', { status: 'done' });
  await expect(page.getByText('4 need you · 1 due today')).toBeVisible();
  // Sockets are refused as well as dropped, so the page cannot reconnect and hear of the next
  // change. Once they are allowed again, it has up to 15 s to come from 4 to 3.
  await door.call('sockets', { refuse: true, drop: true });
  await door.as('ana', 'PATCH', '/api/todos/task_paper-tickets', { status: 'done' });
  await door.call('sockets', { refuse: false });
  await expect(page.getByText('3 need you · 1 due today')).toBeVisible({ timeout: 15_000 });
});
