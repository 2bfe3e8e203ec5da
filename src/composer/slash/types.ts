import type { ParsedBuiltin } from './builtinArgs';

/** Where commands can be typed: a room, a direct or group message, a private chat with an agent. */
export type SlashPlace = 'room' | 'dm' | 'group' | 'agent';

export const ALL_PLACES: readonly SlashPlace[] = ['room', 'dm', 'group', 'agent'];

export type SlashGroup = 'you' | 'messages' | 'agents' | 'skills' | 'workspace';

export interface SlashPerson {
  id: string;
  handle: string;
  name: string;
  kind: 'human' | 'agent';
}

/** What commands know of the place in which they are typed. */
export interface SlashContext {
  place: SlashPlace;
  inThread: boolean;
  roomId?: string;
  /** How many approvals and permission requests wait here. */
  decisions: number;
  /** How many runs here are under way or about to be. */
  running: number;
  /** True, or why files can't be attached. */
  canAttach: true | string;
  chatAgentName?: string;
  chatRuntime?: string | null;
  managesChatAgent: boolean;
}

/** What the readers of arguments know besides the line. */
export interface SlashEnv {
  now: Date;
  members: SlashPerson[];
  meId: string;
  /** The phone writes the day before the month. */
  dayFirst: boolean;
  chatAgentId?: string;
  privateRoom: boolean;
}

/** `error` is a finished sentence for the person. */
export type ReadResult<Value> = { ok: true; value: Value } | { ok: false; error: string };

export type ParsedCommand = ParsedBuiltin | ParsedSkill | ParsedCustom;

export interface ParsedSkill {
  kind: 'skill';
  name: string;
  skill: string;
  args: { agent: SlashPerson; text: string };
}

/** A command of a relay, or one that the workspace has written itself. */
export interface ParsedCustom {
  kind: 'relay' | 'custom';
  name: string;
  commandId: string;
  args: { text: string };
}

export interface SlashCommand {
  /** In lower case, without the "/". */
  name: string;
  aliases: readonly string[];
  group: SlashGroup;
  description: string;
  args: readonly { name: string; optional?: boolean }[];
  examples: readonly string[];
  places: readonly SlashPlace[];
  /** Posts into the conversation. */
  posts: boolean;
  source: 'builtin' | 'relay' | 'skill' | 'custom';
  /** False hides the command here; a text disables it and says why. */
  available(context: SlashContext): boolean | string;
  read(rest: string, env: SlashEnv): ReadResult<ParsedCommand>;
}
