/*
 * Shares files in a room and looks at them in the viewer as a person would: turning pages,
 * playing, deleting, sending on and trying again. The files are made in memory by small helpers,
 * and share() puts them into the room before a viewer is opened. Trouble is staged in two ways:
 * page routes cut the browser off from addresses, while door makes the server refuse or hold back
 * an answer. The tests mostly watch the line with the file's name and its place, such as "2 of 3",
 * to know which page is in front.
 */
import type { Page } from '@playwright/test';
import { attach, press, pressAgain, putFinger } from './steps';
import { expect, test } from './test';

const ROOM = '/room/room_general';

const PICTURE =
  '<svg xmlns="http://www.w3.org/2000/svg" width="70" height="99"><rect width="70" height="99" fill="white"/></svg>';

const file = (name: string, mimeType: string, text: string) => ({
  name,
  mimeType,
  buffer: Buffer.from(text),
});

/** A sound file of that many seconds in which nothing is heard. */
function silence(seconds: number) {
  const rate = 8000;
  // A sample takes one byte here, so 60 seconds need 44 + 60 * 8000 = 480044 bytes, head included.
  // In unsigned 8-bit sound the middle value 128 is silence; zeros would be the lowest level.
  const sound = Buffer.alloc(44 + seconds * rate, 128);
  sound.write('RIFF', 0);
  // RIFF counts only what comes after its first eight bytes, here 480036 for 60 seconds.
  sound.writeUInt32LE(sound.length - 8, 4);
  sound.write('WAVEfmt ', 8);
  // The head's length, plain samples, one channel, and how many of them come in a second.
  sound.writeUInt32LE(16, 16);
  sound.writeUInt16LE(1, 20);
  sound.writeUInt16LE(1, 22);
  sound.writeUInt32LE(rate, 24);
  // Bytes in a second: the same as the rate, as there is one channel with one byte per sample. A
  // change to either has to change this and the two fields after it.
  sound.writeUInt32LE(rate, 28);
  sound.writeUInt16LE(1, 32);
  sound.writeUInt16LE(8, 34);
  sound.write('data', 36);
  sound.writeUInt32LE(seconds * rate, 40);
  return sound;
}

async function share(page: Page, ...files: ReturnType<typeof file>[]) {
  await attach(page, ...files);
  await press(page, /^Send/);
}

/** Swipes to the page after (1) or before (-1), and waits until it has come to rest. */
async function swipe(page: Page, by: 1 | -1, place: string) {
  // The wheel acts on whatever lies under the pointer, so that has to stand over the page first.
  await page.mouse.move(195, 600);
  await page.mouse.wheel(by * 380, 0);
  await expect(page.getByText(place)).toBeVisible();
}

test('a table, a page with a script and a PDF are read one after the other', async ({ person }) => {
  const ana = await person('ana', ROOM);
  const ben = await person('ben', ROOM);
  const outside: string[] = [];
  // Notes each request for the outside address and cuts it off. The list is compared with an empty
  // one after the link was tapped.
  await ben.route(/elsewhere\.example/, (route) => {
    outside.push(route.request().url());
    return route.abort();
  });
  // The table has a comma inside quotes, which must not split the cell, and 601 rows below its
  // head, so that it goes over the limit of 500 that the viewer announces.
  await share(
    ana,
    file('piers.csv', 'text/csv', `pier,remark\n1,"open, but wet"\n${'2,closed\n'.repeat(600)}`),
    file(
      'offer.html',
      'text/html',
      // In short lines: over a long line, a swipe first scrolls to its end.
      `<h1>Half price</h1>
<a href=//elsewhere.example>Take it</a>
<script>document.querySelector('h1')
.textContent = 'Got you'</script>`,
    ),
    file('plan.pdf', 'application/pdf', '%PDF-1.4'),
  );

  await ben.getByRole('button', { name: /^piers\.csv/ }).click();
  await expect(ben.getByText(/· 1 of 3$/)).toBeVisible();
  await expect(ben.getByText('open, but wet', { exact: true })).toBeVisible();
  await ben.mouse.move(195, 400);
  const end = ben.getByText('Showing the first 500 rows.');
  // One turn of the wheel may not reach the end of the table, so it is repeated until the closing
  // line lies fully above the lower edge of the window.
  await expect(async () => {
    await ben.mouse.wheel(0, 5000);
    const seen = await end.evaluate((line) => line.getBoundingClientRect().bottom < window.innerHeight);
    expect(seen).toBe(true);
  }).toPass();

  await swipe(ben, 1, '· 2 of 3');
  const frame = ben.locator('iframe[title="offer.html"]').last().contentFrame();
  await frame.getByText('Take it').click();
  // The old heading proves two things at once: the script in the file didn't run, and the tap on
  // the link didn't lead the frame away.
  await expect(frame.getByText('Half price')).toBeVisible();
  expect(outside).toEqual([]);
  await press(ben, 'Show source');
  await expect(ben.getByText(/textContent = 'Got you'/)).toBeVisible();

  await swipe(ben, 1, '· 3 of 3');
  await expect(ben.getByText('Open it in a PDF app to read it.')).toBeVisible();
  // Plants two drawn pages while the PDF is in front, without a reload. They are looked for only
  // after a swipe to the page before and back.
  await ben.evaluate((picture) => {
    window.wickloftTest = { pdfPages: [picture, picture] };
  }, `data:image/svg+xml,${PICTURE}`);
  await swipe(ben, -1, '· 2 of 3');
  await expect(ben.getByRole('button', { name: 'Show source' })).toBeVisible();
  await swipe(ben, 1, '· 3 of 3');
  await expect(ben.getByRole('img', { name: 'Page 2 of 2' })).toBeVisible();
});

test('pictures are turned by a finger, and by a trackpad that goes past several', async ({ person }) => {
  const ana = await person('ana', ROOM);
  const names = ['one', 'two', 'three', 'four', 'five', 'six'];
  await share(ana, ...names.map((name) => file(`${name}.svg`, 'image/svg+xml', PICTURE)));
  await ana.getByRole('button', { name: 'Open one.svg' }).click();
  await expect(ana.getByText('· 1 of 6')).toBeVisible();

  const touch = await putFinger(ana);
  await touch('touchStart', { x: 350, y: 400 });
  // Goes from 330 down to 70 in 14 steps of 20, as 50 itself is left out. With the start at 350,
  // the finger travels 280 to the left.
  for (let x = 330; x > 50; x -= 20) await touch('touchMove', { x, y: 400 });
  // Wait before letting go: at this speed, the swipe would also pass the next page.
  await ana.waitForTimeout(100);
  await touch('touchEnd');
  await expect(ana.getByText('· 2 of 6')).toBeVisible();

  // Playwright's own wheel pauses after each turn on a busy machine, and the picture moves back.
  const trackpad = await ana.context().newCDPSession(ana);
  const turn = { type: 'mouseWheel', x: 195, y: 400, deltaX: 40, deltaY: 0 } as const;
  // A round sends 30 turns of 40, so 1200 in all. How far that carries isn't fixed, so any place
  // from 3 to 6 will do, and a round that fell short is followed by another.
  await expect(async () => {
    for (let turns = 0; turns < 30; turns++) await trackpad.send('Input.dispatchMouseEvent', turn);
    await expect(ana.getByText(/· [3-6] of 6/)).toBeVisible({ timeout: 1000 });
  }).toPass();
  // The place alone doesn't tell whether the movement ended well. Some picture has to lie within 2
  // pixels of the left edge, which a row that stopped between two pages would not fulfil.
  await expect(async () => {
    const seen = await ana
      .getByRole('img', { name: /\.svg$/ })
      .evaluateAll((all) => all.some((each) => Math.abs(each.getBoundingClientRect().left) < 2));
    expect(seen).toBe(true);
  }).toPass();
});

test('a recording falls silent under the next screen', async ({ person }) => {
  const ana = await person('ana', ROOM);
  await share(ana, { name: 'horn.wav', mimeType: 'audio/wav', buffer: silence(60) });
  await ana.getByRole('button', { name: /^horn\.wav/ }).click();
  // Without a video element this gives undefined, which is neither true nor false. So both polls
  // also prove that the player is there, even for a sound file.
  const silent = () => ana.evaluate(() => document.querySelector('video')?.paused);
  await expect.poll(silent).toBe(false);
  // Acts out a tap on a phone notice about another room. The recording has to pause although its
  // player stays in the document beneath the new screen.
  await ana.evaluate(() => {
    const detail = { id: 'n1', button: null, data: { kind: 'message', roomId: 'room_design' } };
    window.dispatchEvent(new CustomEvent('phone:tap', { detail }));
  });
  await expect(ana).toHaveURL(/room_design/);
  await expect.poll(silent).toBe(true);
});

test('a film that can’t be played goes to another app, and one without a connection is tried again', async ({
  person,
}) => {
  const ana = await person('ana', ROOM);
  await share(ana, file('torn.mp4', 'video/mp4', 'no film'));
  await ana.getByRole('button', { name: /^torn\.mp4/ }).click();
  // The size is that of the text given as the film: "no film" has 7 characters of one byte each.
  await expect(ana.getByText('7 B · No preview for this kind of file.')).toBeVisible();
  await expect(ana.getByRole('button', { name: 'Open in another app' })).toBeVisible();
  await press(ana, 'Close');

  await share(ana, { name: 'horn.wav', mimeType: 'audio/wav', buffer: silence(60) });
  // Only the content is cut off, so the viewer opens but can't load the recording. Taking the
  // route away again is what lets "Try again" succeed.
  await ana.route('**/content/**', (route) => route.abort());
  await ana.getByRole('button', { name: /^horn\.wav/ }).click();
  await expect(ana.getByText("Couldn't load it.")).toBeVisible();
  await ana.unroute('**/content/**');
  await press(ana, 'Try again');
  const silent = () => ana.evaluate(() => document.querySelector('video')?.paused);
  await expect.poll(silent).toBe(false);
  // Handing the file on has to pause the sound that was just seen to play.
  await press(ana, 'Share in…');
  await expect.poll(silent).toBe(true);
});

test('a file is deleted while another one is looked at', async ({ person, door }) => {
  const ana = await person('ana', ROOM);
  await share(ana, ...['one.txt', 'two.txt', 'three.txt'].map((name) => file(name, 'text/plain', 'Ferry')));
  await press(ana, 'Members');
  await ana.getByText('Files', { exact: true }).click();
  await ana
    .getByRole('button', { name: /^two\.txt/ })
    .last()
    .click();
  /** The name of the file in front, and its place. */
  const head = ana.getByText(/ · \d+ of \d+$/).locator('..');
  // The place is read instead of assumed. From "2 of 3" come the strings "2" and "3", hence the
  // Number() around them before they are added to.
  const [, at = 0, count = 0] = / (\d+) of (\d+)$/.exec(await head.innerText()) ?? [];

  const rule = { method: 'DELETE', path: '/api/files/*' };
  await door.next({ ...rule, status: 500, body: { error: 'The shelf is stuck.' } });
  await press(ana, 'Delete');
  await pressAgain(ana);
  await expect(ana.getByRole('alert')).toHaveText('The shelf is stuck.');

  // Holds the deletion on the server under a name, so that the swipe below happens while it is
  // still under way.
  await door.next({ ...rule, hold: 'shelf' });
  await press(ana, 'Tap again');
  await swipe(ana, 1, `${Number(at) + 1} of ${count}`);
  const [next = ''] = (await head.innerText()).split('\n');
  await door.call('release', { hold: 'shelf' });
  await expect(ana.getByText('Deleted two.txt')).toBeVisible();
  // The file that was swiped to must stay in front and take over the place of the deleted one.
  // Starting at 2 of 3, the swipe leads to 3 of 3, and after the deletion the same file is at 2 of
  // 2.
  await expect(head).toHaveText(new RegExp(`^${next}.* ${at} of ${Number(count) - 1}$`));
});

test('a picture that is broken asks for its address once, and can be sent on', async ({ person, door }) => {
  const ana = await person('ana', ROOM);
  await share(ana, file('torn.png', 'image/png', 'no picture'));
  await ana.getByRole('button', { name: 'Open torn.png' }).click();
  await expect(ana.getByText("Couldn't load it.")).toBeVisible();
  const calls: { path: string }[] = await door.call('calls');
  // A new address can't mend a broken file. More than one call here would mean that the viewer
  // keeps asking.
  expect(calls.filter(({ path }) => path.endsWith('/info'))).toHaveLength(1);

  await press(ana, 'Share in…');
  await ana.getByLabel('Find a conversation').fill('des');
  await press(ana, /#design/);
  await expect(ana).toHaveURL(/\/room\/room_design\?share=/);
  await expect(ana.getByText('torn.png').last()).toBeVisible();
});

test('a picture that found no connection shows once there is one again', async ({ person, door }) => {
  const ana = await person('ana', ROOM);
  await share(ana, file('pier.svg', 'image/svg+xml', PICTURE));
  const open = ana.getByRole('button', { name: 'Open pier.svg' });
  await expect(open).toBeVisible();
  await ana.route('**/content/**', (route) => route.abort());
  await open.click();
  await expect(ana.getByText("Couldn't load it.")).toBeVisible();
  await ana.unroute('**/content/**');
  // Nobody taps "Try again" in this test. The dropped sockets make the app connect anew, and that
  // has to be enough to bring the picture back.
  await door.call('sockets', { drop: true });
  await expect(ana.getByText("Couldn't load it.")).toHaveCount(0);
  await expect(ana.getByRole('img', { name: 'pier.svg' }).last()).toBeVisible();
});
