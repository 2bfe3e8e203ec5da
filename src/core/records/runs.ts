export type RunStatus =
  'queued' | 'approval' | 'running' | 'succeeded' | 'failed' | 'cancelled' | 'declined' | 'interrupted';

/** One piece of agent work. */
export interface Run {
  id: string;
  roomId: string;
  status: RunStatus;
  /** Why it is queued: "computer_offline" while its computer is. */
  waitReason?: string | null;
  agentMemberId: string;
  requestedBy?: string | null;
  gatewayId?: string | null;
  threadRootId?: string | null;
  triggerMessageId?: string | null;
  replyMessageId?: string | null;
  createdAt: string;
  startedAt?: string | null;
  finishedAt?: string | null;
  error?: string | null;
  /** Set on a private answer, which stays out of tickets and lists. `result` is its text, once there is one. */
  ephemeral?: { result?: string | null } | null;
  costUsd?: number | null;
  durationMs?: number | null;
  /** How many runs are ahead of it in the agent's queue. */
  position?: number | null;
  /** Oldest first. */
  activity: RunStep[];
  /** What the run asks to be allowed right now. */
  permissions: RunPermission[];
}

export interface RunStep {
  /** "text", "attention", "status", "tool", or another word. */
  kind: string;
  text: string;
  at: string;
}

export interface RunPermission {
  id: string;
  summary: string;
  deciderIds: string[];
}

/** A run that waits for the user's OK. */
export interface Approval {
  run: Run;
  /** The place in words. */
  where: string;
  /** What was asked. */
  text: string;
}

export interface PermissionRequest {
  id: string;
  runId: string;
  agentMemberId: string;
  roomId: string;
  /** "pending" while it waits. */
  status: string;
  where?: string;
  summary: string;
  /** JSON text with the arguments of the step, such as `command` or `file_path`. */
  input?: string | null;
  /** A standing rule that would allow it. */
  suggestedRule?: string | null;
}

/** A run that was cut short, so that its outcome isn't certain. */
export interface InterruptedRun {
  run: Run;
  task?: { id?: string; title: string } | null;
  where: string;
  /** Markdown of what was asked. */
  text: string;
  lastActivity?: string | null;
  worktree?: { branch: string; uncommitted: number; computerName: string } | null;
  /** How many things it did elsewhere that may or may not have worked. */
  uncertainActions?: number;
  restartWarnings?: string[];
  /** A sentence; absent when it can be resumed. */
  resumeBlockedBy?: string | null;
}

/** Knowledge that waits until the person an agent worked for shares or discards it. */
export interface HeldKnowledge {
  id: string;
  agentId: string;
  /** "note" adds to a page, any other kind creates or changes one. */
  kind: string;
  pageId?: string | null;
  title: string;
  from?: string | null;
  /** Who reads that page, in words. */
  audience?: string | null;
  text: string;
  /** The change itself. */
  body?: string | null;
}

/** What a system message tells everyone about held knowledge. */
export interface HeldStub {
  id: string;
  status: 'held' | 'shared' | 'discarded';
  requesterId: string;
  agentId: string;
  kind: string;
  title: string;
}
