import type { ConversationRecord, LatestPreview } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord, Pin } from '#/core/records/messages';
import type { Approval, HeldKnowledge, InterruptedRun, PermissionRequest, Run } from '#/core/records/runs';
import type { Gateway, Member, Workspace } from '#/core/records/workspace';
import { mapById, mapOf } from './recordMap';
import type { Reader } from './unread';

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
  /**
   * The conversations and threads in which messages may be missing, and which: the newest, after a start from the
   * cache or a while without events. Once the person has written there, it's those between the older ones and theirs.
   */
  behind: ReadonlyMap<string, 'newest' | 'between'>;
  /** The messages deleted last: news of them that comes late brings none back. */
  deleted: ReadonlySet<string>;
  runs: ReadonlyMap<string, Run>;
  /** Pinned messages by conversation. Absent: not loaded. */
  pins: ReadonlyMap<string, Pin[]>;
  /** Each conversation's newest message. */
  latest: ReadonlyMap<string, LatestPreview>;
  approvals: Approval[];
  interrupted: InterruptedRun[];
  held: HeldKnowledge[];
  permissions: PermissionRequest[];
  /** The conversation on screen, or that of the thread on screen. */
  activeConversationId: string | null;
  /** The root of the thread on screen. */
  activeThreadId: string | null;
  /** The person marked something on screen as unread: until they come anew, nothing there counts as read. */
  leftUnread: boolean;
  /** Up to when the person has read each thread, by its root: when the newest message was written that was there. */
  readThreads: ReadonlyMap<string, string>;
  /** The conversations and threads in which the person has gone so far up that what is new there isn't in sight. */
  farUp: ReadonlySet<string>;
}

/** What the cache keeps of a workspace, its messages apart. */
export interface CacheSnapshot {
  workspace: Workspace;
  members: Member[];
  conversations: ConversationRecord[];
  gateways: Gateway[];
  latest?: LatestPreview[];
}

/** Goes with each answer of the server, which shows the workspace as it was when the server read it. */
export interface Asked {
  /** When the phone asked, by its own clock. */
  at: number;
  /** What the phone knew when it asked. */
  before: WorkspaceState;
  /** What has happened since. */
  since: WorkspaceAction[];
  /** Whether one connection has told of events all the while. Else some may be missing. */
  followed: boolean;
}

interface Answer {
  asked?: Asked;
}

/** All live conversations, with their counters as they are to stand. */
interface Conversations extends Answer {
  conversations: ConversationRecord[];
  /** The archived ones, if the phone asked for them. */
  archived?: ConversationRecord[];
}

export type WorkspaceAction =
  | ({
      type: 'loaded';
      workspace: Workspace;
      members: Member[];
      /** Absent when they couldn't be loaded. */
      gateways?: Gateway[];
    } & Conversations)
  | ({ type: 'conversations' } & Conversations)
  | { type: 'hydrate'; snapshot: CacheSnapshot; messages: ReadonlyMap<string, MessageRecord[]> }
  | ({
      type: 'conversation-loaded';
      id: string;
      messages: MessageRecord[];
      /** The messages reach back to the conversation's first one. */
      whole: boolean;
      runs: Run[];
    } & Answer)
  | ({ type: 'older-loaded'; id: string; messages: MessageRecord[] } & Answer)
  | ({ type: 'thread-loaded'; root: MessageRecord; replies: MessageRecord[] } & Answer)
  | { type: 'pins-loaded'; id: string; pins: Pin[] }
  | ({ type: 'latest-loaded'; latest: LatestPreview[] } & Answer)
  | ({ type: 'runs-loaded'; runs: Run[] } & Answer)
  | ({ type: 'gateways'; gateways: Gateway[] } & Answer)
  | { type: 'approvals'; approvals: Approval[] }
  | { type: 'interrupted'; interrupted: InterruptedRun[] }
  | { type: 'held'; held: HeldKnowledge[] }
  | { type: 'permissions'; permissions: PermissionRequest[] }
  /** A conversation that a call answered. Its counters are used only if the phone didn't know it. */
  | ({ type: 'conversation'; conversation: ConversationRecord } & Answer)
  | { type: 'archived-open'; conversation: ConversationRecord }
  | ({ type: 'member'; member: Member } & Answer)
  /** A message that the person wrote; `unheard` if no connection told of what others wrote before. */
  | { type: 'message'; message: MessageRecord; unheard?: boolean }
  | { type: 'active'; id: string | null; threadId?: string | null }
  | { type: 'read'; id: string }
  /** The person has read a thread up to the message of that time. */
  | { type: 'thread-read'; rootId: string; until: string }
  | { type: 'left-unread'; id: string; rootId: string }
  | { type: 'far-up'; id: string; farUp: boolean }
  /** Events were missed. */
  | { type: 'fell-behind' }
  | ({ type: 'event'; event: WorkspaceEvent } & Reader);

export function initialState(workspace: Workspace, member: Member | null): WorkspaceState {
  return {
    ready: false,
    workspace,
    members: mapById(member ? [member] : []),
    conversations: mapOf([]),
    archived: mapOf([]),
    gateways: mapOf([]),
    messages: mapOf([]),
    complete: mapOf([]),
    replies: mapOf([]),
    roots: mapOf([]),
    behind: mapOf([]),
    deleted: new Set(),
    runs: mapOf([]),
    pins: mapOf([]),
    latest: mapOf([]),
    approvals: [],
    interrupted: [],
    held: [],
    permissions: [],
    activeConversationId: null,
    activeThreadId: null,
    leftUnread: false,
    readThreads: mapOf([]),
    farUp: new Set(),
  };
}

/**
 * The loaded message or reply with that id. Pass `roomId` if you know it: else the cached messages of all
 * conversations may have to be read first.
 */
export function findMessage(
  state: Pick<WorkspaceState, 'messages' | 'replies' | 'roots'>,
  id: string,
  roomId?: string,
): MessageRecord | undefined {
  const inRoom = roomId === undefined ? state.messages.values() : [state.messages.get(roomId) ?? []];
  for (const lists of [inRoom, state.replies.values()]) {
    for (const list of lists) {
      const message = list.find((held) => held.id === id);
      if (message) return message;
    }
  }
  return state.roots.get(id);
}
