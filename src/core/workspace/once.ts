import { isRefusal } from './retry';

/** For how long the same counts as another try. Later somebody means it once more. */
const SAME_TRY = 5 * 60_000;

interface Making<Found, Made> {
  /** Such things as the phone knows to be there. Without them none is taken for this one: rather twice than never. */
  known: readonly { id: string }[] | undefined;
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
  let unanswered: { before: ReadonlySet<string>; until: number } | undefined;

  return async <Found extends { id: string }, Made>(making: Making<Found, Made>): Promise<Found | Made> => {
    const tried = unanswered && Date.now() < unanswered.until ? unanswered : undefined;
    const before = tried?.before ?? (making.known && new Set(making.known.map(({ id }) => id)));
    const found = tried && (await making.look()).find(({ id }) => !tried.before.has(id));
    try {
      const made = found ?? (await making.make());
      unanswered = undefined;
      return made;
    } catch (error) {
      if (!isRefusal(error)) unanswered = before && { before, until: Date.now() + SAME_TRY };
      throw error;
    }
  };
}
