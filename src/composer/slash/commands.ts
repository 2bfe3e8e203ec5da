import { memoized } from '#/core/memoized';
import { compareNames } from '#/core/text/collation';
import { refused } from './results';
import { readTyped } from './typedLine';
import type { ParsedCommand, ReadResult, SlashCommand, SlashContext, SlashEnv, SlashGroup } from './types';

const GROUP_LABELS: Record<SlashGroup, string> = {
  you: 'You',
  messages: 'Messages',
  agents: 'Agents',
  skills: 'Skills',
  workspace: 'Workspace',
};

const GROUP_ORDER = Object.keys(GROUP_LABELS) as SlashGroup[];

/** A name wins over another command's alias. */
export function findCommand(commands: readonly SlashCommand[], name: string): SlashCommand | undefined {
  const wanted = name.toLowerCase();
  return (
    commands.find((command) => command.name === wanted) ??
    commands.find(({ aliases }) => aliases.includes(wanted))
  );
}

/** What a finished line asks for. Null when it isn't a command. */
export function readCommand(
  commands: readonly SlashCommand[],
  text: string,
  context: SlashContext,
  env: SlashEnv,
): ReadResult<ParsedCommand> | null {
  const typed = readTyped(text);
  if (typed.kind !== 'command') return null;
  const command = findCommand(commands, typed.name);
  if (!command)
    return refused(
      `There's no /${typed.name} command. Type / to see them all, or start with // to send it as text.`,
    );
  const state = stateOf(command, context);
  if (state === false) return refused(`/${command.name} doesn't work here.`);
  return state === true ? command.read(typed.rest, env) : refused(state);
}

/** True where a command can be used, false where it is left out, else why it can't be used now. */
function stateOf(command: SlashCommand, context: SlashContext): boolean | string {
  return command.places.includes(context.place) && command.available(context);
}

/** "/remind <me|@who> <when> <what>" */
export function usage({ name, args }: SlashCommand): string {
  return [`/${name}`, ...args.map((arg) => (arg.optional ? `[${arg.name}]` : `<${arg.name}>`))].join(' ');
}

export interface MenuRow {
  command: SlashCommand;
  /** True when it can run here, else why not. */
  state: true | string;
}

/** The commands to offer for the part of a name typed so far, the likeliest first. */
export function menu(commands: readonly SlashCommand[], query: string, context: SlashContext): MenuRow[] {
  const part = query.toLowerCase();
  const wordStart = /^\w+$/.test(part) ? new RegExp(`\\b${part}`, 'i') : null;
  const order = part ? alphabetical(commands) : null;
  return commands
    .flatMap((command, position) => {
      const rank = part ? closeness(command, part, wordStart) : GROUP_ORDER.indexOf(command.group);
      const state = rank !== null && stateOf(command, context);
      if (state === false) return [];
      return [
        { command, state, order: order?.get(command) ?? position, rank: rank + (state === true ? 0 : 20) },
      ];
    })
    .sort((a, b) => a.rank - b.rank || a.order - b.order)
    .map(({ command, state }) => ({ command, state }));
}

/** Sorted once for a list: comparing hundreds of names with each key would slow down typing. */
const alphabetical = memoized(
  (commands: readonly SlashCommand[]) =>
    new Map(
      [...commands].sort((a, b) => compareNames(a.name, b.name)).map((command, order) => [command, order]),
    ),
);

/** How well a command fits what is typed, 0 the best. Null: not at all. */
function closeness(
  { name, aliases, description }: SlashCommand,
  part: string,
  wordStart: RegExp | null,
): number | null {
  if (name === part || aliases.includes(part)) return 0;
  if (name.startsWith(part)) return 1;
  if (aliases.some((alias) => alias.startsWith(part))) return 2;
  if (name.includes(part)) return 3;
  return wordStart?.test(description) ? 4 : null;
}

export interface HelpGroup {
  group: SlashGroup;
  label: string;
  entries: MenuRow[];
}

/** Everything that a person can use here, under headings. */
export function helpGroups(commands: readonly SlashCommand[], context: SlashContext): HelpGroup[] {
  const rows = menu(commands, '', context);
  return GROUP_ORDER.map((group) => ({
    group,
    label: GROUP_LABELS[group],
    entries: rows.filter(({ command }) => command.group === group),
  })).filter(({ entries }) => entries.length > 0);
}
