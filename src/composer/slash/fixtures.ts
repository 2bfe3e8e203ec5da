/*
 * Gives the tests one small world: four people, a room where nothing is running or waiting for a
 * decision, and a fixed clock. `argsOf` runs a line through the real built-in commands against it,
 * with single fields replaced as a test needs.
 */
import { BUILTIN_COMMANDS } from './builtins';
import { readCommand } from './commands';
import type { SlashContext, SlashEnv, SlashPerson } from './types';

export const ana: SlashPerson = { id: 'u1', handle: 'ana', name: 'Ana', kind: 'human' };
export const maya: SlashPerson = { id: 'u2', handle: 'maya', name: 'Maya', kind: 'human' };
export const scout: SlashPerson = { id: 'a1', handle: 'scout', name: 'Scout', kind: 'agent' };
export const builder: SlashPerson = { id: 'a2', handle: 'builder', name: 'Builder', kind: 'agent' };

export const ROOM: SlashContext = {
  place: 'room',
  inThread: false,
  roomId: 'r1',
  decisions: 0,
  running: 0,
  canAttach: true,
  managesChatAgent: false,
};

/** Ana types on a Wednesday at 14:00. */
export const ENV: SlashEnv = {
  now: new Date(2025, 9, 15, 14, 0),
  members: [ana, maya, scout, builder],
  meId: ana.id,
  dayFirst: false,
  privateRoom: false,
};

/**
 * Months count from 0, so 9 is October. Without hours it is midnight, in local time like
 * `ENV.now`.
 */
export const october = (day: number, hours = 0, minutes = 0) => new Date(2025, 9, day, hours, minutes);

/** What a line was understood as, or the sentence that refuses it. */
export function argsOf(
  line: string,
  place: Partial<SlashContext> = {},
  env: Partial<SlashEnv> = {},
): unknown {
  // A line that isn't a command gives undefined, neither arguments nor a sentence.
  const read = readCommand(BUILTIN_COMMANDS, line, { ...ROOM, ...place }, { ...ENV, ...env });
  return read?.ok ? read.value.args : read?.error;
}
