/*
 * Drives the activity screen in a browser against a test server: the inbox with its filters and
 * pages, the saved list, and a workspace whose server has no inbox. A test opens a page as a named
 * member through person, and uses door to write as somebody else, set the server's clock or make a
 * request fail. fillInbox serves the two inbox tests and has to finish before the page opens,
 * because the counts and texts they look for come from it. The waits for a read or a reload are
 * set up before the action that causes them.
 */
import type { Page } from '@playwright/test';
import { press } from './steps';
import { type Door, expect, NOW, test } from './test';

const DAY_MS = 86_400_000;

/**
 * The app's navigation has the same role as the filters, so this finds both. A plain string
 * matches part of a label, which is why some callers have to pick the first or last match.
 */
const chip = (page: Page, name: string | RegExp) => page.getByRole('tab', { name });

/** Twenty-five messages for Ana on each of four days, and nothing else that is new to her. */
async function fillInbox(door: Door) {
  const days = [8, 2, 1, 0].map((ago) => new Date(NOW.getTime() - ago * DAY_MS).toISOString());
  await door.call('clock', { now: days[0] });
  await door.call('reset', {});
  await door.as('ana', 'POST', '/api/inbox/read-all', { filter: 'all' });
  for (const [day, now] of days.entries()) {
    await door.call('clock', { now });
    for (let i = 1; i <= 15; i++) await door.write('ben', 'room_general', `@ana call ${day}.${i}`);
    for (let i = 1; i <= 10; i++) await door.write('ben', 'dm_ana-ben', `Private word ${day}.${i}`);
  }
  // Agents have answered meanwhile.
  for (const filter of ['agents', 'threads']) await door.as('ana', 'POST', '/api/inbox/read-all', { filter });
}

test('a hundred new messages of several days are read list by list and page by page', async ({
  person,
  door,
}) => {
  await fillInbox(door);
  const page = await person('ana', '/activity');
  // Four days of 15 mentions and 10 private messages make 100; the mentions alone make 60.
  await expect(chip(page, 'Unread, 100')).toBeVisible();
  await chip(page, '@me, 60').click();
  await expect(page.getByText('@ana call 3.15')).toBeVisible();
  await expect(page.getByText(/Private word/)).toHaveCount(0);

  // A list that can't load says so, and doesn't show the rows of another list.
  const repaired = { status: 500, json: { error: 'The inbox is being repaired.' } };
  const unread = /inbox\?filter=unread/;
  await page.route(unread, (route) => route.fulfill(repaired));
  await chip(page, 'Unread, 100').click();
  await expect(page.getByText('The inbox is being repaired.')).toBeVisible();
  await expect(page.getByText('@ana call 3.15')).toHaveCount(0);
  await page.unroute(unread);
  await chip(page, '@me, 60').click();
  await expect(page.getByText('@ana call 3.15')).toBeVisible();
  await chip(page, 'Unread, 100').click();

  await expect(page.getByRole('heading', { name: 'Today' })).toBeVisible();
  await press(page, 'Older');
  // One press brings the rest of the hundred, and without a further page the button goes.
  await expect(page.getByRole('button', { name: 'Older' })).toHaveCount(0);
  // Without "exact" this would also match 0.10 to 0.15, and a check on several matches fails.
  const oldest = page.getByText('@ana call 0.1', { exact: true });
  await page.mouse.move(195, 420);
  // The wheel acts on what lies under the pointer, hence the move before it. One turn may not
  // reach the end, so it is repeated, with a short wait each time.
  await expect(async () => {
    await page.mouse.wheel(0, 4000);
    await expect(oldest).toBeInViewport({ timeout: 500 });
  }).toPass();

  // News loads the list again, and throws nobody back who reads far down.
  const loadedAgain = page.waitForResponse(
    async (answer) => /inbox\?filter=unread&before=/.test(answer.url()) && !(await answer.json()).next,
  );
  // The wait above already listens here. It ends with the page that has no "next", so the list has
  // been reloaded down to its oldest part before the position is checked.
  await door.write('ben', 'dm_ana-ben', 'One more word');
  await loadedAgain;
  await expect(chip(page, 'Unread, 101')).toBeVisible();
  await expect(oldest).toBeInViewport();

  // Opening a message reads that one alone: 101 becomes 100.
  await oldest.click();
  await expect(page).toHaveURL(/room_general/);
  await page.goBack();
  // The newer ones stand far below it, and are still new.
  await expect(chip(page, 'Unread, 100')).toBeVisible();
  await press(page, 'Mark all read');
  await expect(page.getByText("You're all caught up.")).toBeVisible();
});

test('whoever comes back from a new message finds the list where it was left', async ({ person, door }) => {
  await fillInbox(door);
  const page = await person('ana', '/activity');
  await expect(page.getByText('@ana call 3.15')).toBeVisible();
  await page.mouse.move(195, 420);
  await page.mouse.wheel(0, 1500);
  const message = page.getByText('@ana call 3.3', { exact: true });
  const read = page.waitForResponse(/inbox\/read$/);
  await message.click();
  await read;
  // The read and the new counts are both in before going back, so the position has to survive
  // them.
  await page.waitForResponse(/inbox\/counts/);
  await page.goBack();
  await expect(page).toHaveURL(/activity/);
  await expect(message).toBeInViewport();
});

test('a saved message reminds, is done, and comes back', async ({ person, door }) => {
  await door.write('ben', 'room_general', 'Where the spare keys are: under the blue boat');
  const page = await person('ana', '/room/room_general');
  // Holding the pointer down for 700 ms is a long press, which opens the message's actions. A
  // plain click would not.
  await page.getByText('Where the spare keys are').last().click({ delay: 700 });
  await press(page, /^Save for later/);
  await expect(page.getByText(/^Saved for later/)).toBeVisible();
  await page.goto(new URL('/activity', page.url()).href);
  await chip(page, /^Saved/)
    .first()
    .click();
  // A locator is looked up anew at each use, so this one serves the Saved list and the Done list
  // alike.
  const saved = page.getByRole('button', { name: /Where the spare keys are/ });

  await saved.click({ delay: 700 });
  await press(page, 'Remind me');
  await press(page, /^Tomorrow at 9:00/);
  await expect(saved).toContainText('Reminds you mar 11');
  const { todos }: { todos: { title: string }[] } = await door.as('ana', 'GET', '/api/todos');
  expect(todos.map(({ title }) => title)).toContain('Where the spare keys are: under the blue boat');

  await saved.click({ delay: 700 });
  await press(page, 'Done');
  await expect(saved).toHaveCount(0);
  await chip(page, 'Done').click();
  await saved.click({ delay: 700 });
  await expect(page.getByRole('button', { name: 'Remind me' })).toHaveCount(0);
  await press(page, 'Move back to Saved');
  await expect(saved).toHaveCount(0);
  await chip(page, 'Saved').last().click();
  await expect(saved).toBeVisible();
});

test('without an inbox on the server, the phone finds who called by itself', async ({ person, door }) => {
  const page = await person('ana', '/home?workspaces=1');
  await page.getByRole('button', { name: /Rowing Club/ }).click();
  await expect(page.getByRole('button', { name: 'Rowing Club, switch workspace' })).toBeVisible();
  await chip(page, /^Activity/).click();
  const call = page.getByRole('button', { name: /the wind looks good for Sunday/ });
  await expect(call).toBeVisible();

  await chip(page, 'Agents').first().click();
  await expect(call).toHaveCount(0);
  await chip(page, /^Mentions/).click();
  // Marking all as read goes through the rooms here. The first press meets this refusal and must
  // leave the count at 1; the second gets through.
  await door.next({ path: '/api/rooms/*/read', status: 403, body: { error: 'The club is closed.' } });
  await press(page, 'Mark all read');
  await expect(page.getByText('The club is closed.')).toBeVisible();
  await expect(chip(page, 'Mentions 1')).toBeVisible();
  await press(page, 'Mark all read');
  await expect(page.getByText('All marked as read')).toBeVisible();
  await expect(chip(page, 'Mentions 1')).toHaveCount(0);
  await call.click();
  await expect(page).toHaveURL(/room_club/);
});
