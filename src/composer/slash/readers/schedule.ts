/*
 * Splits a line into a time and the message to send then. A line that is nothing but a time is
 * refused first; otherwise the time is looked for at the front and, if none is there, at the end.
 * Both ways finish in scheduled, which fixes the moment and refuses one that isn't ahead.
 */
import { refused, understood } from '../results';
import { MOST_WORDS, whenAtEnd } from '../times/phrase';
import { momentOf, type ParsedWhen, parseWhen } from '../times/when';
import { MORNING } from '../times/words';
import { tokenize } from '../tokens';
import type { ReadResult, SlashEnv } from '../types';

export interface ScheduleArgs {
  at: Date;
  text: string;
}

const NO_TIME = 'When? /schedule tomorrow 9am Standup in 5 minutes, or /schedule Fri 5pm Weekly notes are up';

export function readSchedule(rest: string, env: SlashEnv): ReadResult<ScheduleArgs> {
  // Somebody who types "Fri 5pm" and no more doesn't mean to send "5pm" on Friday.
  const alone = parseWhen(rest, env);
  if (alone)
    return refused(
      alone.hasTime ? 'What should it say? /schedule tomorrow 9am Standup in 5 minutes' : NO_TIME,
    );
  // A front time that has passed is a refusal, not null, so the end isn't tried after it.
  return readFront(rest, env) ?? readBack(rest, env);
}

/** "tomorrow 9am Standup": the message stays as it was typed, with its quotes and line breaks. */
function readFront(rest: string, env: SlashEnv): ReadResult<ScheduleArgs> | null {
  const starts = Array.from(rest.matchAll(/\S+/g), ({ index }) => index);
  // Longest first, with at least one word left for the message. Shortest first would stop at
  // "tomorrow" and send "9am Standup".
  for (let count = Math.min(MOST_WORDS, starts.length - 1); count > 0; count--) {
    const when = parseWhen(rest.slice(0, starts[count]), env);
    if (when) return scheduled(when, rest.slice(starts[count]).trim(), env);
  }
  return null;
}

/** "Standup tomorrow at 9am" */
function readBack(rest: string, env: SlashEnv): ReadResult<ScheduleArgs> {
  const tokens = tokenize(rest);
  const found = whenAtEnd(tokens, env, ['at', 'on', 'in', 'for']);
  if (!found?.rest.length) return refused(NO_TIME);
  // Cuts the time's tokens off the typed line from the right, because the tokens of the message
  // have lost their quote marks.
  const text = tokens
    .slice(found.rest.length)
    .reduceRight((left, token) => left.slice(0, -token.text.length).trimEnd(), rest.trimEnd());
  return scheduled(found.when, text.trim().replace(/\s+/g, ' '), env);
}

function scheduled(when: ParsedWhen, text: string, { now }: SlashEnv): ReadResult<ScheduleArgs> {
  const at = momentOf(when, MORNING);
  return at > now ? understood({ at, text }) : refused('That time has passed. Pick a time ahead.');
}
