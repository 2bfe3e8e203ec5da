import { isUnheard } from './retry';

/** For how long the same counts as another try. Later somebody means it once more. */
export const SAME_TRY = 5 * 60_000;

/** Somebody waits to hear what became of what they sent. */
const LONGEST_LOOK = 5000;

interface Asking<Done> {
  /** All that is asked for: only what is the same to the letter is another try. */
  asked: string;
  /**
   * For what can or must be there only once, like an agent in a room: its name. When it is asked for
   * otherwise than before, `correct` brings what is there up to date, or takes it away and answers nothing:
   * then it is made anew.
   */
  named?: string;
  correct?: (there: Done) => Promise<Done | undefined>;
}

interface Doing<Note, Done> extends Asking<Done> {
  /** What tells this try's work from others later. */
  note: Note;
  /**
   * Looks for what was done, by the note of the first try that got no answer, and changes nothing. `failedAt` is when
   * the last one failed, whatever became of it.
   */
  look: (note: Note, failedAt: number) => Promise<Done | undefined>;
  make: () => Promise<Done>;
}

interface Unanswered<Note> {
  note: Note;
  asked: string;
  failedAt: number;
}

/**
 * Does what a second try would do twice, since the server knows no ids of the phone's. When no answer comes, it looks
 * at once whether the server has done it all the same. Where that can't be seen either, the next try looks first.
 *
 * All tries of a form are for one thing, however late. What was corrected in between may not show in what
 * the server lists: while another version may have been made, nothing that is found counts as done. Rather
 * twice than the wrong one.
 */
export function createTries<Note>(ofForm = false) {
  const unanswered = new Map<string, Unanswered<Note>>();

  return async <Done>(doing: Doing<Note, Done>): Promise<Done> => {
    const { asked, named = asked, correct, make } = doing;
    const tried = unanswered.get(named);
    const before = tried && (ofForm || isRecent(tried)) ? tried : undefined;
    const corrected = [...unanswered].some(([name, other]) => name !== named && isRecent(other));
    const look = ofForm && corrected && doing.named === undefined ? async () => undefined : doing.look;
    const note = before?.note ?? doing.note;
    let last = before?.asked ?? asked;
    try {
      let done = before && (await look(note, before.failedAt));
      if (done && correct && last !== asked) done = await correct(done);
      if (!done) {
        last = asked;
        done = await make().catch((failure) => heardOf(failure, () => look(note, Date.now())));
      }
      if (ofForm) unanswered.clear();
      else unanswered.delete(named);
      return done;
    } catch (error) {
      // Whoever goes on trying still means the same.
      if (before || isUnheard(error)) unanswered.set(named, { note, asked: last, failedAt: Date.now() });
      throw error;
    }
  };
}

function isRecent({ failedAt }: Unanswered<unknown>): boolean {
  return Date.now() < failedAt + SAME_TRY;
}

/** What the server has done although its answer failed to come. Where nothing is found, that stays a failure. */
export async function heardOf<Done>(failure: unknown, look: () => Promise<Done | undefined>): Promise<Done> {
  if (!isUnheard(failure)) throw failure;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const enough = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), LONGEST_LOOK);
  });
  const done = await Promise.race([look().catch(() => undefined), enough]);
  clearTimeout(timer);
  if (done === undefined) throw failure;
  return done;
}

export interface Making<Found, Made> extends Asking<Found | Made> {
  /** Such things as the phone knows to be there. Without them none is taken for this one: rather twice than never. */
  known: Iterable<{ id: string }> | undefined;
  /** Loads those that are there by now and say what this one is to say. */
  look: () => Promise<readonly Found[]>;
  make: () => Promise<Made>;
}

/** For a form that makes one thing and closes: each press there is for that, however late. */
export const createFormOnce = () => createOnce(true);

/** The same for things with ids: one that wasn't there before the first try is what that has made. */
export function createOnce(ofForm = false) {
  const once = createTries<ReadonlySet<string> | undefined>(ofForm);

  return <Found extends { id: string }, Made>({ known, look, ...asking }: Making<Found, Made>) =>
    once<Found | Made>({
      ...asking,
      note: known && new Set(Array.from(known, ({ id }) => id)),
      look: async (before) => before && (await look()).find(({ id }) => !before.has(id)),
    });
}
