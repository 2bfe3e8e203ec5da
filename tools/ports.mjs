import { createServer } from 'node:net';

/** Whether anything is served at an address. */
export const answers = (address) =>
  fetch(address).then(
    () => true,
    () => false,
  );

/**
 * The port for the workspace server. Looked at before anything slow happens: when it can't be had, the process
 * ends and says which command helps.
 */
export async function serverPort(command) {
  const port = process.env.PORT || '4400';
  const failure = await tryPort(Number(port) || Number.NaN).catch(({ code }) => code);
  if (!failure) return port;
  process.stderr.write(
    failure === 'EADDRINUSE'
      ? `Port ${port} is in use. Stop what runs there, or choose another: PORT=${Number(port) + 1} ${command}\n`
      : `Port ${port} can't be used. Choose another: PORT=4401 ${command}\n`,
  );
  process.exit(1);
}

function tryPort(port) {
  return new Promise((resolve, reject) => {
    const trial = createServer().once('error', reject);
    trial.listen(port, '127.0.0.1', () => trial.close(() => resolve()));
  });
}
