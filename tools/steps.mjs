import { spawn } from 'node:child_process';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

// Written so that a Node which is too old gets as far as being told so.
export const root = dirname(dirname(fileURLToPath(import.meta.url)));

/** A failure whose message is all that the person needs; shown without a stack. */
export class Stop extends Error {}

/** Runs `work` under a name, tells how long it took, and ends the process with one line when it fails. */
export async function step(name, work) {
  const began = Date.now();
  process.stdout.write(`${name} …\n`);
  try {
    const result = await work();
    process.stdout.write(`${name}: done in ${((Date.now() - began) / 1000).toFixed(1)} s\n`);
    return result;
  } catch (failure) {
    const reason = failure instanceof Stop ? failure.message : (failure?.stack ?? String(failure));
    process.stderr.write(`\n${name} failed: ${reason}\n`);
    process.exit(1);
  }
}

/** Stops a command together with this process: a server left behind would keep its port. */
function stopTogether(child) {
  const signals = ['SIGINT', 'SIGTERM', 'SIGHUP'];
  const stop = (signal) => child.kill(signal);
  for (const signal of signals) process.on(signal, stop);
  child.on('close', () => {
    for (const signal of signals) process.off(signal, stop);
  });
}

/** Runs a command in the project's folder. Shows what it prints, or with `quiet` only when it fails. */
export function run(command, args, { quiet = false, env = {}, failure } = {}) {
  return new Promise((resolve, reject) => {
    const child = spawn(command, args, {
      cwd: root,
      env: { ...process.env, EXPO_NO_TELEMETRY: '1', ...env },
      stdio: quiet ? ['ignore', 'pipe', 'pipe'] : ['ignore', 'inherit', 'inherit'],
    });
    stopTogether(child);
    let printed = '';
    const keep = (chunk) => {
      printed += chunk;
    };
    child.stdout?.on('data', keep);
    child.stderr?.on('data', keep);
    child.on('error', (error) =>
      reject(new Stop(`${command} can't be run (${error.code ?? error.message}).`)),
    );
    child.on('close', (code, signal) => {
      if (code === 0) return resolve(printed);
      const sentence = typeof failure === 'function' ? failure(printed) : failure;
      if (quiet && !sentence) process.stderr.write(printed);
      reject(new Stop(sentence ?? `${[command, ...args].join(' ')} ended with ${code ?? signal}.`));
    });
  });
}

/** Runs a program that one of the project's packages brings. */
export const tool = (name, args, options) => run(join(root, 'node_modules', '.bin', name), args, options);
