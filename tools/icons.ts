import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { chromium } from '@playwright/test';
import { AGENT_PATH } from '../src/ui/agentPath';
import { palette } from '../src/ui/tokens';
import { findChromium } from './setup.mjs';
import { root } from './steps.mjs';

/** Draws the app's icons from the agent mark into `assets/icons`. Run it after changing one: npx tsx tools/icons.ts */

interface Picture {
  /** Pixels of each side. */
  size: number;
  /** How much of the width the mark takes. */
  share: number;
  ink: string;
  background?: string;
}

const pictures: Record<string, Picture> = {
  icon: { size: 1024, share: 0.56, ink: palette.ink950, background: palette.signal400 },
  // Launchers cut these two to a shape of their own, which leaves the middle two thirds.
  'adaptive-foreground': { size: 1024, share: 0.37, ink: palette.ink950 },
  'adaptive-monochrome': { size: 1024, share: 0.37, ink: '#FFFFFF' },
  // The system paints over everything that isn't transparent.
  notification: { size: 96, share: 0.84, ink: '#FFFFFF' },
  splash: { size: 1024, share: 0.5, ink: palette.signal400 },
};

// The mark's own bounds on its 24 by 24 grid.
const MARK = { left: 2, top: 3.5, width: 20, height: 18 };

function drawing({ size, share, ink, background = 'transparent' }: Picture): string {
  const scale = (size * share) / MARK.width;
  const left = (size - MARK.width * scale) / 2 - MARK.left * scale;
  const top = (size - MARK.height * scale) / 2 - MARK.top * scale;
  return `<body style="margin:0"><svg width="${size}" height="${size}" style="display:block;background:${background}">
    <path d="${AGENT_PATH}" fill="${ink}" fill-rule="evenodd" transform="translate(${left} ${top}) scale(${scale})"/>
  </svg>`;
}

async function draw() {
  const folder = join(root, 'assets', 'icons');
  mkdirSync(folder, { recursive: true });
  const browser = await chromium.launch({ executablePath: findChromium() });
  for (const [name, picture] of Object.entries(pictures)) {
    const viewport = { width: picture.size, height: picture.size };
    const page = await browser.newPage({ viewport, deviceScaleFactor: 1 });
    await page.setContent(drawing(picture));
    await page.screenshot({ path: join(folder, `${name}.png`), omitBackground: true });
  }
  await browser.close();
}

draw();
