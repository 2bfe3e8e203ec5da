import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { checkNode, ensurePackages } from './setup.mjs';
import { root, tool } from './steps.mjs';

/** Takes every measure, and fails when one is over its limit. */
checkNode();
await ensurePackages();
const measures = readdirSync(join(root, 'tools', 'bench')).filter((name) => name.endsWith('.ts'));
for (const measure of measures.sort()) {
  await tool('tsx', [join('tools', 'bench', measure)]).catch(() => {
    process.exitCode = 1;
  });
}
