import type { ConversationRecord, LatestPreview } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord, Pin } from '#/core/records/messages';
import type { Approval, HeldKnowledge, InterruptedRun, PermissionRequest, Run } from '#/core/records/runs';
import type { Gateway, Member, Workspace } from '#/core/records/workspace';

/** How many messages the server gives as one page. A shorter page is the last one. */
export const PAGE_SIZE = 60;

/** Everything the client knows about the active workspace. Maps keep the order in which their keys came. */
export interface WorkspaceState {
  /** Whether there is anything to show: from the cache or from the server. */
  ready: boolean;
  workspace: Workspace;
  members: ReadonlyMap<string, Member>;
  /** The user's live conversations. */
  conversations: ReadonlyMap<string, ConversationRecord>;
  /** Archived conversations that are open for reading. */
  archived: ReadonlyMap<string, ConversationRecord>;
  /** The computers that agents run on. */
  gateways: ReadonlyMap<string, Gateway>;
  /** Top-level messages by conversation, oldest first. Absent: not loaded. */
  messages: ReadonlyMap<string, MessageRecord[]>;
  /** Whether a conversation's first message is loaded. */
  complete: ReadonlyMap<string, boolean>;
  /** Replies by the thread's root, oldest first. Absent: not loaded. */
  replies: ReadonlyMap<string, MessageRecord[]>;
  /** The roots of opened threads, also those older than their conversation's loaded messages. */
  roots: ReadonlyMap<string, MessageRecord>;
  runs: ReadonlyMap<string, Run>;
  /** Absent: to be loaded. */
  pins: ReadonlyMap<string, Pin[]>;
  /** Each conversation's newest message. */
  latest: ReadonlyMap<string, LatestPreview>;
  approvals: Approval[];
  interrupted: InterruptedRun[];
  held: HeldKnowledge[];
  permissions: PermissionRequest[];
  /** The conversation on screen. */
  activeConversationId: string | null;
}

/** What the cache keeps of a workspace, its messages apart. */
export interface CacheSnapshot {
  workspace: Workspace;
  members: Member[];
  conversations: ConversationRecord[];
  gateways: Gateway[];
  latest?: LatestPreview[];
}

export type WorkspaceAction =
  | {
      type: 'loaded';
      workspace: Workspace;
      members: Member[];
      conversations: ConversationRecord[];
      gateways: Gateway[];
    }
  | { type: 'hydrate'; snapshot: CacheSnapshot; messages: ReadonlyMap<string, MessageRecord[]> }
  | { type: 'conversation-loaded'; id: string; messages: MessageRecord[]; runs: Run[] }
  | { type: 'older-loaded'; id: string; messages: MessageRecord[] }
  | { type: 'thread-loaded'; root: MessageRecord; replies: MessageRecord[] }
  | { type: 'pins-loaded'; id: string; pins: Pin[] }
  | { type: 'latest-loaded'; latest: LatestPreview[] }
  | { type: 'runs-loaded'; runs: Run[] }
  | { type: 'approvals'; approvals: Approval[] }
  | { type: 'interrupted'; interrupted: InterruptedRun[] }
  | { type: 'held'; held: HeldKnowledge[] }
  | { type: 'permissions'; permissions: PermissionRequest[] }
  | { type: 'conversation'; conversation: ConversationRecord }
  | { type: 'archived-open'; conversation: ConversationRecord }
  | { type: 'member'; member: Member }
  | { type: 'message'; message: MessageRecord }
  | { type: 'active'; id: string | null }
  | { type: 'read'; id: string }
  | { type: 'event'; event: WorkspaceEvent; meId: string; meHandle: string; focused: boolean };
