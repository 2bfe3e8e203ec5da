import { mkdirSync } from 'node:fs';
import { parseArgs } from 'node:util';
import { chromium } from '@playwright/test';
import { accountsOf } from '../e2e/test';
import { findChromium } from './setup.mjs';

/** Writes pictures of an address of the app, at phone size, light and dark, as a member of the demo team. */
async function look() {
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: {
      as: { type: 'string', default: 'ana' },
      app: { type: 'string', default: 'http://localhost:8081' },
      server: { type: 'string', default: 'http://localhost:4400' },
      /** Texts to press one after the other before the picture is taken. */
      press: { type: 'string', multiple: true, default: [] },
      out: { type: 'string', default: 'looks' },
    },
  });
  // A room of the demo team may go by its name.
  const path = (positionals[0] ?? '/home').replace(/^\/room\/([a-z\d-]+)$/, '/room/room_$1');
  const accounts = JSON.stringify(await accountsOf(values.server, values.as));
  mkdirSync(values.out, { recursive: true });
  const browser = await chromium.launch({ executablePath: findChromium() });
  for (const colorScheme of ['light', 'dark'] as const) {
    const context = await browser.newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      hasTouch: true,
      locale: 'en-US',
      colorScheme,
      storageState: {
        cookies: [],
        origins: [{ origin: values.app, localStorage: [{ name: 'wickloft.accounts.v1', value: accounts }] }],
      },
    });
    const page = await context.newPage();
    page.on('pageerror', (error) => console.error(`${colorScheme}: ${error.message}`));
    await page.goto(`${values.app}${path}`);
    await page.waitForLoadState('networkidle');
    await page.waitForFunction('document.body.innerText.trim().length > 40', null, { timeout: 60_000 });
    await page.waitForTimeout(600);
    for (const name of values.press) {
      await page.getByText(name).or(page.getByLabel(name)).first().click();
      await page.waitForTimeout(600);
    }
    const name = `${path.replace(/\W+/g, '-').replace(/^-|-$/g, '') || 'start'}-${colorScheme}.png`;
    await page.screenshot({ path: `${values.out}/${name}` });
    console.log(`${values.out}/${name}`);
    await context.close();
  }
  await browser.close();
}

look().catch((error) => {
  console.error(error.message);
  process.exit(1);
});
