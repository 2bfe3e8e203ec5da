import { AGENT_COMMANDS } from './builtins/agents';
import { MESSAGE_COMMANDS } from './builtins/messages';
import { WORKSPACE_COMMANDS } from './builtins/workspace';
import { YOUR_COMMANDS } from './builtins/you';
import type { SlashCommand } from './types';

/** The app's own commands, in the order in which each group is offered. */
export const BUILTIN_COMMANDS: readonly SlashCommand[] = [
  ...YOUR_COMMANDS,
  ...MESSAGE_COMMANDS,
  ...AGENT_COMMANDS,
  ...WORKSPACE_COMMANDS,
];
