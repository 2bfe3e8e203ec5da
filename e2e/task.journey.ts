/*
 * Follows single tasks that two sides change at the same time: a page that shows the task, and a
 * second page or a call through the `door`. The tests check that typed text outlives a refusal or
 * a foreign change, and that an open page hears of what was done elsewhere.
 */
import { press } from './steps';
import { expect, test } from './test';

test('a task is blocked by one person and unblocked by the one it waits on', async ({ person, door }) => {
  const { id } = await door.as('ana', 'POST', '/api/todos', {
    title: 'Paint the pier',
    projectId: 'project_release',
    visibility: 'project',
  });
  const [ana, ben] = [await person('ana', `/todos/${id}`), await person('ben', `/todos/${id}`)];
  await press(ana, 'Status: To do');
  await ana.getByRole('radio', { name: 'Blocked' }).click();
  await ana.getByLabel('What it needs to move again').fill('  The colour ');
  await press(ana, 'Nobody in particular');
  await ana.getByRole('radio', { name: 'Ben Okafor' }).click();

  // A refused move leaves the form as it was.
  await door.next({
    method: 'POST',
    path: `/api/todos/${id}/move`,
    status: 500,
    body: { error: 'Low tide.' },
  });
  // The first press meets the refusal and the second goes through. Nothing is filled in between,
  // so the kept form alone supplies the need and the person.
  await press(ana, 'Mark blocked');
  await expect(ana.getByText('Low tide.')).toBeVisible();
  await press(ana, 'Mark blocked');
  await expect(ana.getByRole('button', { name: 'Status: Blocked' })).toBeVisible();

  await expect(ben.getByText('Blocked: needs you')).toBeVisible();
  await expect(ben.getByText('It needs: The colour')).toBeVisible();
  await ben.getByLabel('Your answer').fill('Green, as before.');
  // The question is corrected while it is being answered.
  const blocked = { needs: 'The colour of the rail', onMemberId: 'member_ben' };
  // Ben's answer is typed but not sent. Waiting for the new wording before he presses proves that
  // the update left his text alone.
  await door.as('ana', 'POST', `/api/todos/${id}/move`, { blocked });
  await expect(ben.getByText('It needs: The colour of the rail')).toBeVisible();
  await press(ben, 'Answer and unblock');
  for (const page of [ana, ben]) {
    await expect(page.getByRole('button', { name: 'Status: To do' })).toBeVisible();
    await expect(page.getByText('Green, as before.')).toBeVisible();
  }
});

test('a title that is being typed is neither lost on the way out nor covered by somebody else', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/todos/task_cake');
  const title = page.getByLabel('Title', { exact: true });
  await title.fill('Order two cakes');
  await door.as('ana', 'PATCH', '/api/todos/task_cake', { title: 'Order no cake' });
  await expect(title).toHaveValue('Order two cakes');
  await press(page, 'Back');
  // Leaving the page does not tell when the title is saved, so the server is asked until it has
  // the typed one.
  await expect
    .poll(async () => (await door.as('ana', 'GET', '/api/todos/task_cake')).todo.title)
    .toBe('Order two cakes');
});

test('a task that somebody deletes says so to whoever has it open', async ({ person, door }) => {
  const page = await person('ana', '/todos/task_cake');
  // The task must be open before it is deleted, or the message below could come from a failed
  // first load.
  await expect(page.getByLabel('Title', { exact: true })).toHaveValue('Order the cake');
  await door.as('ana', 'DELETE', '/api/todos/task_cake');
  await expect(page.getByText("This task isn't there any more, or isn't yours to see.")).toBeVisible();
});
