import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { DEMO_PASSWORD } from './seed/seed';
import { startServer } from './start';

async function main(): Promise<void> {
  const port = Number(process.env.PORT ?? 4400);
  const web = resolve(process.env.WEB ?? 'dist/web');
  const built = existsSync(resolve(web, 'index.html'));
  await startServer({ port, web: built ? web : undefined });
  console.log(`Wickloft is at http://localhost:${port}`);
  console.log(`Sign in as ana@harbor.example with the password ${DEMO_PASSWORD}`);
}

main().catch((error) => {
  const taken = error?.code === 'EADDRINUSE';
  const port = process.env.PORT ?? 4400;
  console.error(
    taken ? `Port ${port} is in use. Stop what runs there, or choose another with PORT=4401.` : error,
  );
  process.exit(1);
});
