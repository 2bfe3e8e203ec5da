import type { RelayKind } from './integrations';

export type NotifyLevel = 'all' | 'mentions' | 'off';

/** A room, a direct message between two or more people, or a private chat with an agent. */
export interface ConversationRecord {
  id: string;
  kind: 'room' | 'dm' | 'agent';
  /** Rooms only. */
  name?: string | null;
  topic?: string | null;
  private?: boolean;
  /** A chat with a relay, a room where agents talk, or agents of two people asking each other. */
  purpose?: 'relay_dm' | 'agent_chat' | 'agent_pair' | null;
  relay?: { id: string; name: string; kind?: RelayKind } | null;
  /** The agents that were brought in. */
  agents?: ConversationAgent[];
  /** The agent of a private agent chat. */
  agentId?: string | null;
  memberIds: string[];
  /** Members who see everything and may not post. */
  observerIds?: string[];
  canPost?: boolean;
  archivedAt?: string | null;
  createdBy?: string | null;
  createdAt?: string;
  /** Everyone who joins the workspace is in this room from the start. */
  autoJoin?: boolean;
  /** Set on a room where agents talk that people keep in the background. */
  background?: boolean;
  /** Answers messages that mention nobody. */
  answerAgentId?: string | null;
  guideline?: RoomGuideline | null;
  unread: number;
  mentions: number;
  notify: NotifyLevel;
  /** False while the level is the default. */
  notifyChosen?: boolean;
  lastReadAt?: string | null;
  pinCount?: number;
}

type OwnFields = 'unread' | 'mentions' | 'notify' | 'notifyChosen' | 'lastReadAt';

/** A conversation as an event tells it to everyone: what is the reader's own may be missing. */
export type ConversationUpdate = Omit<ConversationRecord, OwnFields> &
  Partial<Pick<ConversationRecord, OwnFields>>;

export interface ConversationAgent {
  memberId: string;
  addedBy?: string | null;
  /** The agent reads nothing older than this. */
  visibleFrom?: string | null;
}

/** What every agent working in a conversation is told. */
export interface RoomGuideline {
  text: string;
  updatedBy?: string | null;
  updatedAt?: string | null;
}

/** The newest message of a conversation, replies included. */
export interface LatestPreview {
  roomId: string;
  messageId: string;
  authorMemberId?: string | null;
  parentId: string | null;
  /** The first 200 characters. */
  body: string;
  createdAt: string;
  /** Number of attachments. */
  files: number;
  clip: { kind: 'audio_clip' | 'video_clip'; durationMs: number } | null;
}

export interface PublicRoom {
  id: string;
  name: string;
  topic?: string | null;
  memberCount: number;
  joined: boolean;
}

/** One conversation of a private agent chat: a reset starts a new one. */
export interface PastChat {
  id: string;
  title?: string | null;
  startedAt: string;
  lastMessageAt?: string | null;
  messageCount: number;
  current: boolean;
}
