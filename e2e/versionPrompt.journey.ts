/*
 * Shows two notices about versions: one for an app that runs ahead of its server, one for an
 * update that has already been fetched. Each test plants its values in window.wickloftTest through
 * an init script, which only takes effect with the reload that follows.
 */
import { expect, test } from './test';

test.describe('an app that is newer than its server', () => {
  for (const { gap, appVersion, again } of [
    { gap: 'by a patch is told once', appVersion: '1.0.1', again: false },
    { gap: 'by more is told at each start', appVersion: '2.0.0', again: true },
  ]) {
    test(gap, async ({ person }) => {
      const page = await person('ana', '/home');
      await page.addInitScript((appVersion) => {
        window.wickloftTest = { device: { appVersion } };
      }, appVersion);
      const told = page.getByText(`server runs 1.0.0, this app is ${appVersion}.`);
      await page.reload();
      await expect(told).toBeVisible();

      await page.reload();
      await expect(page.getByRole('tab', { name: 'Home' })).toBeVisible();
      // Gives a notice that comes late half a second to appear, or the case that expects none
      // would pass too early.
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
  // Starts listening before the click, so that a quick reload isn't missed.
  const restarted = page.waitForEvent('load');
  await page.getByRole('button', { name: 'Restart', exact: true }).click();
  await restarted;
});
