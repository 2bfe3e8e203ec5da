/*
 * Follows a message or a file from the press on Send to the server's answer, which may be a
 * failure, come late or never reach the page. Each such answer is prepared through `door` before
 * the sending that is to meet it. Text that fails stays in view with a Retry while its
 * conversation is open, and goes back into the box once the person has left or the page was
 * reloaded.
 */
import type { Page } from '@playwright/test';
import { attach, press, send } from './steps';
import { expect, test } from './test';

const ROOM = '/room/room_general';
/**
 * The method belongs to it because the same path also serves a GET, and loading the messages must
 * not use up the prepared answer.
 */
const POSTS = { method: 'POST', path: '/api/rooms/room_general/messages' };
const UPLOADS = { method: 'POST', path: '/api/rooms/room_general/files' };

const box = (page: Page) => page.getByLabel('Message #general');
const write = (page: Page, text: string) => send(page, 'Message #general', text);

async function sendFile(page: Page, name: string, bytes: number) {
  // The letter takes one byte, so the file is exactly `bytes` long.
  await attach(page, { name, mimeType: 'text/plain', buffer: Buffer.alloc(bytes, 'x') });
  await press(page, /^Send/);
}

test('a message that fails is sent again, and is there once', async ({ person, door }) => {
  const ana = await person('ana', ROOM);
  const ben = await person('ben', ROOM);
  await door.next({ ...POSTS, status: 500, body: { error: 'The harbour is closed.' } });
  await write(ana, 'The last boat waits for you');
  await expect(ana.getByText('Not sent', { exact: true })).toBeVisible();
  await expect(ana.getByText('The harbour is closed.')).toBeVisible();

  await ana.getByRole('button', { name: 'Retry' }).click();
  await expect(ben.getByText('The last boat waits for you')).toBeVisible();
  await expect(ana.getByText('Not sent', { exact: true })).toHaveCount(0);
  // One in all: the failed message has become the sent one and doesn't stand beside it.
  await expect(ana.getByText('The last boat waits for you')).toHaveCount(1);
  await ana.reload();
  // The phone first shows the messages that it has stored. This one may come only with the server's answer.
  await expect(ana.getByText('The last boat waits for you')).toHaveCount(1, { timeout: 20_000 });
});

test('what could not be sent waits in the box of its conversation', async ({ person, door }) => {
  const page = await person('ana', '/thread/msg_general-2?room=room_general');
  const enter = () => page.getByRole('button', { name: /^Thread/ }).click();
  const leave = () => page.getByRole('button', { name: 'Back' }).click();

  await enter();
  await door.next({ ...POSTS, status: 500 });
  await write(page, 'Left behind');
  await expect(page.getByText('Not sent', { exact: true })).toBeVisible();
  // Typed after the failure, so the returning text finds the box in use. It must be added on a
  // line below and not replace what is there.
  await box(page).fill('Begun');
  await leave();
  await expect(page.getByRole('alert')).toHaveText(
    'Not sent to #general. Your text is back in the box there.',
  );

  await enter();
  await expect(box(page)).toHaveValue('Begun\nLeft behind');
  await box(page).fill('');
  // Held back, so that the failure comes only after the conversation was left. Above, it came
  // before.
  await door.next({ ...POSTS, status: 500, hold: 'answer' });
  await write(page, 'Failed later');
  await expect(page.getByText('Sending…')).toBeVisible();
  await leave();
  await door.call('release', { hold: 'answer' });
  await expect(page.getByRole('alert')).toHaveText(
    'Not sent to #general. Your text is back in the box there.',
  );
  await enter();
  await expect(box(page)).toHaveValue('Failed later');
});

test('a message that was on its way when the app ended is in its box again, unless it arrived', async ({
  person,
  door,
}) => {
  const page = await person('ana', ROOM);
  // Nothing releases this hold. The reload ends the page's wait, and with status 500 the message
  // counts as not arrived.
  await door.next({ ...POSTS, status: 500, hold: 'lost' });
  await write(page, 'Never left the harbour');
  await expect(page.getByText('Sending…')).toBeVisible();
  await page.reload();
  await expect(box(page)).toHaveValue('Never left the harbour');

  // No status this time, so the message itself gets through and only the page never hears of it.
  // It must not turn up in the box as well.
  await door.next({ ...POSTS, hold: 'late' });
  await write(page, 'Left the harbour');
  await page.reload();
  await expect(page.getByText('Left the harbour')).toBeVisible();
  await expect(box(page)).toHaveValue('');
});

test('a file shows how far it is, and a refused one can be discarded', async ({ person, door }) => {
  const page = await person('ana', ROOM);
  const network = await page.context().newCDPSession(page);
  // Throughput is in bytes per second, and -1 sets no limit. At 400,000 the file of 800,000 bytes
  // takes about two seconds, long enough for a percentage to be seen.
  await network.send('Network.emulateNetworkConditions', {
    offline: false,
    latency: 0,
    downloadThroughput: -1,
    uploadThroughput: 400_000,
  });
  await sendFile(page, 'tides.txt', 800_000);
  // Matches 1 to 99 only, so neither 0% nor 100% passes for progress.
  await expect(page.getByText(/^Sending [1-9]\d?%$/)).toBeVisible();
  await expect(page.getByText(/^Sending/)).toHaveCount(0, { timeout: 15_000 });
  await expect(page.getByText('tides.txt')).toHaveCount(1);

  // The body names no error, so the words shown have to come from the app. With 10 bytes, the
  // refusal is due to this answer and not to the size.
  await door.next({ ...UPLOADS, status: 413, body: {} });
  await sendFile(page, 'winds.txt', 10);
  await expect(page.getByText("That's bigger than this server accepts.")).toBeVisible();
  await page.getByRole('button', { name: 'Discard' }).click();
  await expect(page.getByText('winds.txt')).toHaveCount(0);
});

test('people see who is typing, and only in the same place', async ({ person }) => {
  const ana = await person('ana', ROOM);
  const ben = await person('ben', ROOM);
  const cara = await person('jonas', '/thread/msg_general-2?room=room_general');
  // Waits until the thread is ready, as a page still loading would show no typing either.
  await expect(cara.getByLabel('Reply in thread')).toBeEnabled();

  await box(ana).pressSequentially('Wait');
  // Comes before the two checks for nothing, because it proves that the news of the typing has
  // gone out.
  await expect(ben.getByText('Ana Lima is typing…')).toBeVisible();
  await expect(cara.getByText(/is typing/)).toHaveCount(0);
  await expect(ana.getByText(/is typing/)).toHaveCount(0);
  await ana.getByRole('button', { name: /^Send/ }).click();
  await expect(ben.getByText(/is typing/)).toHaveCount(0);
});
