/*
 * Puts an agent's runtime and access level into the words people choose from. A level has the same
 * label for every runtime, while its detail text comes from the runtime's own row. What happens
 * beyond that access is a separate choice, and its text for asking is worked out from both values.
 * Everything is a lookup in constants, with no state.
 */
import type { AccessLevel, AgentInfo, AgentRuntime } from '#/core/records/agents';
import type { DetailedChoice } from './choices';

const LABELS: Record<AccessLevel, string> = {
  read_only: 'Read only',
  edit: 'Can edit files',
  full: 'Full access',
};

/** What each level means depends on who holds the agent back: the runtime, its sandbox, or Wickloft. */
const DETAILS: Record<AgentRuntime, Record<AccessLevel, string>> = {
  'claude-code': {
    read_only: "Reads files in its folder and searches the web. Can't change anything.",
    edit: "Also creates and edits files in its folder. Can't run commands.",
    full: 'Edits files and runs any command on that computer, without asking first.',
  },
  codex: {
    read_only: "Reads files and runs commands that only read, in Codex's sandbox. Can't change anything.",
    edit: 'Also creates and edits files in its folder, and runs commands there: sandboxed, without network.',
    full: "Runs without Codex's sandbox: any command, any file, the network, without asking first.",
  },
  acp: {
    read_only: 'Reads, searches and uses the web. Edits and commands are beyond it.',
    edit: 'Also edits files in its folder. Commands are beyond it unless a rule allows them.',
    full: 'Every step it asks to take is allowed: any command, any file, without asking you first.',
  },
};

const WARNING =
  'Only for agents you trust with this computer. It can install software, delete files and use your network as you.';

interface AccessChoice extends DetailedChoice<AccessLevel> {
  warning?: string;
}

/**
 * Null or an unknown level, say 'admin', reads as "Read only", so the label never names more
 * access than the value is known to give. The cast only satisfies the index type; `??` does the
 * real work.
 */
export function accessLabel(level: string | null | undefined): string {
  return LABELS[level as AccessLevel] ?? LABELS.read_only;
}

export function accessChoices(runtime: AgentRuntime = 'claude-code'): AccessChoice[] {
  // The default parameter covers only undefined. A value without a row in the table, null
  // included, would otherwise throw when its details are read below.
  const details = DETAILS[runtime] ?? DETAILS['claude-code'];
  return [
    { id: 'read_only', label: LABELS.read_only, detail: details.read_only },
    { id: 'edit', label: LABELS.edit, detail: details.edit },
    { id: 'full', label: LABELS.full, detail: details.full, warning: WARNING },
  ];
}

/** What happens when the agent needs more than its access. */
export function permissionOptions(
  runtime: AgentRuntime,
  level: AccessLevel,
): DetailedChoice<NonNullable<AgentInfo['permissionMode']>>[] {
  return [
    { id: 'deny', label: 'Deny it', detail: "It's told no and carries on without it." },
    { id: 'ask', label: 'Ask me in Wickloft', detail: howItAsks(runtime, level) },
  ];
}

function howItAsks(runtime: AgentRuntime, level: AccessLevel): string {
  // Has to come before the runtime checks: full access gives one answer whatever the runtime.
  if (level === 'full') return 'Full access never needs to ask.';
  const unanswered = 'No answer in 10 minutes denies it.';
  if (runtime === 'codex') {
    return `When Codex needs to step outside its sandbox, you get a notification and Allow or Deny. ${unanswered}`;
  }
  if (runtime === 'acp') {
    return `When the agent asks before a step its access doesn't allow, you get a notification and Allow or Deny. ${unanswered}`;
  }
  return `You get a notification and Allow or Deny on its request. ${unanswered}`;
}
