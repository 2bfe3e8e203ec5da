/** Small bell-like sounds, worked out sample by sample: the same notes always give the same file. */

const RATE = 22050;

/** The frequency of a note by its distance in semitones from the A above middle C. */
export const pitch = (semitones) => 440 * 2 ** (semitones / 12);

/**
 * Mixes notes into a mono 16-bit WAV file. Each begins `at` a time and has a `length`, both in seconds, and is
 * `loud` from 0 to 1. Its `partials` are [multiple, share, decay]: a higher decay dies away sooner.
 */
export function wav(notes) {
  const seconds = Math.max(...notes.map(({ at, length }) => at + length));
  const mix = new Float64Array(Math.ceil(seconds * RATE));
  for (const each of notes) add(mix, each);
  const peak = mix.reduce((highest, value) => Math.max(highest, Math.abs(value)), 0);
  const data = Buffer.alloc(mix.length * 2);
  mix.forEach((value, index) => {
    data.writeInt16LE(Math.round((value / peak) * 0.8 * 32767), index * 2);
  });
  return Buffer.concat([header(data.length), data]);
}

function add(mix, { at, frequency, length, loud, partials }) {
  const first = Math.round(at * RATE);
  const count = Math.min(Math.round(length * RATE), mix.length - first);
  for (let index = 0; index < count; index++) {
    const time = index / RATE;
    // The end fades to nothing, or the speaker clicks.
    const shape = Math.min(1, time / 0.004) * Math.min(1, (length - time) / 0.02);
    let value = 0;
    for (const [multiple, share, decay] of partials) {
      value += share * Math.exp(-decay * time) * Math.sin(2 * Math.PI * frequency * multiple * time);
    }
    mix[first + index] += loud * shape * value;
  }
}

function header(length) {
  const bytes = Buffer.alloc(44);
  bytes.write('RIFF', 0);
  bytes.writeUInt32LE(36 + length, 4);
  bytes.write('WAVEfmt ', 8);
  bytes.writeUInt32LE(16, 16);
  bytes.writeUInt16LE(1, 20);
  bytes.writeUInt16LE(1, 22);
  bytes.writeUInt32LE(RATE, 24);
  bytes.writeUInt32LE(RATE * 2, 28);
  bytes.writeUInt16LE(2, 32);
  bytes.writeUInt16LE(16, 34);
  bytes.write('data', 36);
  bytes.writeUInt32LE(length, 40);
  return bytes;
}
