import { buildWeb, checkNode, ensurePackages } from './setup.mjs';
import { tool } from './steps.mjs';

checkNode();
await ensurePackages();
await buildWeb();
await tool('tsx', ['server/main.ts'], { env: { WEB: 'dist/web' } }).catch(() => process.exit(1));
