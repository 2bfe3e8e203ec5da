/*
 * Drives several pages as different people and checks who gets to allow a step of an agent, and
 * that stray taps decide nothing. The tap tests wait until a button takes taps, measure its place
 * once and then tap at that point, because what lies under it changes meanwhile. They judge the
 * outcome by `decisions`, the paths that the server has recorded, and not by what the page shows.
 */
import type { Page } from '@playwright/test';
import { middleOf, press, send, takesTaps, tapQuickly } from './steps';
import { type Door, expect, test } from './test';

const ticket = (page: Page, words: string) =>
  page.getByRole('button', { name: new RegExp(`^Mason ${words}`) });

/** What has been decided so far. */
const decisions = async (door: Door) => {
  // The `$` in the pattern keeps out plain reads such as /api/permissions. Paths stay whole and in
  // order, so a test can tell which request was decided and not only how many.
  const calls: { path: string }[] = await door.call('calls');
  return calls.map(({ path }) => path).filter((path) => /\/(decide|approve|decline)$/.test(path));
};

test("an agent's work is followed from its queue to its end, and only who may allows a step", async ({
  person,
  door,
}) => {
  const pause = (paused: boolean) => door.as('ben', 'POST', '/api/agents/agent_mason/pause', { paused });
  // Paused before the message is sent, so that the run stays queued until both pages have been
  // looked at.
  await pause(true);
  const ana = await person('ana', '/room/room_general');
  const farid = await person('farid', '/room/room_general');
  await send(ana, 'Message #general', '@mason deploy the map of quays');

  await ticket(ana, 'is queued').click();
  await expect(ana.getByText('Mason reads the thread and starts')).toBeVisible();
  await expect(ana.getByRole('button', { name: 'Cancel' })).toBeVisible();
  await expect(ticket(farid, 'is queued')).toBeVisible();
  await expect(farid.getByRole('button', { name: 'Cancel' })).toHaveCount(0);

  await pause(false);
  await expect(ticket(ana, 'needs your OK')).toBeVisible({ timeout: 15_000 });
  await expect(ana.getByText('make deploy', { exact: true })).toBeVisible();
  await expect(ana.getByText('Using room_history (wickloft)')).toBeVisible();
  await expect(ticket(farid, 'is waiting for Ben to allow a step')).toBeVisible();
  await expect(farid.getByRole('button', { name: /^(Deny|Allow|Stop)/ })).toHaveCount(0);

  const path = '/api/permissions/*/decide';
  // Meets the first press only. The error must leave the button in place, since the second press
  // uses it again.
  await door.next({ method: 'POST', path, status: 500, body: { error: 'The harbour is closed.' } });
  await press(ana, 'Allow for this run');
  await expect(ana.getByText('The harbour is closed.')).toBeVisible();
  await press(ana, 'Allow for this run');
  // The words go away again, so both pages are watched at once. One after the other, the second
  // could have lost them already.
  const done = [ana, farid].map((page) => page.getByText('Mason is done'));
  await Promise.all(done.map((words) => words.waitFor({ timeout: 15_000 })));
  await Promise.all(done.map((words) => expect(words).toHaveCount(0)));
  await expect(farid.getByRole('button', { name: /^1 reply/ }).last()).toBeVisible();
});

test('who taps twice to see what an agent has done lets it do nothing', async ({ person, door }) => {
  const page = await person('ben', '/room/room_engineering');
  const head = ticket(page, 'needs your OK').last();
  await takesTaps(head);
  const { x, y, width, height } = (await head.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const tap = (times: number) => tapQuickly(page, { x: x + width / 2, y: y + height * 0.75 }, times, 150);

  // The card slides up, and "Allow for this run" comes under the finger.
  await tap(2);
  // Gives a decision sent by mistake the time to arrive. An empty list right after the taps would
  // prove little.
  await page.waitForTimeout(600);
  expect(await decisions(door)).toEqual([]);
  await takesTaps(page.getByRole('button', { name: 'Allow for this run' }).last());
  // The same point now decides, which shows that the two taps before did not simply miss the
  // button.
  await tap(1);
  await expect(head).toHaveCount(0);
  expect(await decisions(door)).toHaveLength(1);
});

test('who taps on and on over a slow line decides only what was there at first', async ({ person, door }) => {
  const page = await person('ana', '/home');
  const allow = page.getByRole('button', { name: 'Allow', exact: true }).first();
  await takesTaps(allow);
  const place = await middleOf(allow);
  await door.next({ method: 'POST', path: '/api/permissions/*/decide', delayMs: 500 });

  // Meanwhile the card goes, and the next one comes under the finger with a button of its own.
  await tapQuickly(page, place, 14, 100);
  // The poll below stops at its first match, so a second decision still under way has to arrive
  // before it.
  await page.waitForTimeout(600);
  await expect.poll(() => decisions(door)).toEqual([expect.stringMatching(/^\/api\/permissions\//)]);
});

test('a tap that was on its way to a request approves none that has taken its place', async ({
  person,
  door,
}) => {
  const page = await person('ana', '/home');
  const allow = page.getByRole('button', { name: 'Allow', exact: true });
  await takesTaps(allow);
  const place = await middleOf(allow);
  const [ask] = await door.as('ana', 'GET', '/api/permissions');
  const elsewhere = `/api/permissions/${ask.id}/decide`;
  await door.as('ana', 'POST', elsewhere, { decision: 'deny' });
  // Looks with each frame: the cards rest for half a second only.
  await page.waitForFunction(() => !document.body.textContent.includes('Allow'));
  await tapQuickly(page, place);
  await page.waitForTimeout(600);
  // The call made through `door` is recorded too, so exactly this one path is expected and the tap
  // adds none.
  expect(await decisions(door)).toEqual([elsewhere]);
});
