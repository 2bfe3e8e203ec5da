import type { Abort } from './server/request';

/** Fails when a connection is dead without saying so, and ends the call: it must do nothing later. */
export function inTime<T>(answer: Promise<T>, patience: number, abort: Abort = {}): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => {
      abort.cancel?.();
      reject();
    }, patience);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
