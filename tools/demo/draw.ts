/*
 * Turns SVG and HTML markup into the demo's files by loading it into a Chromium page and
 * photographing or printing that page. The names on the command line choose what is drawn, and
 * each piece goes through one shared page, strictly one after the other, because every drawing
 * replaces the page's content. Pictures are then reduced to a palette by ffmpeg, and the film is
 * drawn as single frames that ffmpeg joins.
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, renameSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, type Page } from '@playwright/test';
import { findChromium } from '../setup.mjs';
import { root } from '../steps.mjs';
import { portrait, WITH_PHOTO } from './people';
import { crossing, PICTURES, SIGNS } from './pictures';

/**
 * Draws what the demo team shares into `server/seed/files`: faces, pictures, a report and a film. Run it after
 * changing one: npx tsx tools/demo/draw.ts [names]. It needs ffmpeg.
 */

const files = join(root, 'server', 'seed', 'files');
/**
 * Put into the page as base64, because markup given to setContent has no folder of its own from
 * which a font file could be found.
 */
const font = readFileSync(
  join(root, 'node_modules/@fontsource-variable/roboto/files/roboto-latin-wght-normal.woff2'),
).toString('base64');
const STYLE = `<style>@font-face { font-family: Roboto; font-weight: 100 900; src: url(data:font/woff2;base64,${font}) }
  body { margin: 0; font-family: Roboto } svg { display: block }</style>`;

/**
 * The svg has a viewBox but no size, so it fills the width and takes its height from the
 * proportions: 720 by 480 at a width of 900 becomes 600 high. Width and height must keep that
 * ratio, or the screenshot cuts something off or leaves an empty strip.
 */
async function draw(page: Page, drawing: string, path: string, width: number, height = width) {
  await page.setViewportSize({ width, height });
  await page.setContent(STYLE + drawing);
  // Without this wait the screenshot could catch the text in a fallback font.
  await page.evaluate('document.fonts.ready');
  await page.screenshot({ path, omitBackground: true });
}

/** Drawings need few colours, and a third of the bytes with them. */
function shrink(path: string) {
  const few = 'split[a][b];[a]palettegen=max_colors=255[few];[b][few]paletteuse=dither=sierra2_4a';
  const small = `${path}.small.png`;
  // ffmpeg can't write to the file it is reading, so the result goes beside it and replaces it
  // afterwards. If ffmpeg fails, this throws and the full picture stays.
  execFileSync('ffmpeg', ['-v', 'error', '-y', '-i', path, '-vf', few, small]);
  renameSync(small, path);
}

const picture = (inside: string) => `<svg viewBox="0 0 720 480">${inside}</svg>`;

/** Four seconds in which the ferry crosses. */
async function film(page: Page) {
  const frames = mkdtempSync(join(tmpdir(), 'crossing-'));
  // 60 frames at 15 a second make the four seconds; the last one shows 59/60 of the way.
  for (let frame = 0; frame < 60; frame++) {
    const name = `${String(frame).padStart(2, '0')}.png`;
    // Cuts the field to 16:9 to suit 640 by 360: 40 units go at the top and 35 at the bottom.
    const wide = picture(crossing(frame / 60)).replace('0 0 720 480', '0 40 720 405');
    await draw(page, wide, join(frames, name), 640, 360);
  }
  const encode = '-c:v libvpx -b:v 300k -crf 30 -pix_fmt yuv420p -y'.split(' ');
  execFileSync('ffmpeg', [
    ...['-v', 'error', '-framerate', '15', '-i', join(frames, '%02d.png')],
    ...encode,
    join(files, 'crossing.webm'),
  ]);
  rmSync(frames, { recursive: true });
}

const REPORT = `<style>body { margin: 60px 70px; color: #17323a; font-size: 17px; line-height: 1.5 } h1 { font-size: 40px; line-height: 1.1 }
    table { width: 100%; margin: 24px 0; border-collapse: collapse } td, th { padding: 8px 0; border-bottom: 1px solid #d5dad5; text-align: left }</style>
  <h1>People don’t mind waiting.<br>They mind not knowing.</h1>
  <p>We looked at a year of crossings on ten lines, and at what passengers wrote to us after each of them.</p>
  <table><tr><th>The boat was late by</th><th>Letters without a notice</th><th>Letters with one</th></tr>
    <tr><td>5 to 10 minutes</td><td>14 in 1,000</td><td>2 in 1,000</td></tr><tr><td>10 to 20 minutes</td><td>31 in 1,000</td><td>5 in 1,000</td></tr>
    <tr><td>more than 20 minutes</td><td>58 in 1,000</td><td>17 in 1,000</td></tr></table>
  <p>A notice within a minute does more for a passenger than a boat that is five minutes faster.</p><p>Farid Haddad, Harbor Studio</p>`;

async function report(page: Page) {
  await page.setContent(STYLE + REPORT);
  await page.pdf({ path: join(files, 'waiting-times.pdf'), format: 'A4' });
}

async function all() {
  const named = process.argv.slice(2);
  // No names means everything. "film" makes the moving crossing, "crossing" the still picture.
  const wanted = (name: string) => named.length === 0 || named.includes(name);
  mkdirSync(files, { recursive: true });
  const browser = await chromium.launch({ executablePath: findChromium() });
  const page = await browser.newPage();
  for (const handle of WITH_PHOTO.filter(wanted)) {
    await draw(page, portrait(handle), join(files, `face-${handle}.png`), 240);
  }
  for (const [name, inside] of Object.entries(PICTURES)) {
    const path = join(files, `${name}.png`);
    if (!wanted(name)) continue;
    await draw(page, picture(inside), path, 900, 600);
    shrink(path);
  }
  for (const [name, inside] of Object.entries(SIGNS)) {
    if (wanted(name)) {
      await draw(page, `<svg viewBox="0 0 100 100">${inside}</svg>`, join(files, `${name}.png`), 128);
    }
  }
  if (wanted('report')) await report(page);
  if (wanted('film')) await film(page);
  await browser.close();
}

all();
