/** How long a slow phone may take to cover what was tapped with what that opens. */
const COVERING_MS = 1000;

let opening: string | undefined;
let forgetting: ReturnType<typeof setTimeout>;

/** Whether a tap is the second one for the same: it may come before anything covers what was tapped. */
export function isOpening(what: string): boolean {
  if (what === opening) return true;
  opening = what;
  clearTimeout(forgetting);
  forgetting = setTimeout(() => {
    opening = undefined;
  }, COVERING_MS);
  return false;
}
