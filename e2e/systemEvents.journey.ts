/*
 * Plays journeys through rooms in which one person's step has to show on somebody else's page, or
 * an open sheet has to live with what happens behind it. Where two people take part, both browsers
 * are open before anything is done, and no page is reloaded, so a change must reach the other one
 * by itself. The `door` acts as a member over the API without touching a page, and can make a call
 * fail. Its fixture resets the server before each test, so none depends on what another left
 * behind.
 */
import { press } from './steps';
import { expect, test } from './test';

test('what one person decides on an agent’s request shows for the others at once', async ({
  person,
  door,
}) => {
  const [ana, ben] = await Promise.all([
    person('ana', '/room/room_engineering'),
    person('ben', '/room/room_engineering'),
  ]);
  const request = 'Mason needs a program installed';
  // Locators look the element up anew at each use, so these two still find the request after its
  // buttons and text have changed.
  const [hers, his] = [ana.getByLabel(request), ben.getByLabel(request)];
  await expect(hers.getByText('brew install optipng')).toBeVisible();
  await expect(his.getByRole('button', { name: 'Dismiss' })).toBeVisible();

  // Has to be set before the click, because it applies to a call still to come. The refusal must
  // show to Ana, while the request stays open for Ben.
  await door.next({
    path: '/api/capability-requests/need_optipng/decide',
    status: 500,
    body: { error: 'Not now.' },
  });
  await hers.getByRole('button', { name: 'Dismiss' }).click();
  await expect(ana.getByText('Not now.')).toBeVisible();
  await expect(his.getByRole('button', { name: 'Dismiss' })).toBeVisible();

  await hers.getByRole('button', { name: 'Installed — try again' }).click();
  await expect(ana.getByText('Mason is trying again')).toBeVisible();
  // The hour is that of `NOW`, which the `door` fixture gives to the server and `start` to the
  // page.
  await expect(his.getByText('Installed · Ana, 11:00 AM')).toBeVisible();
  await expect(his.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(his.getByRole('button', { name: 'Dismiss' })).toHaveCount(0);
});

test('a check-back is cancelled by whom it is for, and the others read so', async ({ person }) => {
  const [ana, ben] = await Promise.all([
    person('ana', '/room/room_release'),
    person('ben', '/room/room_release'),
  ]);
  // Seeing this sentence first proves that the room has loaded. Without it, the count of zero
  // below would also pass on an empty page.
  await expect(ben.getByText(/^Scout will check back tomorrow at/)).toBeVisible();
  await expect(ben.getByRole('button', { name: 'Cancel check-back' })).toHaveCount(0);
  await ana.getByRole('button', { name: 'Cancel check-back' }).click();
  await expect(ana.getByText(/^Check-back tomorrow at .+ cancelled by you$/)).toBeVisible();
  await expect(ben.getByText(/^Check-back tomorrow at .+ cancelled by Ana$/)).toBeVisible();
});

test('the digest of an absence leads to each question', async ({ person }) => {
  const page = await person('ana', '/room/dm_ana-notes');
  await expect(page.getByText('While you were away')).toBeVisible();
  await page.getByRole('button', { name: 'Open' }).first().click();
  await expect(page).toHaveURL(/\/room\/room_release\?message=msg_which-bicycle/);
  // Being on the page is not enough here: the room must have scrolled to the message that the
  // address names.
  await expect(page.getByText(/which bicycle: the serious one/).last()).toBeInViewport();
});

test('an owner answers an agent in the room where it waits, unless somebody has done so meanwhile', async ({
  person,
  door,
}) => {
  const [ana, greta] = await Promise.all([
    person('ana', '/room/room_general'),
    person('greta', '/room/room_general'),
  ]);
  await door.write('greta', 'room_general', '@scout update ~/books/march');
  await expect(ana.getByText('Waiting for you · edit access to ~/books/march')).toBeVisible();
  await expect(greta.getByText('Waiting for Ana · edit access to ~/books/march')).toBeVisible();
  await press(ana, 'Answer');
  // The request is for edit access and this click takes the tick away, which is why the room reads
  // "read access" below.
  await ana.getByRole('checkbox', { name: 'Can change files' }).click();
  await press(ana, 'Allow');
  await expect(ana.getByText('Allowed. Scout carries on for Greta.')).toBeVisible();
  await expect(ana.getByRole('dialog')).toHaveCount(0);
  await expect(ana.getByText('Ana allowed read access to ~/books/march')).toBeVisible();

  await door.write('greta', 'room_general', '@scout ask Ana whether the lift works');
  await press(ana, 'Answer');
  // Read before the three further requests are written, so that `asks[0]` cannot be one of them
  // when it is decided below.
  const { asks } = await door.as('ana', 'GET', '/api/owner-asks');
  await ana.getByLabel('Your answer').fill('Since Mon');
  // The room goes on behind the sheet, until the list takes the row of this question for newer ones.
  for (let wave = 1; wave <= 30; wave += 1) await door.write('ben', 'room_general', `Wave ${wave}`);
  // Three newer questions arrive while the sheet is open. Waiting for the last one, june, makes
  // sure that the page has heard of them before the draft is checked.
  const months = ['april', 'may', 'june'];
  for (const month of months) await door.write('greta', 'room_general', `@scout update ~/books/${month}`);
  await expect(ana.getByText('Waiting for you · edit access to ~/books/june')).toBeVisible();
  await expect(ana.getByLabel('Your answer')).toHaveValue('Since Mon');
  // Answers as Ana but past her page, as from another device. The sheet must then close although
  // its draft was never sent.
  await door.as('ana', 'POST', `/api/owner-asks/${asks[0].id}/decide`, { action: 'reply', text: 'Yes' });
  await expect(ana.getByRole('dialog')).toHaveCount(0);
});

test('the sheet for an answer makes way for a thread of the same room, and what was typed stays', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/room/room_general');
  const root = await door.write('ben', 'room_general', 'Boat day');
  await door.write('greta', 'room_general', '@scout ask Ana whether the lift works');
  await press(page, 'Answer');
  await page.getByLabel('Your answer').fill('Since Mon');
  // The id of the root makes this a reply in a thread, so the tap on it inside the sheet leads to
  // another screen, from which `goBack` returns to the room.
  await door.write('ben', 'room_general', '@ana are you coming?', root.id);
  await page.getByRole('dialog').getByText('are you coming?').click();
  await expect(page).toHaveURL(/\/thread\//);
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goBack();
  await press(page, 'Answer');
  await expect(page.getByLabel('Your answer')).toHaveValue('Since Mon');
});
