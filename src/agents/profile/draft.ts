import type { AcpSettings, AgentInfo } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { reasonOf } from '#/core/server/reason';
import { isConflict } from '#/core/server/request';

/** An agent's member record with its settings. */
export type Agent = Member & { agent: AgentInfo };

/** The settings that are edited together, as their fields and choices show them. */
export interface AgentDraft {
  name: string;
  /** Without the at sign. */
  handle: string;
  /** One or two words. */
  purpose: string;
  /** What the agent reads at the start of every run. */
  instructions: string;
  verbose: boolean;
  /** Suggested questions. */
  starters: string[];

  gatewayId: string | null;
  runtime: NonNullable<AgentInfo['runtime']>;
  acp: AcpSettings | null;
  /** Empty for the runtime's own choice. */
  model: string;
  /** Empty for the computer's default folder. */
  workdir: string;
  sessionMode: NonNullable<AgentInfo['sessionMode']>;

  template: string;
  accessLevel: NonNullable<AgentInfo['accessLevel']>;
  commandGroups: string[];
  web: boolean;
  /** What happens when it needs more than its access. */
  permissionMode: NonNullable<AgentInfo['permissionMode']>;
  /** Whether it may look after its owner's own coding sessions. */
  sessionAccess: boolean;
}

export type Field = keyof AgentDraft;

/** What each of the three tabs saves by itself. */
export const SAVE_GROUPS = {
  overview: ['name', 'handle', 'purpose', 'instructions', 'verbose', 'starters'],
  'runs-on': ['gatewayId', 'runtime', 'acp', 'model', 'workdir', 'sessionMode'],
  abilities: ['template', 'accessLevel', 'commandGroups', 'web', 'permissionMode', 'sessionAccess'],
} as const satisfies Record<string, readonly Field[]>;

export type SaveGroup = keyof typeof SAVE_GROUPS;

export const MAX_STARTERS = 4;

export function savedSettings({ displayName, handle, agent }: Agent): AgentDraft {
  return {
    name: displayName,
    handle,
    purpose: agent.purpose ?? '',
    instructions: agent.instructions ?? '',
    verbose: agent.verbose ?? false,
    starters: agent.starters ?? [],
    gatewayId: agent.gatewayId ?? null,
    runtime: agent.runtime ?? 'claude-code',
    acp: agent.acp ?? null,
    model: agent.model ?? '',
    workdir: agent.workdir ?? '',
    sessionMode: agent.sessionMode ?? 'headless',
    template: agent.template ?? 'researcher',
    accessLevel: agent.accessLevel ?? 'read_only',
    commandGroups: agent.commandGroups ?? ['git-read', 'gh-read'],
    web: agent.web ?? true,
    permissionMode: agent.permissionMode ?? 'deny',
    sessionAccess: agent.sessionAccess ?? false,
  };
}

/** What was typed or chosen and isn't what is saved. Every other field shows the saved value, whoever saved it. */
export type Edits = Partial<AgentDraft>;

const same = (one: unknown, other: unknown) => one === other || JSON.stringify(one) === JSON.stringify(other);

export const fieldsOf = (edits: Edits) => Object.keys(edits) as Field[];

export function pick(edits: Edits, fields: readonly Field[]): Edits {
  return Object.fromEntries(fields.filter((field) => field in edits).map((field) => [field, edits[field]]));
}

/** Drops what equals the given values. The same object when nothing does. */
export function without(edits: Edits, values: Edits): Edits {
  const fields = fieldsOf(edits);
  const left = fields.filter((field) => !(field in values && same(edits[field], values[field])));
  return left.length < fields.length ? pick(edits, left) : edits;
}

/** The edits as the server takes them. A handle can't be empty: such a one isn't sent. */
export function bodyOf({ handle, starters, ...edits }: Edits): Edits {
  const body: Edits = Object.fromEntries(
    Object.entries(edits).map(([field, value]) => [
      field,
      typeof value === 'string' && field !== 'instructions' ? value.trim() : value,
    ]),
  );
  if (handle?.trim()) body.handle = handle.trim();
  if (starters) body.starters = filledStarters(starters);
  return body;
}

function filledStarters(starters: string[]): string[] {
  return starters
    .map((starter) => starter.trim())
    .filter(Boolean)
    .slice(0, MAX_STARTERS);
}

/** Why a save failed, beside the field that it is about. There is one at a time. */
export interface DraftErrors {
  name?: string;
  handle?: string;
  computer?: string;
  general?: string;
}

/** The errors that remain once the person has changed these fields. */
export function errorsAfter(errors: DraftErrors, typed: Edits): DraftErrors {
  return {
    ...errors,
    ...('name' in typed && { name: undefined, general: undefined }),
    ...('handle' in typed && { handle: undefined, general: undefined }),
    ...('gatewayId' in typed && { computer: undefined }),
  };
}

export const NAMELESS: DraftErrors = { name: 'Give it a name.' };

/** The server tells only in its sentence which field it refused. */
export function errorsFrom(error: unknown): DraftErrors {
  if (isConflict(error)) {
    return { handle: 'Another member already uses that handle.' };
  }
  const reason = reasonOf(error, "Couldn't save.");
  if (/^handle:/i.test(reason)) {
    return { handle: reason.replace(/^handle:\s*/i, 'Use ').replace(/^Use use/, 'Use') };
  }
  if (/^name:/i.test(reason)) return NAMELESS;
  return /computer/i.test(reason) ? { computer: reason } : { general: reason };
}
