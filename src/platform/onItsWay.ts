/** A tap that comes so soon after something new has appeared was meant for what stood there before. */
export const ON_ITS_WAY_MS = 500;

/** Whoever taps on faster than this doesn't look in between. */
export const UNSEEING_MS = 300;

/** Phones have it too, but their types leave it out. */
declare const performance: { now(): number };

// Not 0: in a browser the clock of touches begins there with each page, and the first taps would follow an answer.
let answer = { made: -Infinity, heard: -Infinity };

/**
 * When a question of the system last went, and left what lay behind it under the finger: `made` by the clock of
 * touches, `heard` by that of the app.
 */
export const lastAnswer = () => answer;

export function noteAnswer(): void {
  answer = { made: performance.now(), heard: Date.now() };
}
