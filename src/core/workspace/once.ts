import { isRefusal, isUnheard } from './retry';

/** For how long the same counts as another try. Later the person wants it a second time. */
export const SAME_TRY = 5 * 60_000;

/** How long we look for what was done: the person is waiting. */
const LONGEST_LOOK = 5000;

interface Asking<Done> {
  /** All that the person asked for, as one text. Only the very same text is another try. */
  asked: string;
  /**
   * The name of a thing that can be there only once, like an agent in a room. When the person asks for it
   * with other settings than before, `correct` brings the one that is there up to date, or takes it away and
   * answers nothing: then it is made anew.
   */
  named?: string;
  correct?: (there: Done) => Promise<Done | undefined>;
}

interface Doing<Note, Done> extends Asking<Done> {
  /** By this the phone later knows what this try has made. */
  note: Note;
  /**
   * Looks on the server for what an earlier try has done, and changes nothing. `note` is from the first try
   * that got no answer, `failedAt` is when the last one failed. `asked` is what the try that may have done it
   * had asked for.
   */
  look: (note: Note, failedAt: number, asked: string) => Promise<Done | undefined>;
  make: () => Promise<Done>;
}

interface Unanswered<Note> {
  note: Note;
  /**
   * What the tries had asked for, so that what they made is recognised by it. Two after a correction without an answer:
   * nobody knows whether it was made.
   */
  says: readonly string[];
  failedAt: number;
  /** By then, another version of the form may have been made. */
  corrected: boolean;
}

/**
 * Keeps a second try from making a thing twice. The server can't: it knows no ids of the phone's. When no
 * answer comes, the phone looks at once whether the server has done it all the same. Where it can't see that
 * either, the next try looks first.
 *
 * All tries of a form are for one thing, however late. What the person corrected in between may not show in
 * what the server lists. So while an earlier version may have been made, nothing that is found counts as
 * done: rather two things than the wrong one.
 */
export function createTries<Note>(ofForm = false) {
  const unanswered = new Map<string, Unanswered<Note>>();

  return async <Done>(doing: Doing<Note, Done>): Promise<Done> => {
    const { asked, named = asked, correct, make } = doing;
    const tried = unanswered.get(named);
    const before = tried && (ofForm || isRecent(tried)) ? tried : undefined;
    const others = [...unanswered].filter(([name]) => name !== named);
    const corrected = before?.corrected || others.some(([, other]) => isRecent(other));
    const look = ofForm && corrected && doing.named === undefined ? async () => undefined : doing.look;
    const note = before?.note ?? doing.note;
    const failedAt = before?.failedAt ?? 0;
    let says = before?.says ?? [];
    /** What an earlier try has made, and what that one had asked for. */
    const findMade = async () => {
      for (const said of says) {
        const there = await look(note, failedAt, said).catch(noneIfRefused);
        if (there) return { there, said };
      }
      return undefined;
    };
    try {
      // A first try goes out at once: two in a row must reach the server in their order.
      const made = before && (await findMade());
      let done: Done | undefined = made?.there;
      if (made && correct && made.said !== asked) {
        says = [made.said, asked];
        done = await correct(made.there);
      }
      if (!done) {
        says = [asked];
        done = await make().catch((failure) => heardOf(failure, () => look(note, Date.now(), asked)));
      }
      if (ofForm) unanswered.clear();
      else unanswered.delete(named);
      return done;
    } catch (error) {
      // After a try without an answer, the next ones are for the same thing, however they fail.
      if (before || isUnheard(error)) {
        unanswered.set(named, { note, says, failedAt: Date.now(), corrected });
      }
      throw error;
    }
  };
}

/** A server that refuses to be asked would do so each time: the next try goes out without having looked. */
function noneIfRefused(failure: unknown): undefined {
  if (!isRefusal(failure)) throw failure;
}

function isRecent({ failedAt }: Unanswered<unknown>): boolean {
  return Date.now() < failedAt + SAME_TRY;
}

/** What the server has done although its answer failed to come. If nothing is found, the call failed. */
export async function heardOf<Done>(failure: unknown, look: () => Promise<Done | undefined>): Promise<Done> {
  if (!isUnheard(failure)) throw failure;
  const done = await briefly(look);
  if (done === undefined) throw failure;
  return done;
}

/**
 * What a look tells that the person can do without: nothing if it fails or takes too long. Not for looks before somebody
 * approves or publishes something, or replaces what others may have changed: those have to be answered.
 */
export async function briefly<Found>(look: () => Promise<Found>): Promise<Found | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const enough = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), LONGEST_LOOK);
  });
  const found = await Promise.race([look().catch(() => undefined), enough]);
  clearTimeout(timer);
  return found;
}

export interface Making<Found, Made, Asked = string> extends Asking<Found | Made> {
  /**
   * The things of this kind that the phone knew before. Without them nothing that is found counts as made:
   * rather twice than never.
   */
  known: Iterable<{ id: string }> | undefined;
  /**
   * Loads the things on the server that say the same as the one to be made. `asked` is what the try that may have made
   * it had asked for: what says anything else may be somebody else's work, which `correct` must not change.
   */
  look: (asked: Asked) => Promise<readonly Found[]>;
  make: () => Promise<Made>;
}

/** For a form that makes one thing and closes: each press of its button is for that thing, however late. */
export const createFormOnce = () => createOnce(true);

/** Like `createTries`, for things with ids: what wasn't there before the first try was made by that try. */
export function createOnce(ofForm = false) {
  const once = createTries<ReadonlySet<string> | undefined>(ofForm);

  return <Found extends { id: string }, Made>({ known, look, ...asking }: Making<Found, Made>) =>
    once<Found | Made>({
      ...asking,
      note: known && new Set(Array.from(known, ({ id }) => id)),
      look: async (before, _, asked) => before && (await look(asked)).find(({ id }) => !before.has(id)),
    });
}

/** Whether two times are the same moment, each written in its own way. No time at all may be null or missing. */
export function isSameTime(one: string | null | undefined, other: string | null | undefined): boolean {
  if (!one || !other) return !one && !other;
  // The server may keep whole seconds.
  return Math.abs(Date.parse(one) - Date.parse(other)) < 1000;
}
