/*
 * Checks in a wide window that the message field, the emoji sheet and the emoji in it keep to a
 * centred column instead of spreading across the window.
 */
import type { Locator } from '@playwright/test';
import { expect, test } from './test';

test.use({ viewport: { width: 1280, height: 800 }, hasTouch: false });

test('on a laptop the app and its sheets stand in a column as wide as a phone', async ({ person }) => {
  const page = await person('ana', '/room/room_general');
  const sides = async (part: Locator) => {
    const { x, width } = (await part.boundingBox()) ?? { x: 0, width: 0 };
    return [x, x + width];
  };

  const text = page.getByLabel('Message #general');
  await text.fill('Hello');
  const [left = 0, right = 0] = await sides(text);
  expect(left).toBeGreaterThan(434);
  expect(right).toBeLessThan(846);

  await page.getByRole('button', { name: 'Emoji', exact: true }).click();
  // The column is 412 wide and centred: (1280 - 412) / 2 = 434 and 434 + 412 = 846. Polling gives
  // the sheet time to settle.
  await expect.poll(() => sides(page.getByRole('dialog'))).toEqual([434, 846]);
  // A row holds as many emoji as fit into the column, not into the window.
  const [start = 0, end = 0] = await sides(page.getByRole('button', { name: 'grinning face', exact: true }));
  expect(end - start).toBeGreaterThan(40);
});
