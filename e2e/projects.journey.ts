/*
 * Follows projects from two sides at once, with Ana managing one while Mira's page has to keep up
 * with what she may see and do. The first journey takes Mira from outsider to member to maintainer
 * and out again; the second creates a project under failing and lost answers, then opens it to the
 * workspace and closes it. Both rely on scrollTo to reach the button for leaving, and on the door
 * to fail chosen calls and to act without a page. The steps build on each other, since roles and
 * counts carry over from one to the next.
 */
import type { Page } from '@playwright/test';
import { press } from './steps';
import { expect, test } from './test';

const RELEASE = '/projects/project_release';

/** Scrolls until a row shows: the list draws only rows near the screen. */
async function scrollTo(page: Page, name: string) {
  const target = page.getByRole('button', { name });
  // Wheel events go to whatever is under the pointer, so it is first put over the page's lower
  // middle.
  await page.mouse.move(195, 600);
  // Each round scrolls 400 further and looks for 200 milliseconds, so a row that isn't drawn yet
  // gets another round instead of failing the test.
  await expect(async () => {
    await page.mouse.wheel(0, 400);
    await expect(target).toBeVisible({ timeout: 200 });
  }).toPass();
  return target;
}

test('a maintainer brings somebody into a project and lets them maintain it, until they leave', async ({
  person,
  door,
}) => {
  const [ana, mira] = [await person('ana', RELEASE), await person('mira', RELEASE)];
  await expect(mira.getByText(/^You're not in this project\./)).toBeVisible();
  await expect(mira.getByText('Overview')).toHaveCount(0);

  await ana.getByText('Overview', { exact: true }).click();
  const path = '/api/projects/project_release/members/member_mira';
  // Meant for the first attempt to add Mira; the second attempt below goes through to the server.
  await door.next({ method: 'PUT', path, status: 500, body: { error: 'The door is shut.' } });
  const add = async () => {
    await press(ana, 'Add someone');
    await ana.getByRole('radio', { name: /Mira Patel/ }).click();
  };
  await add();
  await expect(ana.getByText('The door is shut.')).toBeVisible();
  // After the failure Mira mustn't stay in the list as if she had been added.
  await expect(ana.getByRole('button', { name: "Mira Patel's role: Member" })).toHaveCount(0);
  await add();
  await expect(ana.getByText("Mira Patel now sees Tidetable 3.0's tasks and knowledge.")).toBeVisible();

  await mira.getByRole('tab', { name: 'Tidetable 3.0' }).click();
  await mira.getByText('Overview', { exact: true }).click();
  await expect(mira.getByText(/^Ana Lima maintains this project\./)).toBeVisible();
  // A plain member sees who maintains the project but gets no way to add people. The same text
  // appears further down once Ana has changed her role, without a reload.
  await expect(mira.getByText('Add someone')).toHaveCount(0);
  await press(ana, "Mira Patel's role: Member");
  await ana.getByRole('radio', { name: /^Maintainer/ }).click();
  await expect(mira.getByText('Add someone')).toBeVisible();

  await (await scrollTo(mira, 'Leave project')).click();
  await mira.getByRole('alertdialog').getByText('Leave project').click();
  // Having left, Mira is led out of the project to the first list, while Ana's page drops her row.
  await expect(mira.getByRole('tab', { name: /^For you/ })).toHaveAttribute('aria-selected', 'true');
  await expect(ana.getByRole('button', { name: /^Mira Patel's role/ })).toHaveCount(0);
});

test('on a server without the newer work screens a new project opens up to the workspace, and to a member', async ({
  person,
  door,
}) => {
  // The feature is switched off before the pages open, so both start out with the older screens.
  await door.call('features', { off: ['work-one'] });
  const [ana, mira] = [await person('ana', '/projects'), await person('mira', '/projects')];
  await expect(mira.getByText("3 you're in · 2 more listed")).toBeVisible();

  await press(ana, 'New project');
  await ana.getByLabel('Name', { exact: true }).fill(' Lamps ');
  const refusal = { status: 500, body: { error: 'Too many projects.' } };
  await door.next({ method: 'POST', path: '/api/projects', ...refusal });
  await press(ana, 'Create project');
  await expect(ana.getByText('Too many projects.')).toBeVisible();
  // A refused name stays exactly as typed, spaces included; they are gone only from the name that
  // the server keeps, as the filter for Lanterns shows below.
  await expect(ana.getByLabel('Name', { exact: true })).toHaveValue(' Lamps ');
  await ana.getByLabel('Name', { exact: true }).fill(' Lanterns ');
  // The project is made, but the phone can't hear of that.
  const calls = /\/api\/projects$/;
  let made = false;
  await ana.route(calls, async (route) => {
    // The request is carried out on the server before it is aborted for the page, so the project
    // exists although the page sees a failed connection. Reading the list goes through until then;
    // afterwards calls to this address fail as well, until the route is taken away.
    if (route.request().method() === 'POST') made = Boolean(await route.fetch());
    await (made ? route.abort() : route.continue());
  });
  await press(ana, 'Create project');
  await expect(ana.getByText(/^Can't reach/)).toBeVisible();
  await ana.unroute(calls);
  // The description changes between the two tries, which lets the end result show which of them
  // counted.
  await ana.getByLabel("What it's for").fill('For dark evenings');
  // The project's id isn't known to the test yet, so a wildcard stands in its place.
  const tasks = { method: 'GET', path: '/api/projects/*/tasks', status: 500 };
  await door.next({ ...tasks, body: { error: 'The tasks are asleep.' } });
  await press(ana, 'Create project');
  await expect(ana.getByText("Active · You're a maintainer")).toBeVisible();
  await expect(ana.getByText('The tasks are asleep.')).toBeVisible();
  // A failed load mustn't pass for an empty list.
  await expect(ana.getByText('No tasks yet.')).toHaveCount(0);

  await press(ana, 'List in the workspace');
  await expect(ana.getByText('No tasks yet.')).toBeVisible();
  // Mira's page has been on the list since the start, so the newly listed project has to appear
  // there by itself.
  await press(mira, /^Lanterns/);
  await expect(mira.getByText(/^You're not in this project\./)).toBeVisible();
  const projects: { id: string; name: string; description: string }[] = await door.as(
    'ana',
    'GET',
    '/api/projects',
  );
  const lanterns = projects.filter(({ name }) => name === 'Lanterns');
  // One entry, with the later description: the second press neither made another project nor
  // dropped what was entered after the first.
  expect(lanterns.map(({ description }) => description)).toEqual(['For dark evenings']);
  const id = lanterns[0]?.id;
  await door.as('ana', 'PUT', `/api/projects/${id}/members/member_mira`, { role: 'member' });
  await expect(mira.getByText("Active · You're a member")).toBeVisible();
  await expect(mira.getByText('Make members only')).toHaveCount(0);

  await (await scrollTo(mira, 'Leave project')).click();
  await mira.getByRole('alertdialog').getByText('Leave project').click();
  // She began with 3 and 2. Lanterns is now listed and she is no longer in it, so only the second
  // number grows, to 3.
  await expect(mira.getByText("3 you're in · 3 more listed")).toBeVisible();

  // Only the first load is to fail, so trying again reaches the server.
  await door.next({ method: 'GET', path: `/api/projects/${id}`, status: 500, body: { error: 'Fog.' } });
  await press(mira, /^Lanterns/);
  await expect(mira.getByText('Fog.')).toBeVisible();
  await press(mira, 'Try again');
  await expect(mira.getByText(/^You're not in this project\./)).toBeVisible();
  // Mira has the project open without being in it, so closing it to the workspace takes it away
  // under her eyes.
  await press(ana, 'Make members only');
  await expect(mira.getByText(/^This project isn't there any more/)).toBeVisible();
});
