/*
 * Adds, ticks, moves and plans tasks in the lists, boards and calendars of a person, the team and
 * single projects. Door prepares tasks and projects on the server, and it also refuses or holds
 * back answers at chosen moments. Several tests are about timing: a title typed while another is
 * being saved, a day that ends with the page open, or a tap that lands while the rows are moving.
 * For the last kind, tickAsTheyMove() does the tapping, and the statuses are then read from the
 * server and not from the screen.
 */
import type { Locator, Page } from '@playwright/test';
import { loseAnswer, middleOf, press, tapQuickly } from './steps';
import { expect, test } from './test';

test('titles are added one after the other, and what is ticked can be undone', async ({ person, door }) => {
  const page = await person('ana', '/work?scope=you');
  const title = page.getByLabel('Task title');
  await press(page, 'New task');
  await door.next({ method: 'POST', path: '/api/todos', hold: 'adding' });
  await title.fill('Buy a rope');
  await title.press('Enter');
  // On a slow line, the next title is typed right behind the one that is being added.
  await title.pressSequentially('Paint the hut');
  await title.press('Enter');
  await door.call('release', { hold: 'adding' });
  await expect(page.getByText('Added “Buy a rope”. Type the next one, or close.')).toBeVisible();
  // The answer for the first title comes when the second is already typed, so it must neither
  // empty the field nor take the focus from it.
  await expect(title).toHaveValue('Paint the hut');
  await expect(title).toBeFocused();
  // The Enter during the wait added nothing, as the field still held its text. The second title
  // needs this one.
  await title.press('Enter');
  await expect(page.getByText('Added “Paint the hut”.')).toBeVisible();
  await expect(title).toHaveValue('');
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await page.getByLabel('Search your tasks').fill('hut');
  await expect(page.getByText('Buy a rope')).toHaveCount(0);
  const open = page.getByRole('checkbox', { name: 'Mark done: Paint the hut' });
  // The next change to a task is refused. The box must then go back to "Mark done", or the second
  // click on it below would find nothing.
  await door.next({
    method: 'PATCH',
    path: '/api/todos/*',
    status: 409,
    body: { error: 'It is still wet.' },
  });
  await open.click();
  await expect(page.getByText('It is still wet.')).toBeVisible();
  // The pattern fits the address of a single task, but neither the list nor anything deeper. The
  // tick has to end as done all the same.
  await loseAnswer(page, /\/api\/todos\/[^/]+$/);
  await open.click();
  await expect(page.getByText('Done: Paint the hut')).toBeVisible();
  await expect(page.getByRole('checkbox', { name: 'Reopen: Paint the hut' })).toBeChecked();
  await press(page, 'Undo');
  // This box is found by its name "Mark done", so the check also proves that its label has changed
  // back.
  await expect(open).not.toBeChecked();
  await page.getByLabel('Search your tasks').fill('lighthouse keeper');
  await expect(page.getByText('No task matches “lighthouse keeper”.')).toBeVisible();
});

test('a new task of the team shows the project that it goes to, wherever that stands in the row', async ({
  person,
  door,
}) => {
  for (const name of ['Anchors', 'Buoys', 'Zodiacs']) {
    await door.as('ana', 'POST', '/api/projects', { name, visibility: 'listed' });
  }
  const page = await person('ana', '/work?scope=team');
  const project = page.getByRole('dialog').getByText('Zodiacs');
  await press(page, 'New task');
  await project.click();
  // The form is closed without adding anything, and the chosen project still has to be there when
  // it opens again.
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await press(page, 'New task');
  // Being visible would not be enough, as that also holds for an element scrolled out of sight.
  // The ratio of 1 asks for the whole of it to be within the window.
  await expect(project).toBeInViewport({ ratio: 1 });
});

test('the team has its board and projects their calendar, also the next time', async ({ person }) => {
  const page = await person('ana', '/work');
  const tab = (name: string) => page.getByRole('tab', { name });
  await tab('Team').click();
  await press(page, 'Board');
  await press(page, 'Move Rewrite the page on dogs');
  await page.getByRole('radio', { name: 'Done' }).click();
  await expect(page.getByRole('heading', { name: 'Done, 4' })).toBeVisible();

  await tab('Tidetable 3.0').click();
  await press(page, 'Calendar');
  await press(page, 'Next month');
  await press(page, 'April 7, 0 tasks');
  await press(page, 'Add a task on April 7');
  await page.getByLabel('Task title').fill('Wash the sails');
  await page.getByLabel('Task title').press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Close' }).click();
  await expect(page.getByRole('button', { name: 'April 7, 1 task' })).toBeVisible();

  // The chosen tab and the way of showing its tasks outlast the reload, but the month doesn't:
  // April was open before, and March is expected now.
  await page.reload();
  await expect(tab('Tidetable 3.0')).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByText('March 2027')).toBeVisible();
  await tab('Team').click();
  // Buttons for moving belong to the board. So the team has kept its board although the project
  // was last seen as a calendar.
  await expect(page.getByRole('button', { name: /^Move / }).first()).toBeVisible();
});

test('a project that somebody is not in is seen from outside, until they are let in', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/projects/project_servers');
  await expect(page.getByText("You're not in this project.")).toBeVisible();
  await expect(page.getByRole('button', { name: 'New task' })).toBeDisabled();
  // Somebody else lets her in while her page is open, and the page has to follow without a reload.
  await door.as('jonas', 'PUT', '/api/projects/project_servers/members/member_ana', { role: 'member' });
  await expect(page.getByLabel('Search Quieter servers')).toBeVisible();
  await expect(page.getByRole('button', { name: 'New task' })).toBeEnabled();
});

test('the next morning what nobody has picked is of the new day', async ({ person }) => {
  const work = await person('ana', '/work');
  await work.getByRole('tab', { name: 'Team' }).click();
  await work.getByRole('button', { name: 'Calendar' }).click();
  await expect(work.getByText('Add a task on March 10')).toBeVisible();
  const huddle = await person('ana', '/schedule-huddle');
  await expect(huddle.getByText('11:30 AM–12:00 PM')).toBeVisible();
  // Fourteen hours after 11:30 AM it is 1:30 AM on the next day. Both pages stayed open and nobody
  // chose a day or time, so what they propose has to move along.
  for (const page of [work, huddle]) await page.clock.fastForward('14:00:00');
  await expect(work.getByText('Add a task on March 11')).toBeVisible();
  await expect(huddle.getByText('1:30 AM–2:00 AM')).toBeVisible();
});

/**
 * Ticks the first task, taps where the second stood as soon as the others move up, and ticks what is first by then.
 */
async function tickAsTheyMove(page: Page, ticks: Locator) {
  const boxes = await page.getByRole('checkbox').count();
  // Only then does the list rest and the second task stand where it is tapped.
  await ticks.first().tap({ trial: true });
  // Keeps a point on the screen and not the element: a locator would follow the second task to its
  // new place, and the tap would no longer be a stray one.
  const second = await middleOf(ticks.nth(1));
  await ticks.first().tap();
  // Looks with each frame. An expectation soon looks every half second, and the list rests no longer than that.
  await page.waitForFunction((count) => document.querySelectorAll('[role=checkbox]').length < count, boxes);
  await tapQuickly(page, second);
  await ticks.first().tap();
}

for (const [age, off, path] of [
  ['newer', [], '/work?scope=you'],
  ['older', ['work-one'], '/todos'],
] as const) {
  test(`a tick that came while the tasks moved up ticks no other, on ${age} servers`, async ({
    person,
    door,
  }) => {
    await door.call('features', { off });
    // The only task that he has, so that the new ones stand first.
    await door.as('farid', 'PATCH', '/api/todos/task_disks', { status: 'done' });
    for (const title of ['Coil the ropes', 'Splice the ropes', 'Tar the ropes']) {
      await door.as('farid', 'POST', '/api/todos', { title });
    }
    const page = await person('farid', path);
    const rows = page.getByText(/ the ropes$/);
    await expect(rows).toHaveCount(3);
    // The titles are taken in the order in which they stand, so the statuses expected below go by
    // place and don't depend on how the app sorts.
    const titles = await rows.allTextContents();
    const standing = async () => {
      const { todos } = await door.as('farid', 'GET', '/api/todos');
      return titles.map((title) => todos.find((todo: { title: string }) => todo.title === title).status);
    };

    await tickAsTheyMove(page, page.getByRole('checkbox'));
    // The first and the last tap count, the one in between doesn't. Had it counted, it would have
    // hit the task that moved into the second place, and the third status would be "done".
    await expect.poll(standing).toEqual(['done', 'done', 'open']);
  });
}

test('a tick that came while a repeating task left its day in the calendar ticks no other', async ({
  person,
  door,
}) => {
  const ids: string[] = [];
  for (const [at, title] of ['Coil the ropes', 'Splice the ropes', 'Tar the ropes'].entries()) {
    // The hours come out as 15, 16 and 17 on the same day, which sets the order of the three
    // tasks.
    const dueAt = `2027-03-09T1${at + 5}:00:00Z`;
    const recurrence = at === 0 ? { freq: 'daily' } : null;
    const fields = { title, projectId: 'project_release', dueAt, recurrence };
    ids.push((await door.as('ana', 'POST', '/api/todos', fields)).id);
  }
  const page = await person('ana', '/projects/project_release');
  await press(page, 'Calendar');
  await press(page, /^March 9,/);
  const ticks = page.getByRole('checkbox', { name: /the ropes$/ });
  await expect(ticks).toHaveCount(3);
  await tickAsTheyMove(page, ticks);
  const standing = () =>
    Promise.all(ids.map(async (id) => (await door.as('ana', 'GET', `/api/todos/${id}`)).todo.status));
  // The first task was ticked too, but it repeats daily: it leaves this day and stays open under
  // the same id. The second was ticked last, and the third must not have been touched.
  await expect.poll(standing).toEqual(['open', 'done', 'open']);
});
