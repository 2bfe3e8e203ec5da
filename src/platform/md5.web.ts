/*
 * Computes MD5 in script: the content is padded to whole blocks of 64 bytes, each block is mixed
 * in order into four shared words of state, and these are written out as digits.
 */
import { hexadecimal } from './hexadecimal';

/** Browsers compute every hash but this one. */

const SHIFTS = [7, 12, 17, 22, 5, 9, 14, 20, 4, 11, 16, 23, 6, 10, 15, 21];
const SINES = Array.from({ length: 64 }, (_, step) => Math.floor(Math.abs(Math.sin(step + 1)) * 2 ** 32) | 0);

/** The MD5 hash in lower-case hexadecimal digits. */
export function md5(content: Uint8Array): string {
  // The 9 are the 0x80 mark and eight bytes for the length in bits: 55 bytes still fit into 64,
  // while 56 need 128.
  const padded = new Uint8Array(Math.ceil((content.length + 9) / 64) * 64);
  padded.set(content);
  padded[content.length] = 0x80;
  const view = new DataView(padded.buffer);
  view.setBigUint64(padded.length - 8, BigInt(content.length) * 8n, true);

  const state = new Int32Array([0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476]);
  for (let block = 0; block < padded.length; block += 64) mix(state, view, block);
  const digest = new DataView(new ArrayBuffer(16));
  state.forEach((word, index) => {
    digest.setInt32(index * 4, word, true);
  });
  return hexadecimal(new Uint8Array(digest.buffer));
}

function mix(state: Int32Array, view: DataView, block: number): void {
  let [a = 0, b = 0, c = 0, d = 0] = state;
  for (let step = 0; step < 64; step += 1) {
    const round = step >> 4;
    const [mixed, word] =
      round === 0
        ? [(b & c) | (~b & d), step]
        : round === 1
          ? [(d & b) | (~d & c), 5 * step + 1]
          : round === 2
            ? [b ^ c ^ d, 3 * step + 5]
            : [c ^ (b | ~d), 7 * step];
    // The sum is cut to 32 bits before the shifts, which rotate it to the left.
    const sum = (a + mixed + (SINES[step] ?? 0) + view.getInt32(block + (word % 16) * 4, true)) | 0;
    const shift = SHIFTS[round * 4 + (step % 4)] ?? 0;
    [a, d, c, b] = [d, c, b, (b + ((sum << shift) | (sum >>> (32 - shift)))) | 0];
  }
  [a, b, c, d].forEach((word, index) => {
    // The typed array wraps this sum to 32 bits by itself.
    state[index] = (state[index] ?? 0) + word;
  });
}
