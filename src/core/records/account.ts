export interface AuditEntry {
  id: string;
  at: string;
  /** Such as "run.approved"; servers add new ones. */
  action: string;
  /** "system" when Wickloft itself acted. */
  actorKind: string;
  actorId?: string | null;
  /** The agent it concerns. */
  agentId?: string | null;
  /** The person it was done for. */
  requesterId?: string | null;
}

/** Whether agents may start new work. */
export interface WorkspacePause {
  workspacePausedAt: string | null;
  /** Agents that are paused one by one. */
  pausedAgentIds?: string[];
}

/** The outside services that are set up; never their keys. */
export interface WorkspaceSettings {
  /** An empty endpoint is the default object store. */
  storage?: { bucket: string; endpoint: string } | null;
  mail?: { host: string; port: number } | null;
  /** "always" transcribes every clip, "missing" those without a transcript. */
  transcription?: { provider: string; mode: 'always' | 'missing' } | null;
}

export interface StorageUsage {
  count: number;
  bytes: number;
}

export interface InviteResult {
  sent: string[];
  failed: string[];
}

/** What the server notifies a phone about. */
export interface PushPrefs {
  messages: boolean;
  approvals: boolean;
  agents: boolean;
  todos: boolean;
  /** Show the message's text, or only who wrote. */
  preview: boolean;
}

export interface PushDevice {
  token: string;
  platform: 'android';
  name: string;
  prefs: PushPrefs;
}

/** What a push notification leads to. */
export interface PushData {
  /** Such as "message", "todo", "huddle_scheduled", "huddle_reminder" or "test". */
  kind?: string;
  roomId?: string;
  messageId?: string;
  /** The thread's root; equals `messageId` for the root itself. */
  threadId?: string;
  todoId?: string;
  meetingId?: string;
  workspaceId?: string;
  serverUrl?: string;
}

export type TokenAccess = 'read' | 'write' | 'admin';

export type TokenArea = 'rooms' | 'messages' | 'files' | 'todos' | 'polls' | 'search' | 'members' | 'agents';

export interface ApiToken {
  id: string;
  name: string;
  /** The last characters of its secret. */
  hint: string;
  /** Whom it acts as. */
  memberId: string;
  access: TokenAccess;
  /** Empty or missing: every area. */
  areas?: TokenArea[];
  state: 'active' | 'revoked' | 'expired';
  createdAt: string;
  lastUsedAt?: string | null;
  expiresAt: string | null;
  revokedAt?: string | null;
  revokedBy?: string | null;
}

export interface ApiTokenList {
  /** Whether the workspace allows tokens at all. */
  enabled: boolean;
  tokens: ApiToken[];
}

export interface NewApiToken {
  token: ApiToken;
  /** The whole token, sent this once. */
  secret: string;
}
