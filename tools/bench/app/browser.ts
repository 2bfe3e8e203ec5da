import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type BrowserContext, chromium } from '@playwright/test';
import { accountsOf } from '../../../e2e/test';
import { Host } from '../../../server/start';
import type { Space } from '../../../server/state/space';
import { buildWeb, findChromium } from '../../setup.mjs';
import { grow, LARGE } from './largeTeam';

export interface App {
  url: string;
  /** The workspace on the server, to make things happen in. */
  space: Space;
  /** Ana's browser, signed in. Like an installed app it keeps what it compiled and cached between starts. */
  phone: BrowserContext;
}

/** Runs a measure against the built app, with a large workspace behind it. */
export async function withApp(measure: (app: App) => Promise<void>, size = LARGE): Promise<void> {
  const host = new Host({ port: 0, testing: true, web: process.env.WEB ?? (await buildWeb()) });
  await host.listen();
  const profile = mkdtempSync(join(tmpdir(), 'bench-'));
  try {
    const space = host.world.spaces.get('ws_harbor');
    if (!space) throw new Error('The demo team is gone.');
    grow(space, size);
    const phone = await chromium.launchPersistentContext(profile, {
      executablePath: findChromium(),
      args: ['--disable-background-networking', '--disable-component-update'],
      viewport: { width: 390, height: 844 },
      hasTouch: true,
      locale: 'en-US',
    });
    try {
      await signIn(phone, host.url);
      await measure({ url: host.url, space, phone });
    } finally {
      await phone.close();
    }
  } finally {
    await host.close();
    rmSync(profile, { recursive: true, force: true });
  }
}

async function signIn(phone: BrowserContext, url: string): Promise<void> {
  const page = await phone.newPage();
  // Any address without the app.
  await page.goto(`${url}/favicon.ico`);
  const accounts = JSON.stringify(await accountsOf(url, 'ana'));
  await page.evaluate((text) => localStorage.setItem('wickloft.accounts.v1', text), accounts);
  await page.close();
}
