/** How long after a failure the same is asked for again: a connection that stands gives no other occasion. */
export const RETRY_DELAY = 10_000;

/** Does something again a while after it failed. */
export function createRetry(again: () => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const cancel = () => clearTimeout(timer);
  return {
    cancel,
    later(): void {
      cancel();
      timer = setTimeout(again, RETRY_DELAY);
    },
  };
}
