import type { BrowserContext } from '@playwright/test';
import { startServer } from '../../server/start';
import { build } from '../setup.mjs';
import { withApp } from './app/browser';
import { LARGE } from './app/largeTeam';

/**
 * How long it takes from a cold start until the home screen of a large workspace can be read, against an
 * empty page on the same libraries: what the app itself adds to them.
 */
const LIMIT = 2;
const ROUNDS = 12;
/** The phone keeps the messages of that many conversations. */
const CACHED_LISTS = 80;
/** Smaller rooms: a browser has less room than a phone for what the app keeps. */
const SIZE = { ...LARGE, inRoom: 50 };

withApp(async ({ url, space, phone }) => {
  const folder = 'tools/bench/emptyApp';
  const web = await build('an empty page', folder, 'empty', [`${folder}/app`, 'package-lock.json']);
  const empty = await startServer({ port: 0, web });
  try {
    await fillCache(phone, url, [...space.conversations.keys()].slice(-CACHED_LISTS));
    const home = () => timeUntil(phone, `${url}/home`, 'project-100');
    const nothing = () => timeUntil(phone, empty.url, 'Nothing here');
    // The browser keeps what it compiled from the third start on.
    for (let start = 0; start < 3; start++) await Promise.all([home(), nothing()]);

    // By turns, so that whatever else the machine does slows both down. The best round of each counts.
    const best = { home: Number.POSITIVE_INFINITY, nothing: Number.POSITIVE_INFINITY };
    for (let round = 0; round < ROUNDS; round++) {
      best.home = Math.min(best.home, await home());
      best.nothing = Math.min(best.nothing, await nothing());
    }
    const ratio = best.home / best.nothing;
    const times = `${best.home.toFixed(0)} ms against ${best.nothing.toFixed(0)} ms`;
    console.log(
      `A cold start takes ${ratio.toFixed(2)} times as long as that of an empty page (${times}; at most ${LIMIT}).`,
    );
    if (ratio > LIMIT) process.exitCode = 1;
  } finally {
    await empty.close();
  }
}, SIZE);

/** Milliseconds from opening an address until a text is on the screen. */
async function timeUntil(phone: BrowserContext, address: string, text: string): Promise<number> {
  const page = await phone.newPage();
  await page.addInitScript((awaited) => {
    new MutationObserver((_, observer) => {
      if (!document.body?.textContent?.includes(awaited)) return;
      observer.disconnect();
      // A timer that is set while a frame is made runs once that frame is done.
      requestAnimationFrame(() => setTimeout(() => performance.mark('readable')));
    }).observe(document, { childList: true, subtree: true, characterData: true });
  }, text);
  await page.goto(address);
  const mark = await page.waitForFunction(() => performance.getEntriesByName('readable')[0]?.startTime);
  const time = await mark.jsonValue();
  await page.close();
  return time as number;
}

/** Opens the app once, and keeps as many messages as if the person had been in all these conversations. */
async function fillCache(phone: BrowserContext, url: string, ids: string[]): Promise<void> {
  const page = await phone.newPage();
  await page.goto(`${url}/room/room_general`);
  const stored = (part: string) =>
    page.waitForFunction((sought) => Object.keys(localStorage).find((key) => key.includes(sought)), part);
  await stored('|workspace');
  const list = await (await stored('|messages|room_general')).jsonValue();
  await page.evaluate(
    ([key = '', others]) => {
      const messages = localStorage.getItem(key) ?? '';
      for (const id of others) localStorage.setItem(key.replace('room_general', id), messages);
    },
    [list, ids] as const,
  );
  await page.close();
}
