import type { Page } from '@playwright/test';
import { attach, press } from './steps';
import { expect, test } from './test';

const ROOM = '/room/room_general';

const PICTURE =
  'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="70" height="99"><rect width="70" height="99" fill="white"/></svg>';

const file = (name: string, mimeType: string, text: string) => ({
  name,
  mimeType,
  buffer: Buffer.from(text),
});

async function share(page: Page, ...files: ReturnType<typeof file>[]) {
  await attach(page, ...files);
  await press(page, /^Send/);
}

/** Swipes to the page after (1) or before (-1), and waits until it has come to rest. */
async function swipe(page: Page, by: 1 | -1, place: string) {
  await page.mouse.move(195, 600);
  await page.mouse.wheel(by * 380, 0);
  await expect(page.getByText(place)).toBeVisible();
}

test('a table, a page with a script and a PDF are read one after the other', async ({ person }) => {
  const ana = await person('ana', ROOM);
  const ben = await person('ben', ROOM);
  const outside: string[] = [];
  await ben.route(/elsewhere\.example/, (route) => {
    outside.push(route.request().url());
    return route.abort();
  });
  await share(
    ana,
    file('piers.csv', 'text/csv', `pier,remark\n1,"open, but wet"\n${'2,closed\n'.repeat(600)}`),
    file(
      'offer.html',
      'text/html',
      // In short lines: over long ones a swipe shows their end first.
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
  await expect(async () => {
    await ben.mouse.wheel(0, 5000);
    await expect(ben.getByText('Showing the first 500 rows.')).toBeInViewport({ timeout: 300 });
  }).toPass();

  await swipe(ben, 1, '· 2 of 3');
  const frame = ben.locator('iframe[title="offer.html"]').last().contentFrame();
  await frame.getByText('Take it').click();
  await expect(frame.getByText('Half price')).toBeVisible();
  expect(outside).toEqual([]);
  await press(ben, 'Show source');
  await expect(ben.getByText(/textContent = 'Got you'/)).toBeVisible();

  await swipe(ben, 1, '· 3 of 3');
  await expect(ben.getByText('Open it in a PDF app to read it.')).toBeVisible();
  await ben.evaluate((picture) => {
    window.wickloftTest = { pdfPages: [picture, picture] };
  }, PICTURE);
  await swipe(ben, -1, '· 2 of 3');
  await expect(ben.getByRole('button', { name: 'Show source' })).toBeVisible();
  await swipe(ben, 1, '· 3 of 3');
  await expect(ben.getByRole('img', { name: 'Page 2 of 2' })).toBeVisible();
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
  const [, at = 0, count = 0] = / (\d+) of (\d+)$/.exec(await head.innerText()) ?? [];

  const rule = { method: 'DELETE', path: '/api/files/*' };
  await door.next({ ...rule, status: 500, body: { error: 'The shelf is stuck.' } });
  await press(ana, 'Delete');
  await press(ana, 'Tap again');
  await expect(ana.getByRole('alert')).toHaveText('The shelf is stuck.');

  await door.next({ ...rule, hold: 'shelf' });
  await press(ana, 'Tap again');
  await swipe(ana, 1, `${Number(at) + 1} of ${count}`);
  const [next = ''] = (await head.innerText()).split('\n');
  await door.call('release', { hold: 'shelf' });
  await expect(ana.getByText('Deleted two.txt')).toBeVisible();
  await expect(head).toHaveText(new RegExp(`^${next}.* ${at} of ${Number(count) - 1}$`));
});

test('a picture that is broken asks for its address once, and can be sent on', async ({ person, door }) => {
  const ana = await person('ana', ROOM);
  await share(ana, file('torn.png', 'image/png', 'no picture'));
  await ana.getByRole('button', { name: 'Open torn.png' }).click();
  await expect(ana.getByText("Couldn't load it.")).toBeVisible();
  const calls: { path: string }[] = await door.call('calls');
  expect(calls.filter(({ path }) => path.endsWith('/info'))).toHaveLength(1);

  await press(ana, 'Share in…');
  await ana.getByLabel('Find a conversation').fill('des');
  await press(ana, /#design/);
  await expect(ana).toHaveURL(/\/room\/room_design\?share=/);
  await expect(ana.getByText('torn.png').last()).toBeVisible();
});

test('a picture that found no connection shows once there is one again', async ({ person, door }) => {
  const ana = await person('ana', ROOM);
  const svg =
    '<svg xmlns="http://www.w3.org/2000/svg" width="70" height="99"><rect width="9" height="9"/></svg>';
  await share(ana, file('pier.svg', 'image/svg+xml', svg));
  const open = ana.getByRole('button', { name: 'Open pier.svg' });
  await expect(open).toBeVisible();
  await ana.route('**/content/**', (route) => route.abort());
  await open.click();
  await expect(ana.getByText("Couldn't load it.")).toBeVisible();
  await ana.unroute('**/content/**');
  await door.call('sockets', { drop: true });
  await expect(ana.getByText("Couldn't load it.")).toHaveCount(0);
  await expect(ana.getByRole('img', { name: 'pier.svg' }).last()).toBeVisible();
});
