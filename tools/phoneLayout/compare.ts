import { join } from 'node:path';
import type { Page } from '@playwright/test';
import { root } from '../steps.mjs';

/**
 * Phones lay views out with an engine of their own. Answers a function that names the views of a page that
 * come out larger or smaller there than in the browser.
 */
export async function compareLayouts(page: Page): Promise<() => Promise<string[]>> {
  // The script and the engine come from the project's own folder: the app has no part in this.
  await page.route(/^[^?]*\/(tools|node_modules)\/.*\.m?js$/, (route) =>
    route.fulfill({ path: join(root, new URL(route.request().url()).pathname) }),
  );
  return () =>
    page.evaluate("import('/tools/phoneLayout/inPage.mjs').then((page) => page.findDifferences())");
}
