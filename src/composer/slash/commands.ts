import { compareNames } from '#/core/text/collation';
import type { SlashCommand, SlashContext, SlashGroup } from './types';

const GROUP_ORDER: readonly SlashGroup[] = ['you', 'messages', 'agents', 'skills', 'workspace'];

/** A name wins over another command's alias. */
export function findCommand(commands: readonly SlashCommand[], name: string): SlashCommand | undefined {
  const wanted = name.toLowerCase();
  return (
    commands.find((command) => command.name === wanted) ??
    commands.find(({ aliases }) => aliases.includes(wanted))
  );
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
  return commands
    .flatMap((command, position) => {
      const state = command.places.includes(context.place) && command.available(context);
      const rank = part ? closeness(command, part) : GROUP_ORDER.indexOf(command.group);
      if (state === false || rank === null) return [];
      return [{ command, state, position, score: rank + (state === true ? 0 : 20) }];
    })
    .sort(
      (a, b) =>
        a.score - b.score || (part ? compareNames(a.command.name, b.command.name) : a.position - b.position),
    )
    .map(({ command, state }) => ({ command, state }));
}

function closeness({ name, aliases, description }: SlashCommand, part: string): number | null {
  if (name === part || aliases.includes(part)) return 0;
  if (name.startsWith(part)) return 1;
  if (aliases.some((alias) => alias.startsWith(part))) return 2;
  if (name.includes(part)) return 3;
  const words = description.toLowerCase().split(/\W+/);
  return words.some((word) => word.startsWith(part)) ? 4 : null;
}
