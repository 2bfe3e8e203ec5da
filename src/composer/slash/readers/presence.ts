/*
 * Reads /status, /away and /dnd, each of which turns typed words into an end time, with a text
 * beside it for the first two. They look for the time in different places: a status is cut at
 * "until" or "for", an away line is tried from its start and then its end, and the dnd text is
 * read as a time in full. An end at or before env.now is refused in all three.
 */
import { refused, understood } from '../results';
import { whenAtEnd, whenAtStart } from '../times/phrase';
import { momentOf, parseWhen } from '../times/when';
import { MORNING } from '../times/words';
import { isWord, joined, type SlashToken, tokenize } from '../tokens';
import type { ReadResult, SlashEnv } from '../types';

const UNTIL = ['until', 'till', 'til'];
/**
 * For a pictograph or a flag only the start of the token is tested, so emoji built from several
 * characters pass, while ":name:" must fill the token. Plain digits aren't in
 * Extended_Pictographic, so "3 meetings" is all text.
 */
const EMOJI = /^(?:\p{Extended_Pictographic}|\p{Regional_Indicator}|:[a-z0-9_+-]+:$)/iu;

export type StatusArgs =
  | { clear: true }
  | {
      clear: false;
      /** An emoji or ":name:"; empty for none. */
      emoji: string;
      text: string;
      until?: Date;
    };

export function readStatus(rest: string, env: SlashEnv): ReadResult<StatusArgs> {
  const tokens = tokenize(rest);
  const [first] = tokens;
  if (!first) return refused('Say what: /status 🌴 On leave until Fri, or /status clear');
  // Counts only when the word stands alone: "clear skies" is a status text.
  if (tokens.length === 1 && ['clear', 'off', 'none', 'reset'].includes(first.text.toLowerCase())) {
    return understood({ clear: true });
  }
  const emoji = !first.quoted && EMOJI.test(first.text) ? first.text : '';
  const ending = takeEnd(emoji ? tokens.slice(1) : tokens, env);
  if (!ending.ok) return ending;
  const { until, words } = ending.value;
  const text = joined(words);
  if (!emoji && !text) return refused('Add an emoji or some words: /status 🗓️ In a meeting until 3pm');
  if (text.length > 100) return refused('A status is up to 100 characters.');
  // The parsed time is used as it is, so a bare day ends the status as that day begins: "until
  // Fri" is over at midnight, before Friday's hours.
  if (until && until <= env.now) return refused('That time has passed.');
  return understood({ clear: false, emoji, text, until });
}

/** "until" must be followed by a time. "for" may be part of the text: "looking for a reviewer". */
function takeEnd(tokens: SlashToken[], env: SlashEnv): ReadResult<{ until?: Date; words: SlashToken[] }> {
  const until = tokens.findIndex((token) => isWord(token, UNTIL));
  if (until >= 0) {
    const end = joined(tokens.slice(until + 1));
    const when = parseWhen(end, env);
    if (!when) return refused(`I couldn't read “${end}” as a time. Try until 5pm, until Fri or for 2h.`);
    return understood({ until: when.at, words: tokens.slice(0, until) });
  }
  const length = tokens.findIndex((token) => isWord(token, ['for']));
  // When no length follows the first "for", all the tokens stay in the text.
  const when = length >= 0 && readLength(joined(tokens.slice(length + 1)), env.now);
  return understood(when ? { until: when.at, words: tokens.slice(0, length) } : { words: tokens });
}

function readLength(text: string, now: Date) {
  // The digit keeps "for a while" from being tried as a time. "Ready for 5pm" is tried as "in
  // 5pm", which isn't a time, so it stays text.
  return /^(?:in\s+)?\d/i.test(text) ? parseWhen(asLength(text), { now }) : null;
}

/** The reader of times knows "30 min" only with "in" before it. */
function asLength(text: string): string {
  return /^\d+\s*[a-z]+$/i.test(text) ? `in ${text}` : text;
}

export interface AwayArgs {
  until: Date;
  /** May be empty. */
  note: string;
}

export function readAway(rest: string, env: SlashEnv): ReadResult<AwayArgs> {
  const tokens = tokenize(rest);
  const words = tokens.filter(({ quoted }) => !quoted);
  const until = words.findIndex((token) => isWord(token, UNTIL));
  // After an "until" the time must follow at once. Without one, a time at the start wins over one
  // at the end.
  const found =
    until >= 0
      ? whenAtStart(words.slice(until + 1), env)
      : (whenAtStart(words, env) ?? whenAtEnd(words, env, ['for']));
  if (!found) {
    return refused(
      until >= 0
        ? 'Until when? Try /away until Mon, /away until Fri 5pm or /away 2d.'
        : 'Until when? /away until Mon "Back Tuesday"',
    );
  }
  if (found.when.at <= env.now) return refused("That's already passed. Pick a time ahead.");
  const quotes = tokens.filter(({ quoted, text }) => quoted && text);
  // Quoted text comes first wherever it was typed: until Fri 5pm ask Bo "On leave" gives "On leave
  // ask Bo". Math.max turns the -1 of a missing "until" into an empty slice; slice(0, -1) would
  // put nearly the whole line into the note.
  const note = joined([...quotes, ...words.slice(0, Math.max(until, 0)), ...found.rest]);
  if (note.length > 100) return refused('Keep the note under 100 characters.');
  return understood({ until: found.when.at, note });
}

export type DndArgs = { off: true } | { off: false; until: Date };

export function readDnd(rest: string, env: SlashEnv): ReadResult<DndArgs> {
  const typed = rest.trim().toLowerCase();
  if (['off', 'stop', 'end', 'clear'].includes(typed)) return understood({ off: true });
  const end = typed.replace(/^(?:for|until|till|til)\s+/, '') || '1h';
  // The length has to be tried first and the plain text second: "30 min" is read as "in 30 min",
  // while "5 pm" fails as "in 5 pm" and is then read as it stands.
  const when = parseWhen(asLength(end), env) ?? parseWhen(end, env);
  if (!when) {
    return refused('For how long? /dnd 1h, /dnd until 5pm, /dnd until tomorrow 9am, or /dnd off');
  }
  // A bare day ends in its morning here: "tomorrow" lasts until 9:00, not until midnight as it
  // would for a status or an absence.
  const until = momentOf(when, MORNING);
  if (until <= env.now) return refused('That time has passed. Pick a time ahead.');
  return understood({ off: false, until });
}
