import type { MessageRecord } from './messages';

/** What is new to the person, by tab. */
export interface InboxCounts {
  /** The unread items: what the chips "All" and "Unread" and the badge begin with. */
  all: number;
  me: number;
  threads: number;
  saved: number;
  agents: number;
}

export type InboxFilter = 'all' | 'me' | 'unread' | 'agents';

export type InboxReason = 'mention' | 'dm' | 'agent' | 'thread';

export interface InboxItem {
  message: MessageRecord;
  /** The first one is shown; none counts as "thread". */
  reasons: InboxReason[];
  unread: boolean;
  saved: boolean;
  /** The place in words, for conversations that the client doesn't hold. */
  where: string;
  /** Replies only. */
  threadRoot?: MessageRecord | null;
  relayUpdate?: boolean;
}

export interface FollowedThread {
  root: MessageRecord;
  where: string;
  unread: number;
  firstUnreadId?: string | null;
  lastReplyAt: string;
  replies: MessageRecord[];
  replyCount: number;
}

export interface ThreadFollowState {
  following: boolean;
  /** Only mentions come through. Not every server tells. */
  muted?: boolean;
}

export interface SavedItem {
  message: MessageRecord;
  where: string;
  savedAt: string;
  doneAt?: string | null;
  reminder?: { remindAt: string } | null;
}

export interface AccessSet {
  folders: { path: string; edit: boolean }[];
  /** Command rules, often "Bash(<command>)". */
  commands: string[];
  web: string[];
}

export type AskStatus = 'open' | 'pending_confirm' | 'allowed' | 'answered' | 'declined' | 'cancelled';

/** A question or a request for access that an agent's work raised for a person. */
export interface OwnerAsk {
  id: string;
  /** "owner": the agent's owner must answer. Any other kind: a teammate is asked for the requester. */
  kind: string;
  agentId: string;
  /** The person the agent works for. */
  requesterId: string;
  status: AskStatus;
  canDecide: boolean;
  createdAt: string;
  decidedAt?: string | null;
  decidedBy?: string | null;
  /** The requester's words that led to it. */
  triggerExcerpt?: string | null;
  question?: string | null;
  why?: string | null;
  access: AccessSet;
  granted?: AccessSet | null;
  /** Why it was declined. */
  reason?: string | null;
}

/** What a system message tells everyone about an owner ask. */
export interface OwnerAskStub {
  id: string;
  kind: string;
  agentId: string;
  /** Who is asked. */
  targetId: string;
  requesterId: string;
  status: AskStatus;
  summary: string;
  /** How it ended, in words. */
  outcome?: string | null;
}

export type GrantScope = 'request' | 'conversation' | 'always';

export interface AccessGrant {
  id: string;
  requesterId: string;
  access: AccessSet;
  scope: GrantScope;
  expiresAt?: string | null;
  createdAt: string;
}

export type AskFirst = 'confirm' | 'on' | 'off';

export interface AgentAccess {
  settings: {
    /** How far requests of other people reach: the agent's folder, or all it has access to. */
    othersReach: 'folder' | 'computer';
    managersAnswer: boolean;
    messageTeammates: AskFirst;
    /** Absent when the server doesn't offer it. */
    postElsewhere?: AskFirst;
  };
  grants: AccessGrant[];
  canEdit: boolean;
}

/** An agent's offer to post something in another conversation. */
export interface CrossPost {
  id: string;
  agentId: string;
  requesterId: string;
  status: 'pending_confirm' | 'posted' | 'cancelled' | 'expired' | 'failed';
  /** Names what is posted, for use inside a sentence. */
  what: string;
  targetLabel: string;
  /** "file", "forward", or another word for a plain message. */
  kind: string;
  preview?: string | null;
  /** A sentence on who will see it there. */
  audience?: string | null;
  /** Posting adds the agent to that conversation. */
  bringIn?: boolean;
  targetRoomId: string;
  postedParentId?: string | null;
  postedMessageId?: string | null;
  /** Why posting failed. */
  reason?: string | null;
}
