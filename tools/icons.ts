import { mkdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { chromium } from '@playwright/test';
import { AGENT_PATH } from '../src/ui/agentPath';
import { palette } from '../src/ui/tokens';
import { findChromium } from './setup.mjs';
import { root } from './steps.mjs';

/** Draws the app's icons, those to choose from among them. Run it after changing one: npx tsx tools/icons.ts */

interface Picture {
  /** Pixels of each side. */
  size: number;
  /** How much of the width the mark takes. */
  share: number;
  ink: string;
  background?: string;
  /** A letter in place of the agent mark. */
  letter?: string;
  /** How round the corners are, as a share of the width. */
  round?: number;
}

const pictures: Record<string, Picture> = {
  icon: { size: 1024, share: 0.56, ink: palette.ink950, background: palette.signal400 },
  // Launchers cut these two to a shape of their own, which leaves the middle two thirds.
  'adaptive-foreground': { size: 1024, share: 0.37, ink: palette.ink950 },
  'adaptive-monochrome': { size: 1024, share: 0.37, ink: '#FFFFFF' },
  // The system paints over everything that isn't transparent.
  notification: { size: 96, share: 0.84, ink: '#FFFFFF' },
  splash: { size: 1024, share: 0.5, ink: palette.signal400 },
  'signal-preview': { size: 252, share: 0.56, ink: palette.ink950, background: palette.signal400 },
};

/** Icons to choose from. Their backgrounds also stand among the colours of the app-icon module. */
const choices: Record<string, Pick<Picture, 'ink' | 'background' | 'letter'>> = {
  ink: { ink: palette.signal400, background: palette.ink900 },
  paper: { ink: palette.ink900, background: palette.paper },
  monogram: { ink: palette.signal300, background: palette.signal800, letter: 'W' },
};
const MODULE = '../../modules/app-icon/android/src/main/res/mipmap-xxxhdpi';
for (const [name, look] of Object.entries(choices)) {
  pictures[`${name}-preview`] = { ...look, size: 252, share: 0.56 };
  pictures[`${MODULE}/app_icon_${name}_foreground`] = {
    ...look,
    size: 432,
    share: 0.37,
    background: undefined,
  };
  // For phones whose launchers don't cut icons to shape.
  pictures[`${MODULE}/app_icon_${name}`] = { ...look, size: 192, share: 0.56, round: 0.2 };
}

// The mark's own bounds on its 24 by 24 grid.
const MARK = { left: 2, top: 3.5, width: 20, height: 18 };

const SERIF = '@fontsource-variable/noto-serif/files/noto-serif-latin-wght-normal.woff2';

function drawing({ size, share, ink, background = 'transparent', letter, round = 0 }: Picture): string {
  const look = `display:block;background:${background};border-radius:${round * size}px`;
  return `<body style="margin:0"><svg width="${size}" height="${size}" style="${look}">
    ${letter ? letterOf(letter, size, share, ink) : markOf(size, share, ink)}
  </svg>`;
}

function markOf(size: number, share: number, ink: string): string {
  const scale = (size * share) / MARK.width;
  const left = (size - MARK.width * scale) / 2 - MARK.left * scale;
  const top = (size - MARK.height * scale) / 2 - MARK.top * scale;
  return `<path d="${AGENT_PATH}" fill="${ink}" fill-rule="evenodd" transform="translate(${left} ${top}) scale(${scale})"/>`;
}

function letterOf(letter: string, size: number, share: number, ink: string): string {
  const font = readFileSync(join(root, 'node_modules', SERIF)).toString('base64');
  // Capitals stand on the line and reach up to seven tenths of the font's size.
  const fontSize = size * share;
  return `<style>@font-face { font-family: Serif; src: url(data:font/woff2;base64,${font}) }</style>
    <text x="50%" y="${size / 2 + fontSize * 0.357}" text-anchor="middle" textLength="${size * share}"
      lengthAdjust="spacingAndGlyphs" font-family="Serif" font-size="${fontSize}" fill="${ink}">${letter}</text>`;
}

async function draw() {
  const folder = join(root, 'assets', 'icons');
  const browser = await chromium.launch({ executablePath: findChromium() });
  for (const [name, picture] of Object.entries(pictures)) {
    const viewport = { width: picture.size, height: picture.size };
    const page = await browser.newPage({ viewport, deviceScaleFactor: 1 });
    await page.setContent(drawing(picture));
    await page.evaluate(() => document.fonts.ready);
    const path = join(folder, `${name}.png`);
    mkdirSync(dirname(path), { recursive: true });
    await page.screenshot({ path, omitBackground: true });
  }
  await browser.close();
}

draw();
