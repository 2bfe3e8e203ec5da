import type { Abort } from './server/request';

/** Fails when an answer takes too long, and ends the call, so that the call does nothing later. */
export function inTime<T>(answer: Promise<T>, patience: number, abort: Abort = {}): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => {
      abort.cancel?.();
      reject();
    }, patience);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
