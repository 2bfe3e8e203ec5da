import type { BuiltinArgs, BuiltinName, ParsedBuiltin } from '../builtinArgs';
import { understood } from '../results';
import { ALL_PLACES, type ReadResult, type SlashCommand, type SlashEnv } from '../types';

interface Definition<Name extends BuiltinName>
  extends Pick<SlashCommand, 'group' | 'description'>,
    Partial<Pick<SlashCommand, 'aliases' | 'examples' | 'places' | 'posts' | 'available'>> {
  name: Name;
  /** As the usage line writes them: "<when> [words]". */
  args?: string;
  read(rest: string, env: SlashEnv): ReadResult<BuiltinArgs[Name]>;
}

/** A command of the app's own. What its definition leaves out is the usual: offered everywhere, posts nothing. */
export function builtin<Name extends BuiltinName>(definition: Definition<Name>): SlashCommand {
  const { name, args = '', read } = definition;
  return {
    aliases: [],
    examples: [],
    places: ALL_PLACES,
    posts: false,
    available: () => true,
    ...definition,
    args: Array.from(args.matchAll(/<([^>]+)>|\[([^\]]+)\]/g), ([, needed, optional = '']) =>
      needed ? { name: needed } : { name: optional, optional: true },
    ),
    source: 'builtin',
    read: (rest, env) => {
      const result = read(rest, env);
      if (!result.ok) return result;
      return understood({ kind: 'builtin', name, args: result.value } as ParsedBuiltin);
    },
  };
}
