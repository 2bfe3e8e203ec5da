import { createHash } from 'node:crypto';
import {
  accessSync,
  constants,
  existsSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { delimiter, join } from 'node:path';
import { root, run, Stop, step, tool } from './steps.mjs';

const read = (path) => readFileSync(join(root, path), 'utf8');

export function checkNode() {
  const oldest = JSON.parse(read('package.json')).engines.node.replace('>=', '');
  const [need, have] = [oldest, process.versions.node].map((version) => version.split('.').map(Number));
  const differing = need.findIndex((part, index) => part !== have[index]);
  if (differing === -1 || have[differing] > need[differing]) return;
  process.stderr.write(`Wickloft needs Node ${oldest} or newer; this is ${process.versions.node}.\n`);
  process.exit(1);
}

const offline = /ENOTFOUND|EAI_AGAIN|ECONNREFUSED|ECONNRESET|ETIMEDOUT|ENETUNREACH|network/i;

const npm = (...args) =>
  run('npm', args, {
    quiet: true,
    failure: (printed) =>
      offline.test(printed)
        ? "the packages can't be fetched. Check the network connection and run this again."
        : undefined,
  });

/** Installs the packages unless exactly these are there already. */
export async function ensurePackages() {
  const wanted = createHash('sha256').update(read('package-lock.json')).digest('hex');
  const mark = join(root, 'node_modules', '.installed');
  if (existsSync(mark) && readFileSync(mark, 'utf8') === wanted) return;
  await step('Installing the packages', async () => {
    // Without a network the installation tries in vain for every single package, which takes many minutes.
    await npm('view', 'expo', 'version', '--fetch-retries=1', '--fetch-retry-mintimeout=1000');
    await npm('ci', '--no-fund', '--no-audit');
  });
  writeFileSync(mark, wanted);
}

const runnable = (path) => {
  try {
    accessSync(path, constants.X_OK);
    return statSync(path).isFile();
  } catch {
    return false;
  }
};

/**
 * The browser that journeys run in: `CHROMIUM` when set, else the first one on the PATH. The shell without windows
 * takes half the work of a whole browser.
 */
export function findChromium() {
  if (process.env.CHROMIUM) return runnable(process.env.CHROMIUM) ? process.env.CHROMIUM : undefined;
  const whole = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
  const names = ['chromium-headless-shell', ...whole];
  const folders = (process.env.PATH ?? '').split(delimiter);
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(runnable);
}

const missing =
  'no Chromium to be had. Install it (on Debian: apt-get install chromium-headless-shell) or set CHROMIUM to its path.';

export async function ensureChromium() {
  if (findChromium()) return;
  await step('Installing Chromium', async () => {
    if (process.env.CHROMIUM || process.getuid?.() !== 0) throw new Stop(missing);
    const install = (browser) =>
      run('apt-get', ['install', '-y', '--no-install-recommends', browser, 'fonts-noto-color-emoji'], {
        quiet: true,
        failure: missing,
        env: { DEBIAN_FRONTEND: 'noninteractive' },
      });
    await run('apt-get', ['update'], { quiet: true, failure: missing });
    // Not every system has the shell as a package of its own.
    await install('chromium-headless-shell').catch(() => install('chromium'));
    if (!findChromium()) throw new Stop(missing);
  });
}

const newest = (path) => {
  const found = statSync(path);
  if (!found.isDirectory()) return found.mtimeMs;
  return Math.max(found.mtimeMs, ...readdirSync(path).map((name) => newest(join(path, name))));
};

/** The app as a browser loads it. */
export const buildWeb = () =>
  build('the app', '.', 'web', [
    'src',
    'assets',
    'public',
    'app.config.ts',
    'metro.config.js',
    'package-lock.json',
  ]);

/**
 * Builds a project for browsers into a folder of `dist`, unless it is there already and no source is newer.
 * Answers where it is.
 */
export async function build(name, project, folder, sources) {
  const out = join(root, 'dist', folder);
  const mark = join(out, '.built');
  const began = Date.now();
  const changed = Math.max(
    ...sources
      .map((source) => join(root, source))
      .filter(existsSync)
      .map(newest),
  );
  if (existsSync(mark) && Number(readFileSync(mark, 'utf8')) > changed) return out;
  await step(`Building ${name}`, async () => {
    // Built aside and put in place at once: whoever uses the old one meanwhile never finds half of it.
    const made = `${out}-${process.pid}`;
    try {
      await tool('expo', ['export', '--platform', 'web', '--output-dir', made, project], {
        quiet: true,
        env: { CI: '1', EXPO_OFFLINE: '1' },
      });
      writeFileSync(join(made, '.built'), String(began));
      rmSync(out, { recursive: true, force: true });
      renameSync(made, out);
    } finally {
      rmSync(made, { recursive: true, force: true });
    }
  });
  return out;
}
