import { readdirSync, readFileSync } from 'node:fs';
import { join, posix, relative } from 'node:path';
import { root, Stop } from './steps.mjs';

/** The folders of `src`, from the ground up. Each may use those before it. What isn't named is a feature. */
const LAYERS = ['platform', 'core', 'ui', 'features', 'shell', 'routes'];

/** Features use each other's files by name, but for these: the first knows nothing of the second. */
const APART = [['composer', 'conversations']];

const IMPORT = /(?:from|import|import\(|require\()\s*'((?:#|\.\.?)\/[^']+)'/g;

const folderOf = (path) => path.split('/')[0];
const layerOf = (folder) => LAYERS.indexOf(LAYERS.includes(folder) ? folder : 'features');

/** Imports go down only, or else a change could reach anything. */
export function checkLayers() {
  const wrong = [];
  for (const file of readdirSync(join(root, 'src'), { recursive: true })) {
    const path = file.replaceAll('\\', '/');
    if (!/\/.*\.tsx?$/.test(path)) continue;
    const from = folderOf(path);
    for (const [, name] of readFileSync(join(root, 'src', file), 'utf8').matchAll(IMPORT)) {
      const to = folderOf(name.startsWith('#') ? name.slice(2) : posix.join(posix.dirname(path), name));
      if (to === '..') continue;
      const apart = APART.some(([one, other]) => from === one && to === other);
      if (apart || layerOf(to) > layerOf(from)) {
        wrong.push(`${relative(root, join(root, 'src', file))}: ${from} doesn't look at ${to} (${name})`);
      }
    }
  }
  if (wrong.length > 0) throw new Stop(`these imports go up\n  ${wrong.join('\n  ')}`);
}
