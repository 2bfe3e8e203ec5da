import type { AccessLevel, AgentRuntime } from './agents';
import type { Member } from './workspace';

/** The tools that agents can be given. */
export interface ToolCatalog {
  tools: AgentTool[];
  groups: { id: string; label: string; description: string }[];
}

export interface AgentTool {
  id: string;
  group: string;
  label: string;
  description: string;
  /** On for agents without a choice of their own. */
  defaultOn: boolean;
  /** Goes into the agent's instructions unless it has a note of its own. */
  defaultNote: string;
  /** Only the agent's owner may switch it. */
  ownerOnly: boolean;
  /** What has to be there first, such as "storage" or "web". */
  requires: string[];
}

/** One agent's tools. */
export interface AgentToolChoices {
  /** By tool id: only what differs from the catalog. */
  tools: Record<string, ToolChoice>;
  /** Names of workspace skills. */
  skills: string[];
  /** Absent when the viewer may not see them. */
  customServers?: CustomServer[];
}

export interface ToolChoice {
  enabled?: boolean;
  note?: string;
  localNetwork?: boolean;
}

export interface CustomServer {
  id: string;
  name: string;
  /** "stdio" runs `command`, any other calls `url`. */
  transport: string;
  command?: string | null;
  url?: string | null;
  enabled: boolean;
}

export interface WorkspaceSkill {
  name: string;
  version: string | number;
  description: string;
}

/** An offer to take an agent over. */
export interface AgentTransfer {
  id: string;
  agentId: string;
  /** Absent when the workspace offers it. */
  fromMemberId?: string | null;
  /** "workspace", or another word for the member `toMemberId`. */
  toKind: string;
  toMemberId?: string | null;
  createdAt: string;
  canAccept: boolean;
}

export interface AcceptedTransfer {
  agent: Member;
  /** Names of the previous owner's tool servers that stayed behind. */
  droppedServers: string[];
  /** How many of the previous owner's private facts were retired. */
  retiredMemories: number;
}

/** The published versions of an agent's configuration, newest first. */
export interface ConfigHistory {
  versions: ConfigVersion[];
  /** What changed since the newest version. */
  unpublished: string[];
}

export interface ConfigVersion {
  id: string;
  version: number;
  summary: string;
  publishedAt: string;
  publishedBy: string | null;
  changes: string[];
  /** `override`: why it was published without passing. */
  evaluation?: { passed: number; total: number; override?: string | null } | null;
  config: {
    runtime: AgentRuntime;
    model: string | null;
    accessLevel: AccessLevel;
    template: string;
    skills: string[];
  };
}
