import { defineConfig } from '@playwright/test';
import { findChromium } from './tools/setup.mjs';

const timeZone = 'Europe/Lisbon';

// The server runs in the same process and reckons its days as the browsers do.
process.env.TZ = timeZone;

// Several runs on one machine keep out of each other's way; the workers inherit the name.
process.env.JOURNEYS_RUN ??= String(process.pid);

export default defineConfig({
  testDir: 'e2e',
  outputDir: `test-results/${process.env.JOURNEYS_RUN}`,
  testMatch: '*.journey.ts',
  fullyParallel: true,
  // While somebody builds, others do too.
  workers: process.env.CI ? 3 : 2,
  // A busy machine may keep one page waiting for too long. What is wrong fails twice.
  retries: process.env.CI ? 1 : 0,
  timeout: 45_000,
  expect: { timeout: 8_000 },
  reporter: process.env.CI ? 'line' : 'list',
  use: {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    locale: 'en-US',
    timezoneId: timeZone,
    trace: 'retain-on-failure',
    launchOptions: {
      executablePath: findChromium(),
      args: [
        '--disable-background-networking',
        '--disable-component-update',
        '--use-fake-device-for-media-stream',
        '--use-fake-ui-for-media-stream',
      ],
    },
  },
});
