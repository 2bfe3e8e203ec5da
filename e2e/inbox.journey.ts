/*
 * Browser tests of unread marks, muted threads and the count on the Activity tab. They compare
 * what two screens of one person show, or put the server's messages and answers in an order that
 * rarely happens by itself. The order of the steps matters: a count has to be known before it
 * changes, and routes have to be in place before the traffic they catch.
 */
import { press } from './steps';
import { expect, test } from './test';

test('what is marked as unread stays so on all phones of a person, also where it was on screen', async ({
  person,
  door,
}) => {
  const { id } = await door.write('ben', 'room_general', '@ana the keys are at the harbour');
  const phone = await person('ana', `/room/room_general?message=${id}`);
  const message = phone.getByText('the keys are at the harbour').last();
  await expect(message).toBeInViewport();
  const laptop = await person('ana', '/home');
  // The pattern asks for a number in the tab's name, so the name kept below contains a count.
  const activity = laptop.getByRole('tab', { name: /^Activity, \d+ new$/ });
  const room = (page: typeof phone) =>
    page.getByRole('button').filter({ has: page.getByText('general', { exact: true }) });
  await expect(activity).toBeVisible();
  // The whole name is kept instead of a fixed number, so the check holds however many entries were
  // new at the start.
  const before = (await activity.getAttribute('aria-label')) ?? '';

  await message.click({ delay: 700 });
  await press(phone, 'Mark unread');
  await expect(phone.getByText('Marked unread')).toBeVisible();
  await expect(activity).not.toHaveAccessibleName(before);
  await expect(room(laptop)).toContainText(/@1$/);

  // The phone loads conversations again now and then. That mustn't mark the message as read.
  await phone.waitForTimeout(1500);
  // A full load throws away what the phone had in memory, so the count it shows now has to come
  // from outside the page.
  await phone.goto(`${new URL(phone.url()).origin}/home`);
  await expect(room(phone)).toContainText(/@1$/);
});

test('a muted thread says so, and can be heard again', async ({ person }) => {
  const page = await person('ana', '/activity');
  await page.getByRole('tab', { name: /^Threads/ }).click();
  const hold = () =>
    page
      .getByRole('button', { name: /^Thread in/ })
      .first()
      .click({ delay: 500 });
  await hold();
  await expect(page.getByText('Following', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: /^Mute/ }).click();
  await expect(page.getByText(/^Muted\. Only/)).toBeVisible();
  // The sheet has to be gone before the same row is held again.
  await expect(page.getByRole('dialog')).toBeHidden();
  await hold();
  // The exact match finds the state in the sheet and not the notice, which begins with the same
  // word and goes on.
  await expect(page.getByText('Muted', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: /^Unmute/ }).click();
  await expect(page.getByText('Unmuted', { exact: true })).toBeVisible();
});

test('what was read counts no longer, though the server tells nobody that it has marked it', async ({
  person,
  door,
}) => {
  // Everything is marked as read first, so that the later "1 new" can only be Ben's mention.
  await door.as('farid', 'POST', '/api/inbox/read-all', { filter: 'all' });
  const page = await person('farid');
  // Playwright routes only sockets that are opened after this call, so the home screen is loaded
  // afterwards.
  await page.routeWebSocket(/\/api\/ws$/, (phone) => {
    // Once a handler listens to the server's side, Playwright no longer passes those frames on by
    // itself. Each one has to be sent by hand, and the one kind left out never reaches the page.
    phone.connectToServer().onMessage((frame) => {
      if (!String(frame).includes('"conversation.updated"')) phone.send(frame);
    });
  });
  await page.goto(new URL('/home', page.url()).href);
  const read = page.waitForResponse(/room_general\/read$/);
  await page
    .getByRole('button')
    .filter({ has: page.getByText('general', { exact: true }) })
    .click();
  // This first mark has to be through before the next route is set. Otherwise it would be held
  // too, waiting for a mention that isn't written yet.
  await read;

  // The mark comes to the server only after the mention was counted.
  const counted = page.getByRole('tab', { name: 'Activity, 1 new' }).waitFor();
  await page.route(/room_general\/read$/, async (route) => {
    // The mark waits until the tab has shown the mention. An earlier mark would leave nothing to
    // count down.
    await counted;
    await route.continue();
  });
  await door.write('ben', 'room_general', '@farid the keys are at the harbour');
  await page.getByText('the keys are at the harbour').last().waitFor();
  await press(page, 'Back');
  await counted;
  // The exact name has no number, so the count has to be gone altogether and not just be lower.
  await expect(page.getByRole('tab', { name: 'Activity', exact: true })).toBeVisible();
});
