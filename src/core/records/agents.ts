import type { RunStatus } from './runs';

export type AccessLevel = 'read_only' | 'edit' | 'full';
export type AgentRuntime = 'claude-code' | 'codex' | 'acp';
export type ShareMode = 'private' | 'people' | 'everyone';
export type SharePermission = 'use' | 'manage';

export interface AgentShare {
  memberId: string;
  permission: SharePermission;
}

/** The settings that an agent's member record carries. */
export interface AgentInfo {
  ownerMemberId: string | null;
  /** "workspace" for an agent that belongs to the workspace. */
  ownership?: string;
  /** Set while the agent has lost its owner and waits for a new one. */
  needsOwnerSince?: string | null;
  maintainers?: string[];
  /** Whose login pays for its runs. */
  funding?: string | null;
  shareMode: ShareMode;
  shares?: AgentShare[];
  /** Runs of other people wait for the owner's OK. */
  requireApproval?: boolean;
  gatewayId: string | null;
  purpose?: string | null;
  instructions?: string | null;
  workdir?: string | null;
  accessLevel?: AccessLevel;
  model?: string | null;
  /** Without its model on the computer a run takes the default one. */
  modelFallback?: boolean;
  sessionMode?: 'headless' | 'visible';
  sessionAccess?: boolean;
  /** Absent on servers without the setting. */
  verbose?: boolean;
  starters?: string[];
  runtime?: AgentRuntime;
  acp?: AcpSettings | null;
  permissionMode?: 'deny' | 'ask';
  /** Id of a capability template, or "custom". */
  template?: string;
  commandGroups?: string[];
  web?: boolean;
  inherit?: InheritedSetup;
  pausedAt?: string | null;
  /** A role of its own, such as "stand_in" or "status_reporter". */
  job?: string | null;
  configShared?: boolean;
  copiedFrom?: { agentId: string; version: number; versionId: string; latestVersion?: number } | null;
  configVersion?: { version: number } | null;
  evalGate?: boolean;
}

export interface AcpSettings {
  preset: string | null;
  command: string;
  args: string[];
}

/** What an agent takes over from its computer's own runtime set-up. */
export interface InheritedSetup {
  instructions: boolean;
  settingsRules: boolean;
  mcpServers: string[];
  skills: 'all' | string[];
  plugins: 'all' | string[];
  commands: boolean;
  subagents: boolean;
}

export interface AgentStats {
  runsThisWeek: number;
  averageSeconds: number | null;
  /** 0 to 1. */
  successRate: number | null;
  /** Newest first. */
  recent: RecentRun[];
}

export interface RecentRun {
  runId: string;
  status: RunStatus;
  text: string;
  requestedBy: string | null;
  roomId: string;
  createdAt: string;
  durationSeconds: number | null;
}

export interface PermissionRule {
  id: string;
  /** A tool pattern, such as "Bash(npm run lint:*)". */
  rule: string;
  /** "group", "template", "manual", "approval", or a word of a newer server. */
  source: string;
}

export type MemoryScope = 'owner' | 'workspace' | 'conversation' | 'project';

export interface MemoryFact {
  id: string;
  content: string;
  createdAt: string;
  /** Servers that let people correct facts always send it, null included. */
  updatedAt?: string | null;
  expiresAt?: string | null;
  /** Absent means "owner". */
  scope?: MemoryScope;
  roomId?: string | null;
  needsReview?: boolean;
}

/** A permission that the owner wrote in plain words. */
export interface OwnerGrant {
  id: string;
  text: string;
  expiresAt?: string | null;
  expired?: boolean;
  createdBy?: string | null;
}

/** A check-back that an agent scheduled for itself. */
export interface Followup {
  id: string;
  agentId: string;
  status: 'pending' | 'running' | 'done' | 'cancelled' | 'failed';
  dueAt: string;
  /** Empty when the viewer may not see it. */
  note?: string | null;
  where?: string;
  askedBy?: string | null;
  /** Why it failed. */
  reason?: string | null;
  roomId?: string | null;
  threadRootId?: string | null;
  canCancel?: boolean;
  cancelledBy?: string | null;
}

export interface CapabilityCatalog {
  templates: CapabilityTemplate[];
  groups: CommandGroup[];
}

export interface CapabilityTemplate {
  id: string;
  label: string;
  description: string;
  accessLevel: AccessLevel;
  commandGroups: string[];
  web: boolean;
}

export interface CommandGroup {
  id: string;
  label: string;
  description: string;
  /** Its commands change files. */
  writes: boolean;
  /** Its commands use the network. */
  network: boolean;
}

/** An agent's request for something it lacks to do its work. */
export interface CapabilityRequest {
  id: string;
  agentId: string;
  kind: 'install' | 'permission' | 'access' | 'denials';
  /** "open" while undecided, then "allowed", "granted", "dismissed" or another word. */
  status: string;
  what?: string;
  why?: string | null;
  installCommand?: string | null;
  rule?: string | null;
  group?: string | null;
  tool?: string | null;
  denials?: RefusedCall[];
  /** The decision in words. */
  decision?: string | null;
  decidedBy?: string | null;
  decidedAt?: string | null;
  canDecide?: boolean;
  createdAt: string;
}

export interface RefusedCall {
  tool: string;
  summary: string;
  rule?: string | null;
}
