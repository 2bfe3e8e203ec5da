/*
 * Tests of how a page catches up after it has lost its connection: the reader's place is kept,
 * deleted messages go, and missed ones appear once. The connection is broken in two ways, by
 * having the server drop and refuse sockets, or by cutting a line that the page's address runs
 * through. While the page is cut off, `door` still reaches the server and changes things behind
 * its back. Each test first waits until the page has loaded what it needs, since a break that
 * comes too early would test something else.
 */
import type { Page } from '@playwright/test';
import { openLine } from './line';
import { reconnect } from './steps';
import { expect, test } from './test';

test('whoever reads far up stays there when the connection comes back', async ({ person, door }) => {
  const post = (body: string) => door.write('ben', 'room_general', body);
  const { id } = await post('The message in a bottle');
  // The hundred later messages push the bottle far up, so a jump to the newest one would take it
  // out of view.
  for (let wave = 1; wave <= 100; wave += 1) await post(`Wave ${wave}`);
  const page = await person('ana', `/room/room_general?message=${id}`);
  const bottle = page.getByText('The message in a bottle');
  await expect(bottle).toBeInViewport();
  // Wait until the message is no longer highlighted: until then, the list looks for it by itself.
  await page.waitForTimeout(4500);

  // Dropping ends the open connection, and refusing keeps the page from getting back before the
  // message below is written.
  await door.call('sockets', { drop: true, refuse: true });
  await expect(page.getByText("You're offline.")).toBeVisible();
  await post('Written while you were away');
  await door.call('sockets', { refuse: false });
  await reconnect(page);
  await expect(page.getByText(/You're offline|Reconnecting/)).toHaveCount(0);
  // The check below would pass at once if the list were still about to jump. The pause gives a
  // late jump time to happen.
  await page.waitForTimeout(1000);
  await expect(bottle).toBeInViewport();
});

test('a start without the server shows what was last known, and its return what was written meanwhile', async ({
  person,
  door,
  server,
}) => {
  // The line has to be open before the page is, because the page is loaded from the line's
  // address.
  const line = await openLine(server.port);
  const page = await person('ana', '/room/room_random', line.url);
  const { id } = await door.write('ben', 'room_random', 'Before the storm');
  await expect(page.getByText('Before the storm')).toBeVisible();
  // Reloading before the message is stored would leave nothing to show without the server.
  await expect.poll(() => remembers(page, 'Before the storm')).toBe(true);

  await line.cut();
  await page.reload();
  // The line is cut, so after the reload this text can only come from what the phone has kept.
  await expect(page.getByText('Before the storm')).toBeVisible();
  await expect(page.getByText("You're offline.")).toBeVisible();
  // One message goes, one comes in the same room and one comes elsewhere: catching up has to cover
  // all three.
  await door.as('ben', 'DELETE', `/api/messages/${id}`);
  await door.write('ben', 'room_random', 'All boats are back');
  await door.write('ben', 'dm_ana-ben', 'Are you there?');

  await line.mend();
  await reconnect(page);
  // A count of exactly one also fails if the missed message is added twice, once from the reloaded
  // list and once as news.
  await expect(page.getByText('All boats are back')).toHaveCount(1);
  await expect(page.getByText('Before the storm')).toHaveCount(0);
  await page.getByRole('button', { name: 'Back' }).click();
  // Ana never opened this conversation here, so the list itself has to be brought up to date, with
  // both the latest text and the unread count.
  await expect(page.getByRole('button', { name: /Ben.*Are you there\?.*3 unread$/ })).toBeVisible();
  await line.cut();
});

test('an open thread gets what it missed, also when its first load fails', async ({ person, door }) => {
  const page = await person('ana', '/thread/msg_general-2?room=room_general');
  // The box is enabled once the thread is usable, so the break comes after the first load and not
  // during it.
  await expect(page.getByLabel('Reply in thread')).toBeEnabled();
  await door.call('sockets', { drop: true, refuse: true });
  await expect(page.getByText("You're offline.")).toBeVisible();
  await door.write('ben', 'room_general', 'Said behind your back', 'msg_general-2');
  // Set before sockets are allowed again, so that the first load of the thread after the break is
  // the one that fails.
  await door.next({ path: '/api/messages/msg_general-2/thread', status: 503 });
  await door.call('sockets', { refuse: false });
  // Nothing here urges the page to reconnect. It has to return and load a second time by itself,
  // hence the long wait.
  await expect(page.getByText('Said behind your back')).toBeVisible({ timeout: 25_000 });
});

/** Whether the phone has written down a message, which it does a moment after it came. */
function remembers(page: Page, text: string): Promise<boolean> {
  // The function runs in the browser, where it can't see this file's variables, so the text is
  // handed over as an argument.
  return page.evaluate(
    (wanted) =>
      Object.entries(localStorage).some(([key, list]) => key.includes('|messages|') && list.includes(wanted)),
    text,
  );
}
