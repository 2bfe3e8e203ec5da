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
  const [hers, his] = [ana.getByLabel(request), ben.getByLabel(request)];
  await expect(hers.getByText('brew install optipng')).toBeVisible();
  await expect(his.getByRole('button', { name: 'Dismiss' })).toBeVisible();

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
  await expect(his.getByText('Installed · Ana, 11:00 AM')).toBeVisible();
  await expect(his.getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(his.getByRole('button', { name: 'Dismiss' })).toHaveCount(0);
});

test('a check-back is cancelled by whom it is for, and the others read so', async ({ person }) => {
  const [ana, ben] = await Promise.all([
    person('ana', '/room/room_release'),
    person('ben', '/room/room_release'),
  ]);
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
  await expect(page.getByText(/which bicycle: the serious one/).last()).toBeInViewport();
});
