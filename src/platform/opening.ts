/** How long a slow phone may take to cover what was tapped with what that opens. */
const COVERING_MS = 1000;

let opening: string | undefined;
let forgetting: ReturnType<typeof setTimeout>;

/** Whether a tap is the second one for the same: it may come before anything covers what was tapped. */
export function isOpening(what: string): boolean {
  if (what === opening) return true;
  opening = what;
  // By a timer and not by the clock: a tap that came while a slow phone drew the screen is heard before it.
  clearTimeout(forgetting);
  forgetting = setTimeout(forgetOpening, COVERING_MS);
  return false;
}

/** For who has come back from it: the next tap is no second one, however soon it comes. */
export function forgetOpening(): void {
  opening = undefined;
}
