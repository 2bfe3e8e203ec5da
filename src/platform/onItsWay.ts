/** A tap that comes so soon after something new has appeared was meant for what stood there before. */
export const ON_ITS_WAY_MS = 500;

/** Whoever taps on faster than this doesn't look in between. */
export const UNSEEING_MS = 300;

let answered = 0;

/** When a question of the system last went, and left what lay behind it under the finger. */
export const lastAnswer = () => answered;

export function noteAnswer(): void {
  answered = Date.now();
}
