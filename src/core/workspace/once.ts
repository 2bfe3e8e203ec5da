import { isRefusal } from './retry';

interface Making<Found, Made> {
  /** Such things as the phone knows to be there. */
  known: readonly { id: string }[];
  /** Loads those that are there by now and say what this one is to say. */
  look: () => Promise<readonly Found[]>;
  make: () => Promise<Made>;
}

export type Once = ReturnType<typeof createOnce>;

/**
 * Makes what a second try would make twice, since the server knows no ids of the phone's: after a try without an
 * answer, the next one first looks whether the server has made it all the same.
 */
export function createOnce() {
  /** What was there before the first try that got no answer. */
  let before: ReadonlySet<string> | undefined;

  return async <Found extends { id: string }, Made>(making: Making<Found, Made>): Promise<Found | Made> => {
    const old = before ?? new Set(making.known.map(({ id }) => id));
    const found = before && (await making.look()).find(({ id }) => !old.has(id));
    try {
      const made = found ?? (await making.make());
      before = undefined;
      return made;
    } catch (error) {
      if (!isRefusal(error)) before = old;
      throw error;
    }
  };
}
