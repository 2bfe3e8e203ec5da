import { ApiError } from '#/core/server/request';

/** How long after a failure the phone asks again: while the connection stands, nothing else makes it ask. */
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

/** With these the server says "later": it took too long to read the call, or had too many at once. */
const LATER = [408, 429];

/** The server says no, and would only say it again. */
export function isRefusal(failure: unknown): failure is ApiError {
  return isNo(failure) && !LATER.includes(failure.status) && !(failure.status === 404 && failure.foreign);
}

/** Whether the server has surely not done what it was asked for. */
export function isUndone(failure: unknown): failure is ApiError {
  return isNo(failure) && failure.status !== 408;
}

/** Whether the server may have done what it was asked for all the same. */
export function isUnheard(failure: unknown): failure is ApiError {
  return failure instanceof ApiError && !isUndone(failure);
}

/** The server itself says that something doesn't exist, or isn't for this person. */
export function isGone(failure: unknown): failure is ApiError {
  return failure instanceof ApiError && !failure.foreign && [403, 404, 410].includes(failure.status);
}

function isNo(failure: unknown): failure is ApiError {
  return failure instanceof ApiError && failure.status >= 400 && failure.status < 500;
}
