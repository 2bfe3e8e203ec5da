let last = 0;

/** A new key for each answer or form that comes in: none is used twice while the app runs. */
export function newKey(): number {
  last += 1;
  return last;
}
