/** Writes the notification sounds to `assets/sounds`. Run it after changing one: node tools/sounds/make.mjs */

import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../steps.mjs';
import { pitch, wav } from './synth.mjs';

/** A struck wooden bar, a small bell, and a soft horn. */
const WOOD = [
  [1, 1, 9],
  [3.9, 0.22, 26],
  [9.2, 0.05, 60],
];
const BELL = [
  [1, 1, 5],
  [2, 0.35, 8],
  [3.01, 0.18, 12],
  [5.4, 0.07, 22],
];
const HORN = [
  [1, 1, 3.2],
  [2, 0.4, 4],
  [3, 0.16, 6],
];

/** Notes as [at, semitones, length, loud]. */
const play = (partials, notes) =>
  notes.map(([at, semitones, length, loud]) => ({ at, frequency: pitch(semitones), length, loud, partials }));

const sounds = {
  // One tap: the most frequent of them is the least of them.
  message: play(WOOD, [
    [0, 7, 0.3, 0.7],
    [0.07, 12, 0.4, 1],
  ]),
  // Two bright steps up: somebody means you.
  mention: play(BELL, [
    [0, 10, 0.35, 0.8],
    [0.12, 17, 0.6, 1],
  ]),
  // A quick run with a sparkle at its end.
  agent: play(BELL, [
    [0, 3, 0.25, 0.6],
    [0.08, 10, 0.25, 0.7],
    [0.16, 15, 0.3, 0.8],
    [0.24, 22, 0.55, 1],
  ]),
  // A question: two notes that don't come to rest.
  needs_you: play(HORN, [
    [0, 0, 0.3, 0.9],
    [0.2, 5, 0.28, 1],
    [0.42, 5, 0.5, 0.9],
  ]),
  // Down, low and short.
  error: play(WOOD, [
    [0, -2, 0.3, 1],
    [0.14, -9, 0.5, 1],
  ]),
  // Rings twice, as a call does.
  huddle_ring: play(
    HORN,
    [0, 0.85].flatMap((ring) => [
      [ring, 3, 0.3, 0.8],
      [ring + 0.15, 10, 0.3, 0.9],
      [ring + 0.3, 7, 0.5, 1],
    ]),
  ),
};

const folder = join(root, 'assets', 'sounds');
mkdirSync(folder, { recursive: true });
for (const [name, notes] of Object.entries(sounds)) writeFileSync(join(folder, `${name}.wav`), wav(notes));
