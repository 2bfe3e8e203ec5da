/*
 * Browser tests of the interface from the keyboard: picking a time, closing sheets and screens
 * with Escape, and opening what a held message offers. Focus is the thread through them, since
 * each key acts on whatever has it at that moment. They therefore check where focus is, or which
 * sheet is open, before the next key is pressed. One test also makes a refusal arrive while two
 * sheets are stacked.
 */
import { press, pressAgain } from './steps';
import { expect, test } from './test';

test('a message gets its time from the keyboard alone', async ({ person }) => {
  const page = await person('ana', '/room/room_general');
  const keys = page.keyboard;
  const focused = page.locator(':focus');
  await page.getByLabel('Message #general').fill('Friday already');
  // Holding the button for half a second opens the schedule sheet, where a short click would send.
  await page.getByRole('button', { name: /^Send/ }).click({ delay: 500 });
  const sheet = page.getByRole('dialog', { name: 'Schedule message' });
  await expect(sheet).toBeVisible();

  const tabTo = async (name: string) => {
    // The loop gives up after nine presses. The check after it then fails with the text that was
    // reached, and still passes if the ninth press was the right one.
    for (let stop = 0; stop < 9; stop++) {
      if ((await focused.textContent()) === name) return;
      await keys.press('Tab');
    }
    await expect(focused).toHaveText(name);
  };

  // The Tab key stops once for all days and once for all times. Yesterday can't be reached.
  await tabTo('10');
  await keys.press('ArrowLeft');
  await expect(focused).toHaveText('10');
  // Two steps to the right lead from 10 over 11 to 12, and Enter chooses it, which is why the
  // button below names March 12.
  await keys.press('ArrowRight');
  await keys.press('ArrowRight');
  await keys.press('Enter');
  await expect(sheet.getByRole('button', { name: 'Schedule · Fri, Mar 12 9:00 AM' })).toBeVisible();
  await tabTo('9:00 AM');
  // One step is a quarter of an hour, from 9:00 to 9:15. Space chooses here where Enter did for
  // the day, so both keys are covered.
  await keys.press('ArrowRight');
  await keys.press('Space');
  await tabTo('Schedule · Fri, Mar 12 9:15 AM');
  await keys.press('Enter');
  await expect(page.getByText('Scheduled for Mar 12, 9:15 AM')).toBeVisible();
  await expect(sheet).toBeHidden();
});

test('sheets stack, and what the server refused is readable above them', async ({ person, door }) => {
  const page = await person('ana', '/room/room_design');
  await page.getByRole('button', { name: 'Members' }).click();
  const sheets = page.getByRole('dialog');
  await sheets.getByRole('tab', { name: 'Settings' }).press('Space');
  // The refusal is held back until the second sheet is open, because it has to appear above both.
  await door.next({
    path: '/api/rooms/room_design/leave',
    status: 409,
    body: { error: 'Not before the launch.' },
    hold: 'leave',
  });
  await sheets.getByRole('button', { name: 'Leave #design' }).click();
  await pressAgain(page);
  await sheets.getByRole('button', { name: /^Archive room/ }).click();
  await expect(sheets).toHaveCount(2);

  await door.call('release', { hold: 'leave' });
  const refusal = page.getByText('Not before the launch.');
  await expect(refusal).toBeVisible();
  // The trial click fails if anything covers the text.
  await refusal.click({ trial: true, timeout: 1000 });

  await page.keyboard.press('Escape');
  // One Escape closes only the upper sheet. The tab checked next shows that the lower one is the
  // one that stayed.
  await expect(sheets).toHaveCount(1);
  await expect(sheets.getByRole('tab', { name: 'Settings' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(sheets).toHaveCount(0);
});

test('Escape leaves a text field, and then the screen', async ({ person }) => {
  const page = await person('ana', '/home');
  await press(page, /^# general/);
  const text = page.getByLabel('Message #general');
  await text.fill('Half a thought');
  await page.keyboard.press('Escape');
  await expect(text).not.toBeFocused();
  // The first Escape may only take the focus away. If it also left the screen, the draft would be
  // out of sight after one key.
  await expect(page).toHaveURL(/room_general/);
  await page.keyboard.press('Escape');
  await expect(page).toHaveURL(/\/home$/);
  // There is nothing further back than home, so a third Escape has to change nothing.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});

test('a keyboard reaches what holding a message offers, and leaves buttons and links inside to themselves', async ({
  person,
}) => {
  const page = await person('ana', '/room/room_general');
  const message = page.getByRole('article').filter({ hasText: 'the newspaper picture is out' });
  const sheet = page.getByRole('dialog');
  await message.press('Enter');
  await expect(sheet.getByRole('button', { name: 'Reply in thread' })).toBeVisible();
  await page.keyboard.press('Escape');
  // Focus has to return to the message, or a person using the keyboard would start again from the
  // top of the page.
  await expect(message).toBeFocused();
  // Enter on a button inside the message has to reach that button. If the message took the key as
  // well, its own sheet would open instead of the emoji search.
  await message.getByRole('button', { name: 'Add a reaction' }).press('Enter');
  await expect(sheet.getByLabel('Search emoji')).toBeVisible();
  await page.keyboard.press('Escape');
  const mention = message.getByRole('link', { name: '@Ana Lima' });
  await mention.click({ delay: 500 });
  await page.keyboard.press('Escape');
  await expect(sheet).toHaveCount(0);
  // Holding the link left the address alone, while Enter follows it like any link.
  await mention.press('Enter');
  await expect(page).toHaveURL(/person\/member_ana/);

  // Shift+F10 is the usual key for a context menu, and here it stands in for holding the row.
  const activity = await person('ana', '/activity');
  await activity
    .getByRole('button', { name: /^Ben Okafor/ })
    .first()
    .press('Shift+F10');
  await expect(activity.getByRole('dialog').getByRole('button', { name: 'Save for later' })).toBeVisible();
});
