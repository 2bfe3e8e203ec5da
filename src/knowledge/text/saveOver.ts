import { isConflict } from '#/core/server/request';

type Held<Text> = Text & { version: number };

interface Place<Text> {
  /** Fails with 409 when the server holds another version than `over`. */
  put: (text: Text, over: Held<Text>) => Promise<unknown>;
  load: () => Promise<Held<Text>>;
}

/**
 * Saves a text over the version that it changes, and returns the number of the new one. Nobody knows whether
 * earlier tries without an answer (`unanswered`) arrived: the newer version on the server may be our own.
 */
export async function saveOver<Text extends object>(
  place: Place<Text>,
  text: Text,
  over: Held<Text>,
  unanswered: readonly Text[],
): Promise<number> {
  try {
    await place.put(text, over);
    return over.version + 1;
  } catch (error) {
    if (unanswered.length === 0 || !isConflict(error)) throw error;
    const held = await place.load();
    if (saysTheSame(text, held)) return held.version;
    if (!unanswered.some((before) => saysTheSame(before, held))) throw error;
    return saveOver(place, text, held, unanswered);
  }
}

function saysTheSame<Text extends object>(text: Text, held: Text): boolean {
  return Object.entries(text).every(([key, value]) => trimmed(value) === trimmed(held[key as keyof Text]));
}

/** A server may cut off the white space around what it is sent. */
function trimmed(value: unknown): string {
  return JSON.stringify(value, (_, part) => (typeof part === 'string' ? part.trim() : part));
}
