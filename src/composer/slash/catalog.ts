/*
 * Joins the built-in commands with the custom commands, relays and skills of a workspace into one
 * list of the same shape. Names are given out in that order: built-in names and aliases can't be
 * taken, custom commands go before relays, and a skill gives way by changing its name. Each
 * entry's `read` closes over its record, so the parsed command carries the id or the agent needed
 * to run it.
 */
import type { RelayCommand } from '#/core/records/commands';
import { firstPart } from '#/core/text/format';
import { BUILTIN_COMMANDS } from './builtins';
import { refused, understood } from './results';
import { joined, takeMention, tokenize } from './tokens';
import { ALL_PLACES, type SlashCommand, type SlashPerson } from './types';

/** Runs one agent with the workspace's instructions. */
export interface CustomEntry {
  id: string;
  name: string;
  description: string;
  agentName: string;
  requiresApproval: boolean;
}

export interface SkillEntry {
  name: string;
  description: string;
  /** The agents that have this skill. */
  agents: SlashPerson[];
}

interface Catalog {
  custom?: readonly CustomEntry[];
  relays?: readonly RelayCommand[];
  skills?: readonly SkillEntry[];
}

/**
 * A lowercase letter, then up to 31 more letters, digits or hyphens. A command or skill with
 * another name is left out of the list.
 */
const COMMAND_NAME = /^[a-z][a-z0-9-]{0,31}$/;

/** The names that no command of a workspace may take. */
const RESERVED_NAMES: ReadonlySet<string> = new Set(
  BUILTIN_COMMANDS.flatMap(({ name, aliases }) => [name, ...aliases]),
);

/** The built-in commands and those that the workspace adds to them. */
export function commandList({ custom = [], relays = [], skills = [] }: Catalog): SlashCommand[] {
  // A copy, as names are added below and the reserved set is shared by all calls.
  const taken = new Set(RESERVED_NAMES);
  const free = ({ name }: { name: string }) => COMMAND_NAME.test(name) && !taken.has(name);

  const ours = custom.filter(free);
  // Has to come before the relays are filtered, or a relay could take the name of a custom
  // command.
  for (const { name } of ours) taken.add(name);
  const theirs = relays.filter((relay) => {
    const kept = free(relay);
    // Claimed at once, so of two relays with the same name the first one stays.
    if (kept) taken.add(relay.name);
    return kept;
  });
  return [
    ...BUILTIN_COMMANDS,
    ...ours.map(customCommand),
    ...theirs.map(relayCommand),
    ...skills.filter(({ name }) => COMMAND_NAME.test(name)).map((skill) => skillCommand(skill, taken)),
  ];
}

function customCommand(custom: CustomEntry): SlashCommand {
  const { id, name, description, agentName, requiresApproval } = custom;
  // An empty description falls back too, not just an absent one.
  const does = description || `Runs ${agentName}`;
  return {
    name,
    aliases: [],
    group: 'workspace',
    description: firstPart(requiresApproval ? `${does} · needs approval` : does, 140),
    args: [{ name: 'text', optional: true }],
    examples: [],
    places: ALL_PLACES,
    posts: true,
    source: 'custom',
    available: () => true,
    read: (rest) => understood({ kind: 'custom', name, commandId: id, args: { text: rest.trim() } }),
  };
}

function relayCommand(relay: RelayCommand): SlashCommand {
  const { id, name, description, relayName } = relay;
  const rooms = new Set(relay.roomIds);
  // One pair of brackets around the whole hint is taken off, since the argument is marked as
  // optional anyway: "[city]" becomes "city", while "[city] [day]" stays as it is. "[]" leaves
  // nothing, and the name is then "text".
  const hint = relay.usage?.trim().replace(/^\[([^[\]]*)\]$/, '$1');
  return {
    name,
    aliases: [],
    group: 'workspace',
    description: firstPart(`${description || `Asks ${relayName}`} · ${relayName}`, 140),
    args: [{ name: hint || 'text', optional: true }],
    examples: [],
    places: ['room'],
    posts: false,
    source: 'relay',
    // Without a room id there is nothing to check, so the command stays available. In a room that
    // the relay isn't in, the answer is the reason instead of `true`.
    available: ({ roomId }) =>
      !roomId ||
      rooms.has(roomId) ||
      `${relayName} isn't in this room. A workspace owner adds it in Settings › Workspace › Relays.`,
    read: (rest) => understood({ kind: 'relay', name, commandId: id, args: { text: rest.trim() } }),
  };
}

/** A skill whose name is taken is found as "/review-skill". */
function skillCommand(skill: SkillEntry, taken: ReadonlySet<string>): SlashCommand {
  const { agents } = skill;
  // Renamed rather than dropped, unlike a custom command or relay whose name is taken.
  const name = taken.has(skill.name) ? `${skill.name}-skill` : skill.name;
  const handles = agents.map(({ handle }) => `@${handle}`);
  const able = handles.join(', ') || 'none you can use';
  return {
    name,
    aliases: [],
    group: 'skills',
    description: firstPart((skill.description || `Use the ${skill.name} skill`).replace(/\s+/g, ' '), 120),
    args: [
      { name: '@agent', optional: true },
      { name: 'text', optional: true },
    ],
    examples: [[`/${name}`, ...handles.slice(0, 1), '…'].join(' ')],
    places: ALL_PLACES,
    posts: true,
    source: 'skill',
    available: () => agents.length > 0 || 'No agent you can use has this skill.',
    read: (rest, env) => {
      const words = takeMention(tokenize(rest), env);
      if (!words.ok) return words;
      const { person } = words.value;
      // An agent named in the line is never swapped for another: without the skill, the command is
      // refused.
      if (person && !agents.some(({ id }) => id === person.id))
        return refused(`@${person.handle} doesn't have the ${skill.name} skill. Agents that do: ${able}.`);
      const only = agents.length === 1 ? agents[0] : undefined;
      const agent = person ?? agents.find(({ id }) => id === env.chatAgentId) ?? only;
      if (!agent)
        return refused(
          `Which agent? Agents with ${skill.name}: ${able}. /${name} ${handles[0] ?? '@agent'} …`,
        );
      const text = joined(words.value.rest);
      return understood({ kind: 'skill', name, skill: skill.name, args: { agent, text } });
    },
  };
}
