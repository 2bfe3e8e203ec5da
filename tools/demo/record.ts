/*
 * Each clip starts as a WAV in a scratch folder, the bell from the synthesizer and the speeches
 * from flite, and ends as an MP3 among the seed files. Both kinds pass through `keep`, which
 * encodes, measures and enters the clip in the shared `clips`. The steps run once, top to bottom,
 * on loading, and the list is written last, so a failing command leaves the former `clips.json` in
 * place.
 */
import { execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pitch, wav } from '../sounds/synth.mjs';
import { root } from '../steps.mjs';

/**
 * Records the voice clips of the demo team into `server/seed/files`, and writes down what each says, how
 * long it is and how loud. Needs flite and ffmpeg: npx tsx tools/demo/record.ts
 */

interface Spoken {
  /** Of the speaker's voice, in hertz. */
  tone: number;
  says: string;
}

const SPOKEN: Record<string, Spoken> = {
  'why-the-bell': {
    tone: 200,
    says: 'The captain rings it for everybody who is still running. He always waits for the second ring. Nobody here has ever missed that boat, and nobody has ever told the timetable about it.',
  },
  'boat-home': {
    tone: 172,
    says: 'I am on the boat home from Outer Isles. They liked the three complaints. I think it will be a yes, but let them call us.',
  },
};

/** A bell on deck, struck twice, and twice again. */
const STRIKES = [0.2, 0.75, 2.4, 2.95].map((at) => ({
  at,
  frequency: pitch(5),
  length: 2.6,
  loud: 0.9,
  partials: [
    [1, 1, 1.6],
    [1.51, 0.3, 2.6],
    [2, 0.6, 2.2],
    [2.74, 0.4, 3.6],
    [4.1, 0.2, 7],
  ],
}));

const LEVELS = 64;
/**
 * Used both for resampling and for turning samples into time, so the two must stay in step: 20,000
 * samples are 2500 ms.
 */
const RATE = 8000;

/** The loudness of each part of a recording, from 0 to 100. */
function levelsOf(path: string): { durationMs: number; waveform: number[] } {
  const raw = execFileSync('ffmpeg', [
    ...['-v', 'error', '-i', path, '-ac', '1', '-ar', String(RATE), '-f', 's16le', '-'],
  ]);
  // Views ffmpeg's bytes as 16-bit samples without a copy; the offset counts because a Buffer may
  // begin inside a larger block of memory.
  const samples = new Int16Array(raw.buffer, raw.byteOffset, raw.length >> 1);
  // May be a fraction. Flooring both ends lets neighbours meet without gap or overlap: 20,000
  // samples give 312.5, so the first part is 0 to 311 and the second 312 to 624.
  const part = samples.length / LEVELS;
  const loud = Array.from({ length: LEVELS }, (_, i) => {
    const some = samples.subarray(Math.floor(i * part), Math.floor((i + 1) * part));
    return Math.sqrt(some.reduce((sum, value) => sum + value * value, 0) / some.length);
  });
  const most = Math.max(...loud);
  return {
    durationMs: Math.round((samples.length / RATE) * 1000),
    waveform: loud.map((level) => Math.round((level / most) * 100)),
  };
}

const files = join(root, 'server', 'seed', 'files');
const scratch = mkdtempSync(join(tmpdir(), 'voices-'));
const clips: Record<string, object> = {};

function keep(name: string, recording: string, transcript: string) {
  const path = join(files, `${name}.mp3`);
  const encode = '-af loudnorm=I=-18 -ac 1 -ar 22050 -b:a 40k -map_metadata -1 -y'.split(' ');
  execFileSync('ffmpeg', ['-v', 'error', '-i', recording, ...encode, path]);
  // Measured on the finished MP3, since loudnorm changes the levels.
  clips[`${name}.mp3`] = { transcript, ...levelsOf(path) };
}

const bell = join(scratch, 'bell.wav');
writeFileSync(bell, wav(STRIKES));
keep('last-boat', bell, '(A bell rings.)');
for (const [name, { tone, says }] of Object.entries(SPOKEN)) {
  const spoken = join(scratch, `${name}.wav`);
  const voice = ['-voice', 'slt', '--setf', `int_f0_target_mean=${tone}`, '--setf', 'duration_stretch=1.12'];
  execFileSync('flite', [...voice, '-t', says, '-o', spoken]);
  keep(name, spoken, says);
}
rmSync(scratch, { recursive: true });
writeFileSync(join(files, 'clips.json'), `${JSON.stringify(clips, null, 2)}\n`);
