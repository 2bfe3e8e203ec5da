/*
 * Drives the ways the app learns of a newer version: an Android package announced by an update
 * host, a bundle fetched over the air, and a comparison with the server's version. Init scripts
 * set `window.wickloftTest` before the page's own scripts run, and routes answer in place of the
 * update host. An init script takes effect only at the next load, so a reload has to follow before
 * anything is checked.
 */
import { createHash, randomBytes } from 'node:crypto';
import type { Page } from '@playwright/test';
import { attach, press } from './steps';
import { expect, test } from './test';

const HOST = 'https://updates.example';
/**
 * The announced size and hash are computed from these bytes, so they fit this package and no
 * other.
 */
const PACKAGE = randomBytes(300_000);

/** A phone with build 41 on it, and a host that announces build 42. */
async function offerUpdate(page: Page) {
  // The update host is another origin than the app, and without this header the browser would keep
  // the answers from it.
  const cors = { 'access-control-allow-origin': '*' };
  const release = {
    version: '1.1.0',
    versionCode: 42,
    url: `${HOST}/wickloft-42.apk`,
    size: PACKAGE.length,
    sha256: createHash('sha256').update(PACKAGE).digest('hex'),
    notes: 'Huddles ring twice.',
  };
  // The route reads `serves` at each download, so a test can exchange the package after the update
  // was announced.
  const host = { serves: PACKAGE };
  await page.route(`${HOST}/wickloft/android/latest.json`, (route) =>
    route.fulfill({ json: release, headers: cors }),
  );
  await page.route(release.url, (route) => route.fulfill({ body: host.serves, headers: cors }));
  await page.addInitScript(() => {
    window.wickloftTest = {
      asked: [],
      installer: true,
      device: { nativeBuild: '41', updateHost: 'updates.example' },
    };
  });
  await page.reload();
  return host;
}

/**
 * Counts how often the app has asked for the installer since the last load, as each load starts
 * `asked` empty again.
 */
const installers = (page: Page) =>
  page.evaluate(() => window.wickloftTest?.asked?.filter(({ service }) => service === 'installer').length);

test('an update is found, refused while its package is not the published one, and then installed', async ({
  person,
}) => {
  const page = await person('ana', '/home');
  const host = await offerUpdate(page);
  const sheet = page.getByRole('dialog', { name: 'Wickloft 1.1.0' });
  await expect(sheet.getByText('You have 1.0.0 · build 41')).toBeVisible();
  await expect(sheet.getByText('Huddles ring twice.')).toBeVisible();

  // The length is that of the real package, so the size cannot give the exchange away and the hash
  // has to.
  host.serves = randomBytes(PACKAGE.length);
  await sheet.getByRole('button', { name: 'Update' }).click();
  await expect(sheet.getByText('switch on "Allow from this source"')).toBeVisible();
  await sheet.getByRole('button', { name: "Skip, I've done this" }).click();
  await expect(
    sheet.getByText("The download didn't match the release, so it wasn't installed. Try again."),
  ).toBeVisible();
  expect(await installers(page)).toBe(0);

  host.serves = PACKAGE;
  await sheet.getByRole('button', { name: 'Try again' }).click();
  await expect(sheet.getByText("Android didn't install Wickloft 1.1.0.")).toBeVisible();
  // The right package gets as far as the installer, so the count goes from 0 to 1 even though
  // nothing is installed.
  expect(await installers(page)).toBe(1);
});

test('an update that was put off is not offered again', async ({ person }) => {
  const page = await person('ana', '/home');
  await offerUpdate(page);
  const sheet = page.getByRole('dialog', { name: 'Wickloft 1.1.0' });
  // Closing the sheet does not put the update off: it is offered again after the reload, and
  // "Later" is what keeps it away.
  await sheet.getByRole('button', { name: 'Close' }).last().click();
  await expect(sheet).toBeHidden();

  await page.reload();
  await sheet.getByRole('button', { name: 'Later' }).click();
  await expect(sheet).toBeHidden();

  const answered = page.waitForResponse('**/latest.json');
  await page.reload();
  await answered;
  // The sheet gets a second to appear after the host has answered, otherwise its absence would
  // prove little.
  await page.waitForTimeout(1000);
  await expect(sheet).toBeHidden();
});

test.describe('an app that is newer than its server', () => {
  // Against a server at 1.0.0, an app at 1.0.1 is told at the first start only, while one at 2.0.0
  // is told at both.
  for (const { gap, appVersion, again } of [
    { gap: 'by a patch is told once', appVersion: '1.0.1', again: false },
    { gap: 'by more is told at each start', appVersion: '2.0.0', again: true },
  ]) {
    test(gap, async ({ person }) => {
      const page = await person('ana', '/home');
      // The function runs in the browser and cannot reach the variables of the test, so the
      // version is handed over as an argument.
      await page.addInitScript((appVersion) => {
        window.wickloftTest = { device: { appVersion } };
      }, appVersion);
      const told = page.getByText(`server runs 1.0.0, this app is ${appVersion}.`);
      await page.reload();
      await expect(told).toBeVisible();

      await page.reload();
      await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
      await page.waitForTimeout(500);
      await expect(told).toBeVisible({ visible: again });
    });
  }
});

test('a newer version that was fetched over the air starts when the person says so', async ({ person }) => {
  const page = await person('ana', '/home');
  await page.addInitScript(() => {
    window.wickloftTest = { update: 'available' };
  });
  await page.reload();
  await expect(page.getByText('A new version of Wickloft is ready.')).toBeVisible();
  // The wait is set up before the click, as the load could otherwise be over before anybody
  // listens.
  const restarted = page.waitForEvent('load');
  await page.getByRole('button', { name: 'Restart', exact: true }).click();
  await restarted;
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
});

test('a restart for a newer version gives up picked files only on purpose', async ({ person }) => {
  const page = await person('ana', '/room/room_general');
  await page.addInitScript(() => {
    window.wickloftTest = { update: 'available' };
  });
  const pick = async () => {
    // Loading again brings the init script's update into effect, so the restart is on offer beside
    // the picked file.
    await page.reload();
    await attach(page, { name: 'key.txt', mimeType: 'text/plain', buffer: Buffer.from('Found it') });
    await expect(page.getByText('key.txt')).toBeVisible();
  };
  const restart = async () => {
    await page.getByRole('button', { name: 'Restart', exact: true }).click();
    return page.getByRole('alertdialog', { name: 'Leave without sending?' });
  };
  await pick();
  await (await restart()).getByRole('button', { name: 'Stay here' }).click();
  // A restart that went ahead in spite of "Stay here" would have taken the file away by now.
  await page.waitForTimeout(500);
  await expect(page.getByText('key.txt')).toBeVisible();

  // What is still being sent would be lost as well, whatever is on screen meanwhile.
  await page.route('**/room_general/files', () => undefined);
  await pick();
  await press(page, /^Send/);
  await press(page, 'Back');
  await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
  const question = await restart();
  const restarted = page.waitForEvent('load');
  await question.getByRole('button', { name: 'Leave' }).click();
  await restarted;
});

test('whoever presses "Update" hears at once that the app looks, and then what came of it', async ({
  person,
}) => {
  const page = await person('ana', '/home');
  // The promise puts its own `resolve` here as soon as it is created. Calling `answer` later lets
  // the waiting route reply.
  let answer = () => {};
  const held = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route(`${HOST}/wickloft/android/latest.json`, async (route) => {
    await held;
    await route.fulfill({ status: 502, headers: { 'access-control-allow-origin': '*' } });
  });
  await page.addInitScript(() => {
    window.wickloftTest = {
      device: { appVersion: '0.9.0', nativeBuild: '41', updateHost: 'updates.example' },
    };
  });
  await page.reload();
  await page.getByRole('button', { name: 'Update', exact: true }).click();
  // These words stay as long as the check takes. Others of their kind would have gone by now.
  await page.waitForTimeout(3000);
  await expect(page.getByText('Checking for updates…')).toBeVisible();
  // Only now does the host reply, with a 502, and the words on screen must change to the outcome.
  answer();
  await expect(page.getByText('The update server answered 502.')).toBeVisible();
});
