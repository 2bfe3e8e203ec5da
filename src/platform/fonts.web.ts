import emojiRanges from '@fontsource/noto-color-emoji/unicode.json';
import serifRanges from '@fontsource-variable/noto-serif/unicode.json';
import sansRanges from '@fontsource-variable/roboto/unicode.json';
import monoRanges from '@fontsource-variable/roboto-mono/unicode.json';
import { Asset } from 'expo-asset';

/** The bundler's way to bring a folder's files along. */
type Folder = (folder: string, deep: boolean, names: RegExp) => (path: string) => number;

// Several libraries say what `require` is, each in its own words.
declare global {
  interface NodeRequire {
    context: Folder;
  }
  namespace NodeJS {
    interface Require {
      context: Folder;
    }
  }
}

/** Fonts that few texts need come later, so that they don't delay the first screen. */
const AFTER_START = 500;

/** Texts look as on a phone, whatever the machine has installed. */
const sans = require.context('../../node_modules/@fontsource-variable/roboto/files', false, /-wght-/);
const serif = require.context('../../node_modules/@fontsource-variable/noto-serif/files', false, /-wght-/);
const mono = require.context('../../node_modules/@fontsource-variable/roboto-mono/files', false, /-wght-/);

addText('Roboto', './roboto', sans, sansRanges);
addText('Noto Serif', './noto-serif', serif, serifRanges);
addText('Roboto Mono', './roboto-mono', mono, monoRanges);

/** A font comes as one file for each script, fetched once the page shows a letter of it. */
function addText(
  family: string,
  name: string,
  files: (path: string) => number,
  { symbols: _, ...ranges }: Partial<Record<string, string>>,
): void {
  // The symbols stay out: their range takes in emoji.
  for (const [script, unicodeRange] of Object.entries(ranges)) {
    for (const style of ['normal', 'italic']) {
      const add = () => {
        const source = address(files(`${name}-${script}-wght-${style}.woff2`));
        const face = new FontFace(family, source, { unicodeRange, style, weight: '100 900' });
        document.fonts.add(face);
        return face;
      };
      // Nearly every text needs these: they shouldn't come only after it was laid out.
      if (script === 'latin' && style === 'normal') {
        const face = add();
        face.load().catch(() => {});
      } else {
        setTimeout(add, AFTER_START);
      }
    }
  }
}

/** Not every browser's machine has emoji of its own; only then this font is fetched. */
const EMOJI = 'Wickloft Emoji';
const emoji = require('@fontsource/noto-color-emoji/files/noto-color-emoji-emoji-400-normal.woff2');
const installed = ['Apple Color Emoji', 'Segoe UI Emoji', 'Noto Color Emoji'].map(
  (name) => `local("${name}")`,
);
setTimeout(() => {
  // "↔" stands between names, so it's drawn as a letter and not as an emoji.
  const unicodeRange = Object.values(emojiRanges).join(',').replaceAll('U+2194-', 'U+2195-');
  document.fonts.add(new FontFace(EMOJI, [...installed, address(emoji)].join(', '), { unicodeRange }));
}, AFTER_START);

function address(file: number): string {
  return `url("${Asset.fromModule(file).uri}")`;
}

/** The families that texts are set in. The emoji font draws digits too, so it comes after the letters. */
export const families = {
  sans: `Roboto, "${EMOJI}", sans-serif`,
  serif: `"Noto Serif", "${EMOJI}", serif`,
  mono: `"Roboto Mono", "${EMOJI}", monospace`,
};
