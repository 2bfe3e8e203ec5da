/*
 * Browser tests for two moments where a gesture or a late answer could take a person somewhere
 * they didn't ask to go. One holds down links, a name and a poll option inside messages. The other
 * leaves a screen while its request is still held back. Both end by checking that the address
 * hasn't moved.
 */
import type { Locator } from '@playwright/test';
import { expect, test } from './test';

test('whatever is held in a message opens its sheet, and is neither opened nor answered', async ({
  person,
  door,
}) => {
  await door.as('ben', 'POST', '/api/rooms/room_random/polls', {
    question: 'Which quay?',
    options: ['The old one', 'The new one'],
  });
  await door.write('ben', 'room_random', 'The [timetable](https://harbor.example/times) is for @cleo');
  const page = await person('ana', '/room/room_random');
  const calls: string[] = [];
  // Only POST requests are kept, so loading the page's data can't disturb the check for votes at
  // the end.
  page.on('request', (request) => request.method() === 'POST' && calls.push(request.url()));

  const hold = async (one: Locator) => {
    await one.click({ delay: 500 });
    await page.getByRole('button', { name: 'Reply in thread' }).waitFor();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
  };
  await hold(page.getByRole('link', { name: 'timetable' }));
  await hold(page.getByRole('link', { name: '@Cleo' }));
  await hold(page.getByRole('button', { name: 'Ben Okafor', exact: true }).last());
  await hold(page.getByRole('radio', { name: /The old one/ }));
  await expect(page).toHaveURL(/room_random$/);
  // A link that opened in a new tab would leave this page's address alone, so the pages of the
  // whole context are counted as well.
  expect(page.context().pages()).toHaveLength(1);
  expect(calls.filter((url) => /poll|vote/.test(url))).toEqual([]);
});

test('a conversation that is long in coming opens only where it was asked for', async ({ person, door }) => {
  const page = await person('ana', '/members');
  await page.getByText('Hugo Silva').click();
  await door.next({ method: 'POST', path: '/api/dms', hold: 'making' });
  await page.getByRole('button', { name: 'Message Hugo' }).click();
  await page.getByRole('button', { name: 'Back' }).last().click();
  await expect(page).toHaveURL(/members$/);
  // The wait begins before the release, because a response that came earlier would be missed.
  const made = page.waitForResponse(/\/api\/dms$/);
  await door.call('release', { hold: 'making' });
  await made;
  // A wrong move can't be waited for. Without this pause the address would be checked at once,
  // before the screen had time to act on the answer.
  await page.waitForTimeout(300);
  await expect(page).toHaveURL(/members$/);
});
