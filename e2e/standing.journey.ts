/*
 * Changes a person's place from outside their page and checks that the open page follows without a
 * reload. Each test first waits for a sign that the page has what it is about to lose or gain, so
 * the later checks show the effect of the change.
 */
import type { Page } from '@playwright/test';
import { press } from './steps';
import { expect, test } from './test';

/** What changes for whoever gains or loses a place, while their phone is on. */

test('a page closes for whoever loses its room', async ({ person, door }) => {
  const page = await person('luca', '/knowledge/page_margins');
  await expect(page.getByText('Our fee is 3 % of each ticket.')).toBeVisible();
  await door.as('ana', 'DELETE', '/api/rooms/room_leads/members/member_luca');
  await expect(page.getByText("This page was deleted, or isn't one you can see any more.")).toBeVisible();
  await expect(page.getByText('Our fee is 3 % of each ticket.')).toHaveCount(0);
});

test('what waits for the owner of an agent waits for the next one, who took it over', async ({
  person,
  door,
}) => {
  const [ana, jonas] = await Promise.all([person('ana', '/home'), person('jonas', '/home')]);
  const waiting = (page: Page) => page.getByText(/^Luca wants Ledger to/);
  await expect(waiting(ana)).toBeVisible();
  // Once Jonas is connected, seeing nothing means that nothing waits for him, and not that his
  // page is still loading.
  await expect(jonas.getByText('Live ·')).toBeVisible();
  await expect(waiting(jonas)).toHaveCount(0);
  await door.as('ana', 'POST', '/api/agent-transfers/transfer_ledger/cancel', {});
  const { id } = await door.as('ana', 'POST', '/api/agents/agent_ledger/transfers', { to: 'member_jonas' });
  await door.as('jonas', 'POST', `/api/agent-transfers/${id}/accept`, {});
  await expect(waiting(jonas)).toBeVisible();
  await expect(waiting(ana)).toHaveCount(0);
});

test('somebody removed from their only workspace finds back in, and the phone keeps only what they wrote', async ({
  person,
  door,
}) => {
  const { inviteCode } = await door.as('ana', 'GET', '/api/workspace');
  const page = await person('luca', '/room/room_general');
  await page.getByLabel('Message #general').fill('Half a thought');
  // Both have to be stored before the removal, or there would be nothing to clear and nothing to
  // keep.
  await expect.poll(() => kept(page)).toEqual({ messages: true, draft: true });

  await door.as('ana', 'DELETE', '/api/workspace/members/member_luca');
  await expect(page.getByText('Join your team, or start one.')).toBeVisible();
  // Read once, without polling: the messages must be gone by the time this screen shows.
  expect(await kept(page)).toEqual({ messages: false, draft: true });

  await page.getByRole('radio', { name: 'I have an invite code' }).click();
  await page.getByLabel('Invite code').fill(inviteCode);
  await press(page, 'Join workspace');
  await press(page, "I'll do this later");
  await press(page, /^# general/);
  await expect(page.getByLabel('Message #general')).toHaveValue('Half a thought');
});

/** What the phone keeps of #general. */
const kept = (page: Page) =>
  page.evaluate(() => {
    const keys = Object.keys(localStorage).filter((key) => key.endsWith('|room_general'));
    return {
      messages: keys.some((key) => key.includes('|messages|')),
      draft: keys.some((key) => key.includes('draft:')),
    };
  });
