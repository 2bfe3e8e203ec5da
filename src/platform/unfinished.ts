import { useEffect } from 'react';

let waiting = 0;

/** Says that something is here which a new start of the app would lose, such as picked files. */
export function useUnfinished(waits: boolean): void {
  useEffect(() => {
    if (!waits) return;
    waiting += 1;
    return () => {
      waiting -= 1;
    };
  }, [waits]);
}

/** The same until this has ended. */
export async function unfinishedUntil<T>(work: Promise<T>): Promise<T> {
  waiting += 1;
  try {
    return await work;
  } finally {
    waiting -= 1;
  }
}

export function isUnfinished(): boolean {
  return waiting > 0;
}
