/*
 * Checks the search sheet against messages that are written straight to the server before the
 * sheet is opened, so the counts it shows are known beforehand. The tests cover what the tabs
 * narrow, which of two answers wins, and what a full list of results leaves out.
 */
import { expect, test } from './test';

test('a search finds messages, places and people, and is offered again', async ({ person, door }) => {
  const { id } = await door.write('ben', 'room_general', 'The **lighthouse** design is ready');
  const page = await person('ana', '/home');
  const sheet = page.getByRole('dialog', { name: 'Search' });
  const field = sheet.getByPlaceholder('Search Harbor Studio');
  const open = () => page.getByText('Search messages, people, agents').click();

  await open();
  await field.fill('design');
  await expect(sheet.getByRole('button', { name: /#design/ })).toBeVisible();
  // Replaced at once without a look at its results. The count below must belong to the words that
  // follow.
  await field.fill('from:@Ben lighthouse');
  await field.fill('lighthouse design');
  await expect(sheet.getByText('1 message', { exact: true })).toBeVisible();
  await sheet.getByRole('tab', { name: 'From me' }).click();
  // The message is Ben's, so the tab leaves Ana with nothing.
  await expect(sheet.getByText('Nothing matches “lighthouse design”.')).toBeVisible();
  await sheet.getByRole('tab', { name: 'Everything' }).click();
  await sheet.getByRole('button', { name: /Ben Okafor.*#general/ }).click();
  await expect(page).toHaveURL(new RegExp(`/room/room_general\\?message=${id}$`));

  await page.getByRole('button', { name: 'Back' }).click();
  await open();
  // Nothing is typed this time. The button alone has to bring back the words and run the search.
  await sheet.getByRole('button', { name: 'lighthouse design' }).click();
  await expect(sheet.getByText('1 message', { exact: true })).toBeVisible();
});

test('the answer to an older search never replaces that of a newer one', async ({ person, door }) => {
  await door.write('ben', 'room_general', 'An old anchor');
  await door.write('ben', 'room_general', 'A new buoy');
  const page = await person('ana', '/home');
  await page.getByText('Search messages, people, agents').click();
  const field = page.getByPlaceholder('Search Harbor Studio');

  await door.next({ path: '/api/search', hold: 'older' });
  await field.fill('old anchor');
  // Without this wait the new words could replace the old ones before any request went out, and
  // the hold would catch the newer search.
  await expect
    .poll(async () => (await door.call('calls')).some(({ path }: { path: string }) => path === '/api/search'))
    .toBe(true);
  await field.fill('new buoy');
  await expect(page.getByText('A new buoy').last()).toBeVisible();
  await door.call('release', { hold: 'older' });
  // Lets the late answer arrive. The count of zero below would otherwise pass before it had a
  // chance to do harm.
  await page.waitForTimeout(300);
  await expect(page.getByText('An old anchor')).toHaveCount(0);
  await expect(page.getByText('1 message', { exact: true })).toBeVisible();
});

test('what somebody wrote themselves is found, however much others have written since', async ({
  person,
  door,
}) => {
  await door.write('ana', 'room_general', 'The spring tide is on Friday');
  // Written one after another, so Ana's message is the oldest of 51 that contain "tide". The sheet
  // shows 50, and hers is found only if "From me" searches anew and doesn't just filter those.
  for (let hour = 1; hour <= 50; hour += 1) await door.write('ben', 'room_general', `Tide at hour ${hour}`);
  const page = await person('ana', '/home');
  await page.getByText('Search messages, people, agents').click();
  const sheet = page.getByRole('dialog', { name: 'Search' });
  const field = sheet.getByPlaceholder('Search Harbor Studio');
  await field.fill('tide');
  await expect(sheet.getByText('50 messages', { exact: true })).toBeVisible();
  await sheet.getByRole('tab', { name: 'From me' }).click();
  await expect(sheet.getByRole('button', { name: /The spring tide is on Friday/ })).toBeVisible();
  await expect(sheet.getByText('1 message', { exact: true })).toBeVisible();
});
