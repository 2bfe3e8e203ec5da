import type { Page } from '@playwright/test';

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
