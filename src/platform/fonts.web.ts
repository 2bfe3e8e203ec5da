import ranges from '@fontsource/noto-color-emoji/unicode.json';
import { Asset } from 'expo-asset';

/** Not every browser's machine has emoji of its own; only then this font is fetched. */
const EMOJI = 'Wickloft Emoji';
const file = require('@fontsource/noto-color-emoji/files/noto-color-emoji-emoji-400-normal.woff2');
const installed = ['Apple Color Emoji', 'Segoe UI Emoji', 'Noto Color Emoji'].map(
  (name) => `local("${name}")`,
);
const source = [...installed, `url("${Asset.fromModule(file).uri}")`].join(', ');
const unicodeRange = Object.values(ranges).join(',');
document.fonts.add(new FontFace(EMOJI, source, { unicodeRange }));

/** The families that texts are set in. */
export const families = {
  sans: `-apple-system, BlinkMacSystemFont, "Segoe UI", Roboto, Helvetica, Arial, "${EMOJI}", sans-serif`,
  serif: `serif, "${EMOJI}"`,
  mono: `monospace, "${EMOJI}"`,
};
