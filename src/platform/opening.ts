/** How long a slow phone may take until the screen that a tap opens covers what was tapped. */
const COVERING_MS = 1000;

let opening: string | undefined;
let forgetting: ReturnType<typeof setTimeout>;

/** Whether the same is opening already: a second tap may come before a new screen covers what was tapped. */
export function isOpening(what: string): boolean {
  if (what === opening) return true;
  opening = what;
  // A timer and not the clock: taps made while a slow phone draws are heard late, but before the timer.
  clearTimeout(forgetting);
  forgetting = setTimeout(forgetOpening, COVERING_MS);
  return false;
}

/** Called when the person is back from what they opened: their next tap is meant, however soon it comes. */
export function forgetOpening(): void {
  opening = undefined;
}
