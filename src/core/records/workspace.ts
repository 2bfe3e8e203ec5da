import type { AgentInfo } from './agents';

/** All times are ISO 8601 texts. */
export interface Workspace {
  id: string;
  name: string;
  description?: string | null;
  logoUrl?: string | null;
  inviteCode?: string;
  serverVersion?: string;
  capabilities?: Capabilities;
}

export interface Capabilities {
  /** Keys of the optional features this server has. An old server sends none. */
  features?: string[];
  /** File storage is set up. */
  files: boolean;
  mail: boolean;
  maxUploadBytes?: number;
  /** "off", or how the workspace turns speech into text. */
  transcription: string;
  /** The workspace allows links without sign-in. */
  publicLinks?: boolean;
  /** Live huddles are available. */
  huddles?: boolean;
  /** How long after sending a message its author may still delete it. */
  messageDeleteMinutes?: number;
}

/** One workspace in a list of workspaces, seen by one of its members. */
export interface WorkspaceSummary {
  id: string;
  name: string;
  logoUrl?: string | null;
  role: string;
  /** How many agents it has; not every server says. */
  agents?: number;
  mentions: number;
  unread: number;
}

export interface Member {
  id: string;
  kind: 'human' | 'agent';
  handle: string;
  displayName: string;
  /** "owner" for a workspace owner. */
  role?: string;
  photoUrl?: string | null;
  status?: MemberStatus | null;
  hidden?: boolean;
  email?: string;
  joinedAt?: string;
  title?: string | null;
  pronouns?: string | null;
  about?: string | null;
  timeZone?: string | null;
  /** Agents only. */
  agent?: AgentInfo;
}

export interface MemberStatus {
  /** One emoji, or ":name:" of a custom one. */
  emoji: string;
  text: string;
  /** Absent or null: it stays until changed. */
  expiresAt?: string | null;
}

/** A computer that agents run on. */
export interface Gateway {
  id: string;
  name: string;
  ownerMemberId: string | null;
  online: boolean;
  lastSeenAt?: string | null;
  /** A server computer that never sleeps. */
  alwaysOn?: boolean;
  workspaceOwned?: boolean;
  info?: GatewayInfo | null;
}

export interface GatewayInfo {
  platform?: string;
  /** The folder that agents without one of their own work in. */
  workRoot?: string;
  runtimes?: GatewayRuntime[];
}

export interface GatewayRuntime {
  runtime: string;
  /** Absent while the runtime isn't installed. */
  version?: string | null;
  signedIn?: boolean;
  models?: string[];
  /** False when it can't run sessions that show on the computer's screen. */
  visible?: boolean;
  acpAgents?: AcpCandidate[];
}

export interface AcpCandidate {
  preset: string | null;
  command: string;
  args: string[];
  capabilities?: Record<string, unknown> | null;
}

export interface User {
  id: string;
  name: string;
  email: string;
  status?: MemberStatus | null;
}

/** The user's own record, and the workspace that it was asked for. */
export interface Me {
  user: User;
  member: Member | null;
  workspace: Workspace | null;
  workspaces: WorkspaceSummary[];
}

export interface CustomEmoji {
  id: string;
  /** Without the colons. */
  name: string;
  url: string;
  createdBy?: string | null;
}
