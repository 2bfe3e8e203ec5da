import { isWord, type SlashToken } from '../tokens';
import { type ParsedWhen, parseWhen, type WhenOptions } from './when';

/** No time is longer: "next week at 5 pm" has five. */
export const MOST_WORDS = 6;

interface FoundWhen {
  when: ParsedWhen;
  /** The other words. */
  rest: SlashToken[];
}

/** The longest time that the words begin with. */
export function whenAtStart(tokens: readonly SlashToken[], options: WhenOptions): FoundWhen | null {
  for (let count = Math.min(MOST_WORDS, tokens.length); count > 0; count--) {
    const when = readTokens(tokens.slice(0, count), options);
    if (when) return { when, rest: tokens.slice(count) };
  }
  return null;
}

/** The longest time that the words end with. One of the stop words before it ("by", "at") goes with it. */
export function whenAtEnd(
  tokens: readonly SlashToken[],
  options: WhenOptions,
  stopWords: readonly string[],
): FoundWhen | null {
  for (let count = Math.min(MOST_WORDS, tokens.length); count > 0; count--) {
    const when = readTokens(tokens.slice(-count), options);
    if (!when) continue;
    const rest = tokens.slice(0, -count);
    const last = rest.at(-1);
    return { when, rest: last && isWord(last, stopWords) ? rest.slice(0, -1) : rest };
  }
  return null;
}

/** What stands in quotes is never a time. */
function readTokens(tokens: SlashToken[], options: WhenOptions): ParsedWhen | null {
  if (tokens.some(({ quoted }) => quoted)) return null;
  return parseWhen(tokens.map(({ text }) => text).join(' '), options);
}
