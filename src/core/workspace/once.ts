import { isUndone } from './retry';

/** For how long the same counts as another try. Later somebody means it once more. */
export const SAME_TRY = 5 * 60_000;

interface Asking {
  /**
   * What is asked for: only the same, and soon, is another try. Absent in a form that makes one thing and closes,
   * since there each press is for that.
   */
  asked?: string;
}

interface Doing<Note, Done> extends Asking {
  /** What tells this try's work from others later. */
  note: Note;
  /**
   * Looks for what was done, by the notes of all tries that got no answer, the first one's first. `failedAt` is when the
   * last try failed, whatever became of it.
   */
  look: (notes: readonly Note[], failedAt: number) => Promise<Done | undefined>;
  make: () => Promise<Done>;
}

/**
 * Does what a second try would do twice, since the server knows no ids of the phone's: after a try without an answer,
 * the next one first looks whether the server has done it all the same.
 */
export function createTries<Note>() {
  const unanswered = new Map<string | undefined, { notes: readonly Note[]; failedAt: number }>();

  return async <Done>({ asked, note, look, make }: Doing<Note, Done>): Promise<Done> => {
    const tried = unanswered.get(asked);
    const same = tried && (asked === undefined || Date.now() < tried.failedAt + SAME_TRY) ? tried : undefined;
    let notes = same?.notes ?? [];
    try {
      const done = (same && (await look(notes, same.failedAt))) ?? (await make());
      unanswered.delete(asked);
      return done;
    } catch (error) {
      if (!isUndone(error)) notes = [...notes, note];
      // Whoever goes on trying still means the same.
      if (notes.length > 0) unanswered.set(asked, { notes, failedAt: Date.now() });
      throw error;
    }
  };
}

interface Making<Found, Made> extends Asking {
  /** Such things as the phone knows to be there. Without them none is taken for this one: rather twice than never. */
  known: Iterable<{ id: string }> | undefined;
  /** Loads those that are there by now and say what this one is to say. */
  look: () => Promise<readonly Found[]>;
  make: () => Promise<Made>;
}

/** The same for things with ids: one that wasn't there before the first try is what that has made. */
export function createOnce() {
  const once = createTries<ReadonlySet<string> | undefined>();

  return <Found extends { id: string }, Made>({ asked, known, look, make }: Making<Found, Made>) =>
    once<Found | Made>({
      asked,
      note: known && new Set(Array.from(known, ({ id }) => id)),
      look: async (notes) => {
        const before = notes.find(Boolean);
        return before && (await look()).find(({ id }) => !before.has(id));
      },
      make,
    });
}
