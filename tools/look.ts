/*
 * Fetches the member's accounts from the server and plants them in the browser's storage before
 * the page first loads, so that the app finds them when it starts. Each colour scheme gets a
 * context of its own, in which the page opens, settles, takes the presses in order and is
 * photographed. App and server are both asked first, so a missing one ends the run before a
 * browser starts.
 */
import { mkdirSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { chromium } from '@playwright/test';
import { accountsOf } from '../e2e/test';
import { answers } from './ports.mjs';
import { findChromium } from './setup.mjs';

/** Writes pictures of an address of the app, light and dark, as a member of the demo team. */
async function look() {
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: {
      as: { type: 'string', default: 'ana' },
      app: { type: 'string', default: 'http://localhost:8081' },
      server: { type: 'string', default: 'http://localhost:4400' },
      /** A phone's, unless another is asked for. */
      size: { type: 'string', default: '390x844' },
      /** Texts to press one after the other before the picture is taken. */
      press: { type: 'string', multiple: true, default: [] },
      out: { type: 'string', default: 'looks' },
    },
  });
  for (const address of [values.app, values.server]) {
    if (!(await answers(address))) throw new Error(`Nothing is served at ${address}. Start it: npm run dev`);
  }
  // The defaults fill only a missing part: `600` alone gives 600 by 844.
  const [width = 390, height = 844] = values.size.split('x').map(Number);
  const signedIn = await accountsOf(values.server, values.as);
  const accounts = JSON.stringify(signedIn);
  const path = await withRoomId(positionals[0] ?? '/home', signedIn);
  mkdirSync(values.out, { recursive: true });
  const browser = await chromium.launch({ executablePath: findChromium() });
  for (const colorScheme of ['light', 'dark'] as const) {
    const context = await browser.newContext({
      viewport: { width, height },
      deviceScaleFactor: 2,
      hasTouch: width < 600,
      locale: 'en-US',
      colorScheme,
      storageState: {
        cookies: [],
        origins: [{ origin: values.app, localStorage: [{ name: 'wickloft.accounts.v1', value: accounts }] }],
      },
    });
    const page = await context.newPage();
    // Listens before the first load, or errors thrown while the app starts would go unreported.
    page.on('pageerror', (error) => console.error(`${colorScheme}: ${error.message}`));
    await page.goto(`${values.app}${path}`);
    await page.waitForLoadState('networkidle');
    // A quiet network doesn't prove that the page has been drawn, so this also waits for more than
    // 40 characters of text.
    await page.waitForFunction('document.body.innerText.trim().length > 40', null, { timeout: 60_000 });
    await page.waitForTimeout(600);
    for (const name of values.press) {
      // A name may match several elements, as text or as label; without `first` the click would
      // refuse to choose.
      await page.getByText(name).or(page.getByLabel(name)).first().click();
      await page.waitForTimeout(600);
    }
    // `/room/r1?tab=files` in light becomes `room-r1-tab-files-light.png`; `/` leaves nothing and
    // becomes `start-light.png`.
    const name = `${path.replace(/\W+/g, '-').replace(/^-|-$/g, '') || 'start'}-${colorScheme}.png`;
    await page.screenshot({ path: `${values.out}/${name}` });
    console.log(`${values.out}/${name}`);
    await context.close();
  }
  await browser.close();
}

/** A room may go by the name that people read. */
async function withRoomId(path: string, { accounts, active }: Awaited<ReturnType<typeof accountsOf>>) {
  // Paths outside `/room/` return unchanged, without a request.
  const name = path.match(/^\/room\/([^/?]+)/)?.[1];
  if (!name) return path;
  const response = await fetch(`${active.server}/api/conversations`, {
    headers: { Authorization: `Bearer ${accounts[0]?.token}`, 'X-Workspace-Id': active.workspaceId },
  });
  const rooms: { id: string; name: string }[] = await response.json();
  // The name may be encoded in the address, so `Deck%20crew` finds `Deck crew`. An id is compared
  // as it stands.
  const room = rooms.find((one) => one.name === decodeURIComponent(name) || one.id === name);
  if (!room) throw new Error(`${accounts[0]?.name} is in no room called ${name}.`);
  return path.replace(name, room.id);
}

look().catch((error) => {
  console.error(error.message);
  process.exit(1);
});
