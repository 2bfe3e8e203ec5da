/*
 * Takes to-dos and the work of agents through their whole course with the feature `work-one`
 * switched off before each test. Two pages are open in the first test, so that what one person
 * does has to show up for the other without a reload. Planned failures come before the successful
 * tries, to prove that neither typed text nor listed rows get lost.
 */
import { press } from './steps';
import { expect, test } from './test';

test.beforeEach(({ door }) => door.call('features', { off: ['work-one'] }));

test('a to-do is added, given to somebody, talked about and done', async ({ person, door }) => {
  const [cleo, farid] = [await person('cleo', '/todos'), await person('farid', '/todos')];
  const title = cleo.getByLabel('Add a to-do');
  // Fails only the next call. The title must still be in the field afterwards, so that a plain
  // press of Enter can try again.
  await door.next({ method: 'POST', path: '/api/todos', status: 500, body: { error: 'The list is full.' } });
  await title.fill('Oil the winch');
  await title.press('Enter');
  await expect(cleo.getByText('The list is full.')).toBeVisible();
  await expect(title).toHaveValue('Oil the winch');

  // Another press while the task is being added adds nothing, and what is typed then stays.
  await door.next({ method: 'POST', path: '/api/todos', hold: 'adding' });
  await title.press('Enter');
  await title.press('Enter');
  await title.pressSequentially('Coil the ropes');
  const row = { name: 'Oil the winch', exact: true };
  // Until then the server may not have the call yet, and would hold its answer for good.
  await expect(cleo.getByRole('button', row)).toHaveCount(1);
  await door.call('release', { hold: 'adding' });
  await expect(title).toHaveValue('Coil the ropes');

  await cleo.getByRole('button', row).click();
  await press(cleo, /^Assigned to/);
  await cleo.getByRole('checkbox', { name: /^Farid Haddad/ }).click();
  await expect(cleo.getByText('Assigned to Farid')).toBeVisible();
  // The row is awaited by its full name, which proves that the task reached Farid's open page and
  // is marked as unread.
  await farid.getByRole('button', { name: 'Oil the winch, unread' }).click();

  const comment = farid.getByLabel('Add a comment');
  // The `*` stands for the id of the to-do, which the test never learns. The second Post goes
  // through because the refusal covers one call.
  await door.next({
    method: 'POST',
    path: '/api/todos/*/comments',
    status: 500,
    body: { error: 'Too windy.' },
  });
  await comment.fill('With which oil?');
  await press(farid, 'Post');
  await expect(farid.getByText('Too windy.')).toBeVisible();
  await expect(comment).toHaveValue('With which oil?');
  await press(farid, 'Post');
  await expect(comment).toHaveValue('');
  await expect(cleo.getByText('With which oil?')).toBeVisible();

  await farid.getByRole('checkbox', { name: 'Mark as done' }).click();
  await expect(cleo.getByRole('checkbox', { name: 'Mark as not done' })).toBeChecked();
  await press(farid, 'Back');
  await press(farid, /^Done · /);
  await expect(farid.getByRole('button', { name: 'Oil the winch, done' })).toBeVisible();
});

test('the work of agents is decided about, and stays in sight when a filter fails', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/work');
  const row = page.getByRole('button', { name: /^How Norvik’s tickets sold/ });
  await expect(row).toContainText('Waiting for approval');
  const approve = page.getByRole('button', { name: 'Approve', exact: true });
  await approve.click();
  await expect(approve).toHaveCount(0);
  await expect(row).toBeVisible();

  const rows: { task: { id: string; title: string } }[] = await door.as('ana', 'GET', '/api/work');
  const other = rows.find(({ task }) => task.title.startsWith('Find out which ferry lines'))?.task;
  // Renames a task from outside, which the open list must pick up while it goes on showing the row
  // decided about before.
  await door.as('ana', 'PATCH', `/api/todos/${other?.id}`, { title: 'Find out which ferry lines are late' });
  await expect(page.getByRole('button', { name: /^Find out which ferry lines are late/ })).toBeVisible();

  // The filter's request fails, and the rows loaded earlier have to stay beside the error. The
  // second press must clear the error.
  await door.next({ method: 'GET', path: '/api/work', status: 500, body: { error: 'Fog.' } });
  await press(page, 'Mine');
  await expect(page.getByText('Fog.')).toBeVisible();
  await expect(row).toBeVisible();
  await press(page, 'Mine');
  await expect(page.getByText('Fog.')).toHaveCount(0);

  await page.getByRole('button', { name: /^Find out which ferry lines/ }).click();
  // The first press opens the feedback field, and the one after filling it sends the work back.
  await press(page, 'Send back');
  await page.getByLabel('Feedback').fill('And Skerry?');
  await press(page, 'Send back');
  await expect(page.getByText('Sent back to Scout')).toBeVisible();
  await expect(page.getByLabel('Feedback')).toHaveCount(0);
});
