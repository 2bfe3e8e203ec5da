/*
 * Voice clips, text files, web pages and pictures are put into one room and looked at by the
 * sender or by somebody else. `recordVoice` and `share` do the steps that several tests need, and
 * `ROOM` and `CLIPS` name the room and the request that posts a clip to it. Failures are set up
 * before the tap that meets them, through `door` or on the page's own network. The tests then
 * check that nothing recorded is lost, posted twice or dropped without a word.
 */
import type { Page } from '@playwright/test';
import { attach, loseAnswer, press } from './steps';
import { expect, test } from './test';

const ROOM = '/room/room_general';
const CLIPS = { method: 'POST', path: '/api/rooms/room_general/clips' };

async function share(page: Page, name: string, mimeType: string, text: string) {
  // The file is made in memory from the text, so the tests need no files on disk.
  await attach(page, { name, mimeType, buffer: Buffer.from(text) });
  await press(page, /^Send/);
}

async function recordVoice(page: Page, seconds: number) {
  await page.getByRole('button', { name: 'Add to your message' }).click();
  await page.getByRole('button', { name: 'Record a voice clip' }).click();
  await page.getByRole('button', { name: 'Start recording' }).click();
  await expect(page.getByText('Tap to stop. Up to 5 minutes.')).toBeVisible();
  // Waiting for the counter makes the clip at least that long. Just one digit fits: 1 gives
  // "0:01", but 10 would give "0:010", which never shows.
  await expect(page.getByText(`0:0${seconds}`, { exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'Stop recording' }).click();
}

test('a voice clip is recorded, heard, sent and played by somebody else', async ({ person, door }) => {
  const ana = await person('ana', ROOM);
  const ben = await person('ben', ROOM);
  await recordVoice(ana, 1);
  await ana.getByRole('button', { name: 'Play', exact: true }).click();
  await expect(ana.getByRole('button', { name: 'Pause', exact: true })).toBeVisible();

  // The first send is refused with the sheet still open. The recording has to be kept, because the
  // next tap on Send posts the same clip.
  await door.next({ ...CLIPS, status: 500, body: { error: 'The tape is full.' } });
  await ana.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(ana.getByText('The tape is full.')).toBeVisible();
  await loseAnswer(ana, /\/clips$/);
  await ana.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(ana.getByText('Only sent when you tap Send')).toHaveCount(0);
  await expect(ana.getByRole('button', { name: 'Play voice clip' })).toBeInViewport();
  // The clip must stand in the room exactly once. Had sending been repeated as a new message after
  // `loseAnswer`, there would be two.
  await expect(ana.getByRole('button', { name: 'Play voice clip' }), 'it was posted once').toHaveCount(1);

  const play = ben.getByRole('button', { name: 'Play voice clip' });
  for (const _time of ['once', 'again from the start']) {
    await play.click();
    await expect(ben.getByRole('button', { name: 'Pause voice clip' })).toBeVisible();
    // The button turns back to Play when the clip has run to its end, as nobody pauses it. The
    // second round then shows that it can be started again.
    await expect(play).toBeVisible();
  }

  // The reload drops what the page had already fetched, so the next tap has to ask for the sound
  // and gets the 404.
  await ben.route('**/content/**', (route) => route.fulfill({ status: 404 }));
  await ben.reload();
  await play.click();
  await expect(ben.getByText("Couldn't play this clip.")).toBeVisible();
  await expect(play).toBeVisible();
});

test('a clip that fails after its sheet was closed says so', async ({ person, door }) => {
  const page = await person('ana', ROOM);
  await recordVoice(page, 1);
  // The failure is ready but held, which leaves time to close the sheet while the clip is still
  // being sent. The error then has no sheet to appear in and must show as an alert in the room.
  await door.next({ ...CLIPS, status: 500, body: { error: 'The tape is full.' }, hold: 'clip' });
  await page.getByRole('button', { name: 'Send', exact: true }).click();
  await expect(page.getByRole('button', { name: /^Sending \d+%$/ })).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).last().click();
  await expect(page.getByText('Only sent when you tap Send')).toHaveCount(0);
  await door.call('release', { hold: 'clip' });
  await expect(page.getByRole('alert')).toHaveText('The tape is full.');
});

test('a text and a table show their first lines', async ({ person }) => {
  const ana = await person('ana', ROOM);
  const ben = await person('ben', ROOM);
  // The lines run from "pier 1,open" to "pier 13,open". The preview shows 12, so the table with 13
  // leaves one out and offers the rest, while the text with exactly 12 is complete and must not
  // offer it.
  const lines = Array.from({ length: 13 }, (_, line) => `pier ${line + 1},open`);

  await share(ana, 'piers.csv', 'text/csv', lines.join('\n'));
  const table = ben.getByRole('button', { name: /^piers\.csv, CSV, / });
  await expect(table).toContainText('pier 12,open');
  await expect(table).not.toContainText('pier 13,open');
  await expect(table).toContainText('Tap to see the rest');

  await share(ana, 'piers.txt', 'text/plain', lines.slice(0, 12).join('\n'));
  const text = ben.getByRole('button', { name: /^piers\.txt, Text, / });
  await expect(text).toContainText('pier 12,open');
  await expect(text).not.toContainText('Tap to see the rest');
});

test('a shared page shows, but runs nothing, loads nothing and leads nowhere', async ({ person }) => {
  const page = await person('ana', ROOM);
  const outside: string[] = [];
  // Every request to that host is noted and stopped, including those from inside the frame. The
  // page tries a refresh, a style sheet, a picture and a link, and one success of any of them
  // would leave an entry in the list.
  await page.route(/elsewhere\.example/, (route) => {
    outside.push(route.request().url());
    return route.abort();
  });
  await share(
    page,
    'offer.html',
    'text/html',
    `<!doctype html><head><meta http-equiv="refresh" content="0;url=https://elsewhere.example/moved">
    <link rel="stylesheet" href="https://elsewhere.example/style.css"></head>
    <h1>Half price</h1><a href="https://elsewhere.example/" style="position: fixed; inset: 0">Take it</a>
    <img src="https://elsewhere.example/seen.png">
    <script>document.querySelector('h1').textContent = 'Got you'</script>`,
  );

  const card = page.getByRole('button', { name: /^offer\.html, HTML, / });
  const frame = card.locator('iframe');
  await expect(frame).toHaveAttribute('sandbox', '');
  // The script would replace this heading with "Got you", so the original words show that it did
  // not run.
  await expect(frame.contentFrame().getByText('Half price')).toBeVisible();
  // `force` skips the check that the frame itself would receive the click. The link fills the
  // whole shared page, yet the tap has to open the viewer and not follow it.
  await frame.click({ force: true });
  await expect(page).toHaveURL(/\/viewer$/);
  // The list is looked at last, so that it covers the loading as well as the tap.
  expect(outside).toEqual([]);
});

test('a picture opens when tapped, and its message’s sheet when held', async ({ person }) => {
  const page = await person('ana', ROOM);
  const picture = page.getByRole('button', { name: 'Open quay-photo.png' });
  // A press of 700 ms counts as holding and opens the message's sheet, while the plain click
  // further down opens the picture.
  await picture.click({ delay: 700 });
  await page.getByRole('button', { name: 'Reply in thread' }).click();
  await expect(page).toHaveURL(/\/thread\//);
  await page.goBack();
  await picture.click();
  await expect(page).toHaveURL(/\/viewer$/);
});
