import { existsSync, readdirSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { root, Stop, step, tool } from './steps.mjs';

const quietly = { quiet: true, env: { CI: '1', EXPO_OFFLINE: '1' } };

await step("Building the phone's bundle", async () => {
  const out = join(root, 'dist', 'android');
  rmSync(out, { recursive: true, force: true });
  await tool('expo', ['export', '--platform', 'android', '--output-dir', 'dist/android'], quietly);
  const bundles = join(out, '_expo', 'static', 'js', 'android');
  if (!existsSync(bundles) || !readdirSync(bundles).some((name) => name.endsWith('.hbc'))) {
    throw new Stop("the bundle wasn't compiled for the phone's engine.");
  }
});

await step('Generating the native project', () =>
  tool('expo', ['prebuild', '--platform', 'android', '--no-install', '--clean'], quietly),
);
