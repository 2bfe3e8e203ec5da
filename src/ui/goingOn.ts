/** How often the person went on: to another screen, into a sheet, or to typing. */
let steps = 0;

/** For the shared pieces that people go on by. */
export function goneOn(): void {
  steps += 1;
}

/** Notes where the person is, and tells later whether they are still there. */
export function placeNow(): () => boolean {
  const before = steps;
  return () => steps === before;
}

/**
 * The way to open what has to be waited for: a screen, a sheet of the system, a page of another site. Whoever has gone
 * on meanwhile isn't taken away from there. Answers whether it opened.
 */
export async function openAfter<T>(wait: Promise<T>, open: (outcome: T) => unknown): Promise<boolean> {
  const stillHere = placeNow();
  const outcome = await wait;
  if (!stillHere()) return false;
  await open(outcome);
  return true;
}
