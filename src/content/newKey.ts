let last = 0;

/** Tells apart what is answered while the app runs. No two answers share one, wherever they are kept. */
export function newKey(): number {
  last += 1;
  return last;
}
