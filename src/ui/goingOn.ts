/** How often the person went on: to another screen, into a sheet, or to typing. */
let steps = 0;

/**
 * Notes that the person has opened a screen or sheet, or begun to type: what comes late mustn't open over that.
 */
export function goneOn(): void {
  steps += 1;
}

/** Notes where the person is, and tells later whether they are still there. */
export function placeNow(): () => boolean {
  const before = steps;
  return () => steps === before;
}

/**
 * Opens something after a wait, such as a screen or a page of another site, unless the person has gone on
 * meanwhile. Answers whether it opened.
 */
export async function openAfter<T>(wait: Promise<T>, open: (outcome: T) => unknown): Promise<boolean> {
  const stillHere = placeNow();
  const outcome = await wait;
  if (!stillHere()) return false;
  await open(outcome);
  return true;
}
