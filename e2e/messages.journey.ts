/*
 * Drives rooms, threads and message sheets while messages arrive, change or vanish behind the
 * page's back. `door` writes, edits and deletes as a named member, and `door.next` slows down the
 * next answer from a path, so that late data meets a page that has already moved on. For jumps to
 * old messages, `writeLog` builds a tall log and `isShown` checks that the target is really on
 * screen. Where something must stay as it is, the test waits out the possible disturbance and
 * looks again.
 */
import type { Page } from '@playwright/test';
import { press } from './steps';
import { type Door, expect, test } from './test';

const ROOM = '/room/room_general';

/** Opens the sheet of a message. */
const hold = (page: Page, text: string) => page.getByText(text, { exact: true }).last().click({ delay: 700 });

test('yesterday is called yesterday the next morning, also where nothing happens', async ({ person }) => {
  const room = await person('ana', ROOM);
  const home = await person('ana', '/home');
  const today = room.getByText('Today', { exact: true });
  await expect(today).toBeVisible();
  // Anchored at both ends, so it finds only a bare time such as 9:05 AM and no longer text that
  // contains one.
  const hours = home.getByText(/^\d+:\d\d [AP]M$/);
  await expect(hours.first()).toBeVisible();
  // Fourteen hours have to lead past midnight, as from 11:30 AM to 1:30 AM. No message comes in,
  // so the labels must change by the clock alone.
  for (const page of [room, home]) await page.clock.fastForward('14:00:00');
  await expect(today).toHaveCount(0);
  await expect(hours).toHaveCount(0);
});

test('a found message is shown although its room loads slowly', async ({ person, door }) => {
  const page = await person('ana', '/home');
  await page.getByRole('search').click();
  await page.getByRole('textbox').last().fill('Android needs about ten');
  await expect(page.getByText('1 message', { exact: true })).toBeVisible();
  // Set only after the search has answered, so that the delay hits the opening of the room.
  await door.next({ method: 'GET', path: '/api/rooms/room_release/messages', delayMs: 5000 });
  await page.getByText('Android needs about ten').last().click();
  await expect(page.getByLabel('Loading messages').locator('visible=true').first()).toBeVisible();
  // The wait has to outlast the five seconds by which the messages are held up.
  await expect(page.getByText('Android needs about ten').last()).toBeInViewport({ timeout: 15_000 });
});

test('a link to the newest message of a room that was read before shows it and stays there', async ({
  person,
  door,
}) => {
  // Written one after the other, so that Wave 130 is surely the newest.
  for (let wave = 1; wave <= 130; wave += 1) await door.write('ben', 'room_general', `Wave ${wave}`);
  const page = await person('ana', ROOM);
  await expect(page.getByText('Wave 130')).toBeInViewport();
  // Wait until the phone has stored the messages for its next start.
  await page.waitForTimeout(2000);
  const address = page.url();
  // Leaving the app closes its connection. The next message is thus written while nobody listens,
  // and the phone's stored messages can't contain it.
  await page.goto('about:blank');
  const { id } = await door.write('ben', 'room_general', 'Land in sight');
  const messages = { method: 'GET', path: '/api/rooms/room_general/messages' };
  await door.next({ ...messages, delayMs: 1500 });
  await page.goto(`${address}?message=${id}`);
  await expect(page.getByText('Land in sight')).toBeInViewport();
  // Waits as long as the answer was delayed, so that a list arriving late would have moved the
  // message out of view by now.
  await page.waitForTimeout(1500);
  await expect(page.getByText('Land in sight')).toBeInViewport();
  const calls: { path: string; query: { before?: string } }[] = await door.call('calls');
  // The newest message must be reached without a single request for messages that carries
  // `before`.
  expect(calls.filter(({ path, query }) => path === messages.path && query.before)).toEqual([]);
});

/** Fifty short messages, then eight long ones. Answers some of the short ones from all over. */
async function writeLog(door: Door, parentId?: string) {
  const waves: { id: string; body: string }[] = [];
  // Awaited within the loop, because the order in the room has to be the order of the numbers.
  for (let wave = 1; wave <= 50; wave += 1)
    waves.push(await door.write('ben', 'room_general', `Wave ${wave}`, parentId));
  for (let day = 1; day <= 8; day += 1)
    await door.write('kemi', 'room_general', 'All ships came in on time.\n\n'.repeat(20), parentId);
  // Counted from zero, so these are Wave 13, Wave 31 and Wave 49: one near the start, one in the
  // middle and one right above the long messages. An index without a message would simply drop
  // out.
  return [12, 30, 48].flatMap((index) => waves[index] ?? []);
}

/**
 * Being in the page is not enough, as a long list can hold a message far outside the view. Hidden
 * copies of the text are passed over.
 */
const isShown = (page: Page, body: string) =>
  expect(page.getByText(body, { exact: true }).locator('visible=true').last()).toBeInViewport();

test('what is linked or pinned shows also above long messages', async ({ person, door, server }) => {
  const some = await writeLog(door);
  for (const { id } of some) await door.as('ben', 'POST', `/api/messages/${id}/pin`, {});
  const page = await person('ana');
  for (const { id, body } of some) {
    await page.goto(`${server.url}${ROOM}?message=${id}`);
    await isShown(page, body);
  }
  // The same targets again, now reached from within the running app instead of by a fresh load.
  for (const { body } of some) {
    await press(page, /^Pinned/);
    await page.getByRole('dialog').getByText(body, { exact: true }).click();
    // The list of pins shows the same text, so it has to be gone before the check can speak for
    // the room.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await isShown(page, body);
  }
});

test('a reply that is linked shows also above long ones', async ({ person, door, server }) => {
  const { id: rootId } = await door.write('ben', 'room_general', 'The log of the ferry');
  const some = await writeLog(door, rootId);
  const page = await person('ana');
  for (const { id, body } of some) {
    await page.goto(`${server.url}/thread/${rootId}?room=room_general&message=${id}`);
    await isShown(page, body);
  }
});

test('a sheet follows its message: no edit begins from an old text, and a deleted one is gone', async ({
  person,
  door,
}) => {
  const { id } = await door.write('ana', 'room_general', 'The boat leaves at nnine');
  const page = await person('ana', ROOM);
  await hold(page, 'The boat leaves at nnine');
  const edit = (body: string) => door.as('ana', 'PATCH', `/api/messages/${id}`, { body });
  await edit('The boat leaves at nine');
  const sheet = page.getByRole('dialog');
  await expect(sheet.getByText('The boat leaves at nine')).toBeVisible();
  await press(page, 'Edit message');
  // The field is open but nothing was typed, so it takes over the new text. In the next test
  // something was typed, and there the typed text has to stay.
  await edit('The boat leaves at ten');
  await expect(page.getByLabel('Message text')).toHaveValue('The boat leaves at ten');
  await door.as('ana', 'DELETE', `/api/messages/${id}`);
  await expect(sheet).toHaveCount(0);
});

test('an edit stays open however much has come meanwhile, and closes once its message is deleted', async ({
  person,
  door,
}) => {
  const { id } = await door.write('ana', 'room_general', 'The boat leaves at nnine');
  const page = await person('ana', ROOM);
  await hold(page, 'The boat leaves at nnine');
  await press(page, 'Edit message');
  await page.getByLabel('Message text').fill('The boat leaves at nine');

  // With the connection dropped and new ones refused, the page misses all 61 messages and must
  // catch up in one go after `refuse` is lifted. The edited message is then far back, yet its
  // sheet must neither close nor lose what was typed.
  await door.call('sockets', { drop: true, refuse: true });
  for (let wave = 1; wave <= 61; wave += 1) await door.write('ben', 'room_general', `Wave ${wave}`);
  await door.call('sockets', { refuse: false });
  // Attached, not visible, because the open sheet may cover the room. The long timeout leaves room
  // for the page to reconnect.
  await expect(page.getByText('Wave 61', { exact: true })).toBeAttached({ timeout: 20_000 });
  await expect(page.getByLabel('Message text')).toHaveValue('The boat leaves at nine');
  await door.as('ana', 'DELETE', `/api/messages/${id}`);
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a deleted message can be read neither in its open thread nor among the pins', async ({
  person,
  door,
}) => {
  const { id } = await door.write('ana', 'room_general', 'The key is under the mat');
  await door.as('ana', 'POST', `/api/messages/${id}/pin`, {});
  const thread = await person('ben', `/thread/${id}?room=room_general`);
  await expect(thread.getByText('The key is under the mat')).toBeVisible();
  const pins = await person('ben', ROOM);
  await press(pins, /^Pinned/);
  const pinned = pins.getByRole('dialog').getByText('The key is under the mat');
  await expect(pinned).toBeVisible();

  await door.as('ana', 'DELETE', `/api/messages/${id}`);
  await expect(pinned).toHaveCount(0);
  // The thread keeps a placeholder for the deleted message, which still opens a sheet. The
  // author's name is awaited there first, since the old text would also be absent from a sheet
  // that has not opened.
  await hold(thread, 'Message deleted');
  await expect(thread.getByRole('dialog').getByText(/^Ana/)).toBeVisible();
  await expect(thread.getByText('The key is under the mat')).toHaveCount(0);
});

test('of two quick choices of a notification level the last one counts', async ({ person, door }) => {
  const page = await person('ana', ROOM);
  await page.getByRole('button', { name: 'Members' }).last().click();
  await page.getByRole('tab', { name: 'Settings' }).click();
  // Slows the first choice by a second, so that its result could come in after that of the second
  // one. The pause of 1.2 seconds below outlasts it.
  await door.next({ method: 'PUT', path: '/api/rooms/room_general/notify', delayMs: 1000 });
  const level = (name: RegExp) => page.getByRole('radio', { name });
  await level(/^Nothing/).click();
  await level(/^Every message/).click();
  await expect(page.getByText('Notifications updated')).toBeVisible();
  await page.waitForTimeout(1200);
  await expect(level(/^Every message/)).toBeChecked();
  await expect(level(/^Nothing/)).not.toBeChecked();
});
