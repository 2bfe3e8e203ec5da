import { useEffect } from 'react';

const waiting = createCount();
const unsent = createCount();

/** Says that something is here which a new start of the app would lose, such as picked files. */
export function useUnfinished(waits: boolean): void {
  useCounted(waiting, waits);
}

/** Says the same until `work` has ended. */
export async function unfinishedUntil<T>(work: Promise<T>): Promise<T> {
  const end = waiting.add();
  try {
    return await work;
  } finally {
    end();
  }
}

export const isUnfinished = waiting.some;

/** Says the same of what was picked or recorded and not sent. That is also lost when its screen closes. */
export function useUnsent(waits: boolean): void {
  useUnfinished(waits);
  useCounted(unsent, waits);
}

export const isUnsent = unsent.some;

function createCount() {
  let count = 0;
  return {
    some: () => count > 0,
    /** Returns what takes it away again. */
    add() {
      count += 1;
      return () => {
        count -= 1;
      };
    },
  };
}

function useCounted(things: ReturnType<typeof createCount>, one: boolean): void {
  useEffect(() => (one ? things.add() : undefined), [things, one]);
}
