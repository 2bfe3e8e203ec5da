/**
 * After a change that failed, what is shown is loaded again: somebody else was faster, or it was done and only its
 * answer got lost.
 */
export function orRenew<T>(change: Promise<T>, renew: () => unknown): Promise<T> {
  change.catch(() => renew());
  return change;
}
