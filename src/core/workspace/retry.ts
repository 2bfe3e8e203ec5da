import { ApiError } from '#/core/server/request';

/** How long after a failure the same is asked for again: a connection that stands gives no other occasion. */
export const RETRY_DELAY = 10_000;

/** After this long nobody waits for a load any more: a dead connection may hold it for minutes. */
export const SLOW = 10_000;

/** Does something again a while after it failed. */
export function createRetry(again: () => unknown) {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const cancel = () => clearTimeout(timer);
  return {
    cancel,
    later(delay = RETRY_DELAY): void {
      cancel();
      timer = setTimeout(again, delay);
    },
  };
}

/** A server that says no would only say it again. */
export function isRefusal(failure: unknown): boolean {
  return failure instanceof ApiError && failure.status >= 400 && failure.status < 500;
}
