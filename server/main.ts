import { existsSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { DEMO_PASSWORD } from './seed/seed';
import { startServer } from './start';

/** PORT, WEB (the folder of the built app) and FEATURES=old (a server that was never updated) change it. */
async function main(): Promise<void> {
  const port = Number(process.env.PORT ?? 4400);
  const web = resolve(process.env.WEB ?? 'dist/web');
  await startServer({
    port,
    web: existsSync(join(web, 'index.html')) ? web : undefined,
    features: process.env.FEATURES === 'old' ? 'old' : undefined,
  });
  console.log(`Wickloft is at http://localhost:${port}`);
  console.log(`The app asks for its server first: give it localhost:${port}`);
  console.log(`Sign in as ana@harbor.example (or ben, cleo, greta …) with the password ${DEMO_PASSWORD}`);
}

main().catch((error: Error) => {
  console.error(error.message);
  process.exit(1);
});
