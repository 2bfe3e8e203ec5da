/*
 * Covers what people change about themselves and what owners change about others: status, profile,
 * removal and role. Refusals and held answers are placed before or during a change, to show that
 * input survives a failure and that a late answer does not undo newer news. Locators are looked up
 * anew at every use, so one constant can serve a sheet that is closed and opened again.
 */
import { press } from './steps';
import { expect, test } from './test';

test('a status is set from the profile, shows to others, and is gone once it was cleared', async ({
  person,
}) => {
  const [ana, ben] = await Promise.all([
    person('ana', '/profile?status=1'),
    person('ben', '/person/member_ana'),
  ]);
  const sheet = ana.getByRole('dialog', { name: 'Set a status' });
  await expect(sheet.getByRole('button', { name: 'Save status' })).toBeDisabled();
  await press(ana, /Out sick/);
  // Choosing a ready-made status also sets how long it lasts. Changing the text afterwards must
  // keep that, as the end of today in the message below shows.
  await expect(sheet.getByRole('radio', { name: 'Today' })).toBeChecked();
  await sheet.getByLabel('Status', { exact: true }).fill('Out with a cold');
  await press(ana, 'Save status');
  await expect(ana.getByText('Status set until Today 11:59 PM')).toBeVisible();
  await expect(sheet).toHaveCount(0);
  await expect(ben.getByText('Out with a cold · until Today 11:59 PM')).toBeVisible();

  await press(ana, /Out with a cold/);
  // On reopening, the saved end is offered as a choice of its own, so that saving again would not
  // silently alter it.
  await expect(sheet.getByRole('radio', { name: 'Until Today 11:59 PM' })).toBeChecked();
  await press(ana, 'Clear status');
  await expect(ana.getByText('Status cleared')).toBeVisible();
  await expect(ana.getByRole('button', { name: /Set a status/ })).toBeVisible();
  await expect(ben.getByText(/Out with a cold/)).toHaveCount(0);
  // A full load of another screen shows that the status is gone from the server too, not just from
  // the profile that was open.
  await ana.goto(new URL('/you', ana.url()).href);
  await expect(ana.getByRole('button', { name: 'Set a status' })).toBeVisible();
});

test('a refused profile keeps what was typed, and is saved at the next try', async ({ person, door }) => {
  const page = await person('mira', '/person/member_mira');
  await press(page, 'Edit your profile');
  await page.getByLabel('Name', { exact: true }).fill(' Mira Patel-Moreau ');
  await page.getByLabel('About you').fill('Captains first.');
  await door.next({ method: 'PATCH', path: '/api/me', status: 409, body: { error: 'Not while we count.' } });
  await press(page, 'Save');
  // In the viewport, because an error outside the visible part of the form would go unnoticed.
  await expect(page.getByText('Not while we count.')).toBeInViewport();
  await expect(page.getByLabel('About you')).toHaveValue('Captains first.');

  // Keeps the save under way while the form is left and opened again. The new form has to know of
  // it and show its button as busy, or the profile could be sent twice.
  await door.next({ method: 'PATCH', path: '/api/me', hold: 'saving' });
  await press(page, 'Save');
  await press(page, 'Back');
  await press(page, 'Edit your profile');
  const save = page.getByRole('button', { name: 'Save' });
  await expect(save, 'it is still on its way').toHaveAttribute('aria-busy', 'true');
  await door.call('release', { hold: 'saving' });
  await expect(page.getByText('Profile saved')).toBeVisible();
  await press(page, 'Back');
  await expect(page.getByRole('heading', { name: 'Mira Patel-Moreau' })).toBeVisible();
  await expect(page.getByText('Captains first.').last()).toBeVisible();
});

test('an owner finds somebody by their address and removes them, whose agents then wait', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/members');
  // Two words that match different things, a part of the address being one of them. Both have to
  // fit the same person.
  await page.getByLabel('Search members').fill('backend ben@harbor');
  await press(page, 'More for Ben Okafor');
  await door.next({
    method: 'DELETE',
    path: '/api/workspace/members/*',
    status: 409,
    body: { error: 'Not now.' },
  });
  const remove = async () => {
    await press(page, /^Remove from workspace/);
    await expect(page.getByText(/Their 2 agents pause, without their MCP servers/)).toBeVisible();
    await page.getByRole('button', { name: 'Remove', exact: true }).click();
  };
  // The first try meets the refusal, and the second has to work from the same screen, with the
  // search still in place.
  await remove();
  await expect(page.getByText('Not now.')).toBeVisible();
  await remove();
  await expect(
    page.getByText(/^Ben Okafor was removed\. \d agents? waits? for a new owner\.$/),
  ).toBeVisible();
  await expect(page.getByText('Nobody matches “backend ben@harbor”.')).toBeVisible();
  await expect(page.getByText('11 people in Harbor Studio')).toBeVisible();
});

test('somebody removed while an owner changed their role stays gone', async ({ person, door }) => {
  const page = await person('ana', '/members');
  await press(page, 'More for Cleo Martin');
  await press(page, 'Make owner');
  // Holds the answer to the role change, so that Cleo can be removed by another owner before it
  // arrives.
  await door.next({ method: 'PATCH', path: '/api/members/member_cleo/role', hold: 'role' });
  // The button that confirms has the same name as the one that led here, so the last one is taken.
  await page.getByRole('button', { name: 'Make owner' }).last().click();
  await expect(page.getByRole('button', { name: 'Make owner' })).toBeDisabled();
  await door.as('jonas', 'DELETE', '/api/workspace/members/member_cleo');
  await expect(page.getByText('11 people in Harbor Studio')).toBeVisible();
  await door.call('release', { hold: 'role' });
  await expect(page.getByText('Cleo Martin is now an owner')).toBeVisible();
  // Checked again after the late answer, which still speaks of Cleo as a member and must not put
  // her back on the list.
  await expect(page.getByText('11 people in Harbor Studio')).toBeVisible();
});
