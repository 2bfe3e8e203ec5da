/*
 * Tests of the message box: drafts, mentions, formats, scheduled messages and attached files. What
 * was typed or attached may leave the box only when the server has taken it, so several tests
 * check the box after a refusal, a lost answer, a reload or a success. Where the page alone can't
 * prove the result, the server's response or its list is looked at too. Ordinary clicks and keys
 * are used for the cursor and the selection, because the result depends on where these stand.
 */
import type { Page } from '@playwright/test';
import { attach, loseAnswer } from './steps';
import { expect, test } from './test';

const GENERAL = '/room/room_general';

const box = (page: Page) => page.getByRole('textbox', { name: 'Message #general' });
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('what was typed is still there after leaving at once, and after a reload', async ({ person }) => {
  const page = await person('ana');
  await page.getByText('general', { exact: true }).first().click();
  // Nothing waits between typing and leaving, so a draft that is saved with a delay must still be
  // saved on the way out.
  await box(page).fill('Half a thought');
  await button(page, 'Back').click();
  await page.getByText('general', { exact: true }).first().click();
  await expect(box(page)).toHaveValue('Half a thought');

  await box(page).fill('A whole thought');
  // The reload empties the page's memory, so the draft has to have been stored by then.
  await page.reload();
  await expect(box(page)).toHaveValue('A whole thought');

  await button(page, /^Send/).click();
  await expect(box(page)).toHaveValue('');
  // The second reload checks that sending has removed the stored draft too, and not just the text
  // on the screen.
  await page.reload();
  await expect(page.getByText('A whole thought')).toBeInViewport();
  await expect(box(page)).toHaveValue('');
});

test('an agent picked from the menu is mentioned where the cursor stands, and told to start', async ({
  person,
}) => {
  const page = await person('ana', GENERAL);
  // The odd gap before the comma is where the mention is going to stand.
  await box(page).fill('Please , look at this');
  await box(page).press('Home');
  // One step for each of the 7 characters of "Please ", which puts the cursor right before the
  // comma.
  for (const _ of 'Please ') await box(page).press('ArrowRight');
  await button(page, 'Mention someone').click();
  // These letters go into the menu to narrow it down and must not end up in the message.
  await page.keyboard.type('sco');
  await button(page, /Scout/).click();
  await page.keyboard.type('and me');

  await expect(box(page)).toHaveValue('Please @scout and me, look at this');
  await expect(page.getByText('Scout will start')).toBeVisible();
});

test('formats are written around the selected words while the box keeps the focus', async ({ person }) => {
  const page = await person('ana', GENERAL);
  await box(page).fill('Read this');
  // `fill` leaves the cursor at the end, so this selects the whole text.
  await box(page).press('Shift+Home');
  await button(page, 'Formatting').click();
  await button(page, 'Bold').click();
  // Bold has to leave "Read this" selected, since Link wraps the same words again and so lands
  // inside the stars.
  await button(page, 'Link').click();
  // The address is typed without moving the cursor, which therefore has to stand between the round
  // brackets.
  await page.keyboard.type('https://harbor.example');

  await expect(box(page)).toHaveValue('**[Read this](https://harbor.example)**');
});

test('a message is sent at its time, and stays in the box when it can’t be scheduled', async ({
  person,
  door,
}) => {
  const page = await person('ana', GENERAL);
  await door.next({ path: '/api/scheduled', status: 400, body: { error: 'Not today.' } });
  await box(page).fill('Good morning');
  // The button is held for half a second: a long press offers times, where a short one sends at
  // once.
  await button(page, /^Send/).click({ delay: 500 });
  await button(page, /^Tomorrow morning/).click();
  await expect(page.getByText('Not today.')).toBeVisible();

  // The second attempt reaches the server, but its answer is lost. The page must still find out
  // that the message is scheduled, and empty the box.
  await loseAnswer(page, /\/api\/scheduled$/);
  // No second long press is needed, because the times stay open after the refusal.
  await button(page, /^Tomorrow morning/).click();
  await expect(page.getByText('Scheduled for Mar 11, 9:00 AM')).toBeVisible();
  await expect(box(page)).toHaveValue('');
  // It is scheduled but not posted yet: the text must be neither in the conversation nor left
  // over.
  await expect(page.getByText('Good morning', { exact: true })).toHaveCount(0);

  // The server's clock is moved more than a day past the chosen time, so the message is due
  // without any waiting.
  await door.call('clock', { now: '2027-03-12T12:00:00Z' });
  await expect(page.getByText('Good morning', { exact: true })).toBeVisible();
});

test('files of the phone and of the workspace go with one message', async ({ person }) => {
  const page = await person('ana', GENERAL);
  await attach(
    page,
    { name: 'tides.csv', mimeType: 'text/csv', buffer: Buffer.from('high,low\n4,1') },
    { name: 'wrong.csv', mimeType: 'text/csv', buffer: Buffer.from('x') },
  );
  // A removed file must not be sent, which the names in the response prove further down.
  await button(page, 'Remove wrong.csv').click();

  await button(page, 'Add to your message').click();
  await button(page, /^From Wickloft files/).click();
  await page.getByRole('textbox', { name: 'Search files' }).fill('quay');
  await page.getByRole('checkbox', { name: 'quay-photo.png' }).click();
  await button(page, 'Attach 1 file').click();
  await expect(page.getByText('From Wickloft')).toBeVisible();

  // The wait starts before the click, or a quick answer could be missed. It takes the first
  // successful POST to any address, so no other step that posts may come in between.
  const posted = page.waitForResponse((response) => response.request().method() === 'POST' && response.ok());
  await button(page, /^Send/).click();
  const { attachments } = await (await posted).json();
  // Sorted, because the order in which the files were attached doesn't matter here.
  expect(attachments.map(({ name }: { name: string }) => name).sort()).toEqual([
    'quay-photo.png',
    'tides.csv',
  ]);
  await expect(button(page, 'Remove tides.csv')).toHaveCount(0);
});

test('what waits for its time in a direct message is stopped in its details', async ({ person, door }) => {
  const fields = { roomId: 'dm_ana-ben', body: 'Good morning', sendAt: '2027-03-11T09:00:00Z' };
  // Scheduled on the server before the page opens, so the details have to load it and can't rely
  // on having made it themselves.
  await door.as('ana', 'POST', '/api/scheduled', fields);
  const page = await person('ana', '/room/dm_ana-ben');
  await button(page, /Direct message$/).click();
  await page.getByRole('tab', { name: 'Settings' }).click();
  await expect(page.getByText('Good morning')).toBeVisible();
  await button(page, 'Cancel').click();
  await expect(page.getByText('Good morning')).toHaveCount(0);
  // The row could vanish from the page alone. The empty list on the server shows that the message
  // will not be sent.
  expect(await door.as('ana', 'GET', '/api/scheduled')).toEqual([]);
});
