import type { FeedService } from './feeds';

/** A small web app that agents built in the workspace. */
export interface WorkspaceApp {
  id: string;
  name: string;
  description: string;
  /** "glyph", "glyph:tone" or an emoji. */
  icon?: string;
  roomId: string;
  pinned: boolean;
  updatedAt: string;
  /** The published version. */
  live?: { number: number } | null;
  draftChanged: boolean;
  canManage: boolean;
  pendingRequestId?: string | null;
}

export interface AppLaunch {
  url: string;
  /** The environment that this launch runs in. */
  env: string;
  number: number;
}

export interface AppToken {
  token: string;
  expiresAt: string;
}

export type RelayKind = 'custom' | 'github' | FeedService;

/** What every member sees of a relay. */
export interface RelayProfile {
  id: string;
  name: string;
  handle: string;
  kind: RelayKind;
  description: string;
  takesDms: boolean;
  createdBy?: string;
  /** The workspace it was installed from. */
  fromWorkspace?: string;
}

export type RelayEvent = 'dm' | 'mention' | 'reply' | 'message' | 'reaction';

/** A relay as those who manage it see it. */
export interface Relay {
  id: string;
  name: string;
  kind: RelayKind;
  /** Set when it wasn't made by hand. */
  source?: string | null;
  description: string;
  disabled: boolean;
  lastUsedAt?: string | null;
  rooms: { name: string }[];
  token?: { hint: string } | null;
  /** Older incoming webhooks. */
  webhooks: { id: string }[];
  eventUrl?: string | null;
  events: RelayEvent[];
}

export interface RelayActivity {
  id: string;
  action: 'post' | 'edit' | 'refused' | 'react' | 'event' | 'command' | 'action';
  via: 'token' | 'webhook' | 'server';
  detail?: string;
  at: string;
}

/** A standing instruction to one agent in one room. */
export interface Automation {
  id: string;
  name: string;
  roomId: string;
  /** Empty once the agent was removed. */
  agentId: string | null;
  createdBy: string;
  canEdit: boolean;
  revision: number;
  instructions: string;
  /** The server's wording of the schedule. */
  scheduleLabel?: string;
  timeZone: string;
  /** A call of its webhook starts it too. */
  webhook: boolean;
  nextRunAt?: string | null;
  destination: 'main' | 'thread' | 'authoring' | 'history';
  /** Each run continues the last one's session. */
  keepSession: boolean;
  /** Failed runs in a row after which it is paused. */
  failureLimit: number;
  consecutiveFailures: number;
  paused: boolean;
  pausedReason?: 'manual' | 'failures' | 'budget' | 'room_archived' | 'app_moved' | null;
  pausedBy?: string | null;
  pausedAt?: string | null;
  lastRun?: Pick<AutomationRun, 'id' | 'status' | 'runId' | 'createdAt'> | null;
  budget?: {
    period: 'day' | 'week' | 'month';
    runs?: number;
    minutes?: number;
    action: 'pause' | 'warn';
  } | null;
  budgetUse?: { runs: number; minutes: number; state: 'ok' | 'near' | 'over' } | null;
}

export interface AutomationRun {
  id: string;
  status: 'pending' | 'completed' | 'skipped' | 'failed';
  /** The state of the agent's run while `status` is "pending". */
  runStatus?: 'approval' | 'queued' | 'running';
  /** The agent's run. */
  runId?: string;
  trigger: 'manual' | 'schedule' | 'webhook' | 'event' | 'trial' | 'replay';
  triggeredBy?: string;
  createdAt: string;
  durationMs: number | null;
  costUsd: number | null;
  revision: number;
  skipReason?: string;
  error?: string;
  /** The agent's answer, Markdown. */
  output?: string;
  /** What the webhook call or event sent: a text or any JSON value. */
  payload?: unknown;
  replyMessageId?: string;
  threadRootId?: string;
  roomId: string;
}

export interface AutomationRunsPage {
  /** The newest first. */
  runs: AutomationRun[];
  /** Older ones exist. */
  more: boolean;
}

export interface ConnectionsOverview {
  canManage: boolean;
  /** Those that wait for this member. */
  requests: ConnectionRequest[];
  connections: Connection[];
  /** The rooms that a grant can be limited to. */
  rooms: { id: string; name: string; private: boolean }[];
}

/** An MCP server or an API that agents can be given. Of its keys only the names are ever sent. */
export interface Connection {
  id: string;
  name: string;
  kind: 'api' | 'mcp';
  /** "stdio": a command run on the agent's computer. */
  transport?: 'stdio' | 'sse' | 'http';
  command?: string;
  args: string[];
  url?: string;
  env: { key: string }[];
  headers: { key: string }[];
  description?: string;
  /** What it was set up from; goes back as it came. */
  template?: unknown;
  enabled: boolean;
  grants: ConnectionGrant[];
  uses30d: number;
}

export interface ConnectionGrant {
  agentId: string;
  /** Empty: wherever the agent works. */
  rooms: { label: string }[];
  /** "awaiting_owner": the agent's owner must allow it on their computer first. */
  status: 'active' | 'awaiting_owner';
}

export interface ConnectionRequest {
  id: string;
  agentId: string;
  /** The agent itself, or the person who asked for it. */
  requestedBy: string;
  connectionName: string;
  why?: string;
  /** Where it was asked. */
  place?: string;
  createdAt: string;
}
