/*
 * Reads the words after /notify, /clip and /export. The first two compare the whole trimmed,
 * lowercased text with fixed words. The export reader works from the front of its tokens, taking
 * off a scope, then "since", and reads what is left as a time in the past.
 */
import { refused, understood } from '../results';
import { parseWhen } from '../times/when';
import { joined, tokenize } from '../tokens';
import type { ReadResult, SlashEnv } from '../types';

export interface NotifyArgs {
  level: 'all' | 'mentions' | 'off';
}

const LEVELS: ReadonlyMap<string, NotifyArgs['level']> = new Map([
  ['all', 'all'],
  ['everything', 'all'],
  ['mentions', 'mentions'],
  ['mention', 'mentions'],
  ['@', 'mentions'],
  ['off', 'off'],
  ['nothing', 'off'],
  ['none', 'off'],
  ['mute', 'off'],
]);

export function readNotify(rest: string): ReadResult<NotifyArgs> {
  const level = LEVELS.get(rest.trim().toLowerCase());
  return level ? understood({ level }) : refused('Pick one: /notify all, /notify mentions or /notify off');
}

export interface ClipArgs {
  video: boolean;
}

export function readClip(rest: string): ReadResult<ClipArgs> {
  const kind = rest.trim().toLowerCase();
  // The empty string is in the list, so a bare /clip is a voice clip.
  if (['', 'voice', 'audio'].includes(kind)) return understood({ video: false });
  if (['video', 'camera'].includes(kind)) return understood({ video: true });
  return refused('/clip records a voice clip, /clip video a video one.');
}

export interface ExportArgs {
  /** Missing when the screen decides: thread or room. */
  scope?: 'thread' | 'room';
  since?: Date;
}

const SCOPES: ReadonlyMap<string, ExportArgs['scope']> = new Map([
  ['thread', 'thread'],
  ['room', 'room'],
  ['conversation', 'room'],
  ['chat', 'room'],
  ['all', 'room'],
]);

export function readExport(rest: string, env: SlashEnv): ReadResult<ExportArgs> {
  const tokens = tokenize(rest);
  // For an empty line the lookup uses "", which is no key, so the scope stays undefined.
  const scope = SCOPES.get(tokens[0]?.text.toLowerCase() ?? '');
  if (scope) tokens.shift();
  // Runs after the scope is taken off, so "room since Mon" and "since Mon" both leave "Mon". With
  // nothing after "since", no time limit is set.
  if (tokens[0]?.text.toLowerCase() === 'since') tokens.shift();
  if (!tokens.length) return understood({ scope });
  const words = joined(tokens);
  // Looking back matters for names of days: on October 15, "Mon" has to be October 13 and not
  // October 20.
  const when = parseWhen(words, { ...env, direction: 'past' });
  if (when) return understood({ scope, since: when.at });
  return refused(
    `I couldn't read “${words}” as a time. Try /export thread, /export room since Mon or /export since 9am.`,
  );
}
