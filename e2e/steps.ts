import { setTimeout as pause } from 'node:timers/promises';
import { expect, type Locator, type Page } from '@playwright/test';

/** What people do in many journeys. */

export const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();

/** Presses a button that asks for a second tap, which counts only after some time to read that. */
export async function pressAgain(page: Page) {
  const again = page.getByRole('button', { name: /^Tap again/ });
  await again.waitFor();
  await page.waitForTimeout(600);
  await again.click();
}

/** Writes into a box and sends it. */
export async function send(page: Page, box: string, text: string) {
  await page.getByLabel(box).fill(text);
  await press(page, /^Send/);
}

/** Pulls a list down from its top, so that it loads again. */
export async function pull(page: Page) {
  await page.mouse.move(195, 300);
  await page.mouse.down();
  await page.mouse.move(195, 480, { steps: 6 });
  await page.mouse.up();
}

interface Place {
  x: number;
  y: number;
}

/** A finger on the phone's glass. */
export async function putFinger(page: Page) {
  const phone = await page.context().newCDPSession(page);
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: Place[]) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints });
}

/**
 * Taps a place, with `everyMs` between the taps however busy the page is, and then waits until the page has heard of
 * all. Playwright's own taps and pauses wait for the page each time: on a slow machine, a second tap would come late.
 */
export async function tapQuickly(page: Page, place: Place, times = 1, everyMs = 0) {
  const touch = await putFinger(page);
  const taps = [];
  for (let tap = 0; tap < times; tap++) {
    if (tap > 0) await pause(everyMs);
    taps.push(touch('touchStart', place), touch('touchEnd'));
  }
  await Promise.all(taps);
}

/** The middle of what is on screen. */
export async function middleOf(target: Locator): Promise<Place> {
  const { x, y, width, height } = (await target.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  return { x: x + width / 2, y: y + height / 2 };
}

/** Waits for what decides something with one tap: it takes none while it has only just come. */
export const takesTaps = (target: Locator) =>
  expect(target).toHaveCSS('pointer-events', 'auto', { timeout: 20_000 });

type Picked = { name: string; mimeType: string; buffer: Buffer };

/** Picks files of the phone to go with the message being written. */
export async function attach(page: Page, ...files: Picked[]) {
  const dialog = page.waitForEvent('filechooser');
  await press(page, 'Add to your message');
  await press(page, 'Files on this phone');
  await (await dialog).setFiles(files);
}

/** The server does what the next call to this address asks, but its answer never reaches the phone. */
export async function loseAnswer(page: Page, address: RegExp) {
  await page.route(
    address,
    async (route) => {
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
}

/** Has a lost connection tried again at once, unless the app came back by itself a moment ago. */
export const reconnect = (page: Page) =>
  page.getByText("You're offline.").evaluateAll((banners: HTMLElement[]) => banners.at(-1)?.click());
