/*
 * Builds the web files, then runs the server on them.
 */
import { serverPort } from './ports.mjs';
import { buildWeb, checkNode, ensurePackages } from './setup.mjs';
import { tool } from './steps.mjs';

checkNode();
const PORT = await serverPort('npm start');
await ensurePackages();
await buildWeb();
// The server's output is inherited, so the rejection's message is dropped.
await tool('tsx', ['server/main.ts'], { env: { PORT, WEB: 'dist/web' } }).catch(() => process.exit(1));
