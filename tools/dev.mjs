import { answers, serverPort } from './ports.mjs';
import { checkNode, ensurePackages } from './setup.mjs';
import { tool } from './steps.mjs';

/**
 * The app with live reload beside a server with the demo team. One instance serves everybody who works on
 * this machine, so a second start only says where the first one is.
 */
const app = `http://localhost:${process.env.APP_PORT ?? 8081}`;

checkNode();
if (await answers(app)) {
  process.stdout.write(`The app is already being served at ${app}.\n`);
} else {
  const PORT = await serverPort('npm run dev');
  await ensurePackages();
  await Promise.race([
    tool('tsx', ['watch', '--clear-screen=false', 'server/main.ts'], { env: { PORT } }),
    tool('expo', ['start', '--web', '--localhost', '--port', new URL(app).port], {
      env: { EXPO_OFFLINE: '1', BROWSER: 'none' },
    }),
  ]).catch((failure) => process.stderr.write(`${failure.message}\n`));
  process.exit(1);
}
