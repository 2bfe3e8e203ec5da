import { useEffect } from 'react';

const waiting = { count: 0 };
const unsent = { count: 0 };

/** Says that something is here which a new start of the app would lose, such as picked files. */
export function useUnfinished(waits: boolean): void {
  useCounted(waiting, waits);
}

/** Says the same until `work` has ended. */
export async function unfinishedUntil<T>(work: Promise<T>): Promise<T> {
  waiting.count += 1;
  try {
    return await work;
  } finally {
    waiting.count -= 1;
  }
}

export function isUnfinished(): boolean {
  return waiting.count > 0;
}

/** Says the same of what was picked or recorded and not sent. That is lost also when its screen closes. */
export function useUnsent(waits: boolean): void {
  useUnfinished(waits);
  useCounted(unsent, waits);
}

export function isUnsent(): boolean {
  return unsent.count > 0;
}

function useCounted(things: { count: number }, one: boolean): void {
  useEffect(() => {
    if (!one) return;
    things.count += 1;
    return () => {
      things.count -= 1;
    };
  }, [things, one]);
}
