import type { Followup } from './agents';
import type { Block, BlockState, BotCardRecord, TaskCardRecord } from './blocks';
import type { CrossPost, OwnerAskStub } from './inbox';
import type { RelayKind } from './integrations';
import type { Meeting } from './meetings';
import type { Poll } from './polls';
import type { HeldStub } from './runs';

export interface MessageRecord {
  id: string;
  roomId: string;
  /** The thread's root; null at the top level. */
  parentId: string | null;
  kind: 'message' | 'system';
  /** Absent for posts of relays and services, which carry `bot`. */
  authorMemberId?: string | null;
  /** Markdown. */
  body: string;
  createdAt: string;
  editedAt?: string | null;
  deleted?: boolean;
  attachments?: Attachment[];
  /** How many of its files were removed. */
  filesRemoved?: number;
  reactions?: Reaction[];
  replyCount?: number;
  lastReplyAt?: string | null;
  /** Newest first, at most 3. */
  replyAuthorIds?: string[];
  pinned?: boolean;
  /** It calls on everyone in the conversation. */
  roomMention?: boolean;
  /** The rooms that its body refers to. */
  rooms?: { id: string; name: string }[];
  /** Written by a member who only watches the conversation. */
  observerNote?: boolean;
  /** Who wrote it, once that member is gone. */
  formerAuthor?: FormerAuthor | null;
  /** The program it was sent with. */
  via?: string | null;
  system?: SystemRecord | null;

  blocks?: Block[];
  blockState?: Record<string, BlockState>;
  card?: BotCardRecord | null;
  taskCard?: TaskCardRecord | null;
  poll?: Poll | null;
  scheduledHuddle?: Meeting | null;
  app?: MessageAppCard | null;
  ask?: AgentAsk | null;
  standIn?: StandInMark | null;
  bot?: MessageBot | null;
  postedFor?: { requesterId: string; fromLabel?: string | null } | null;
  /** The slash command that made it. */
  command?: { name: string } | null;
  voiceCall?: object | null;
  huddle?: object | null;
  voice?: object | null;
  automation?: object | null;
  imported?: object | null;
}

export interface Attachment {
  id: string;
  name: string;
  url: string;
  size: number;
  contentType: string;
  clip?: Clip | null;
}

export interface Clip {
  kind: 'audio_clip' | 'video_clip';
  durationMs: number;
  /** Levels from 0 to 100; empty for video. */
  waveform?: number[];
  transcript?: string | null;
  /** "pending" while the server writes it, "failed" when it couldn't. */
  transcriptStatus?: string | null;
  posterUrl?: string | null;
}

export interface Reaction {
  /** The character, or ":name:" of a custom emoji. */
  emoji: string;
  memberIds: string[];
}

export interface FormerAuthor {
  displayName: string;
  handle?: string;
  kind?: 'human' | 'agent';
}

/** The relay or service that posted a message. */
export interface MessageBot {
  id: string;
  name: string;
  /** "custom" for a relay that a member built, else the service. */
  kind?: RelayKind;
}

/** An agent answered for a person who is away. */
export interface StandInMark {
  forMemberId: string;
  /** "away_note", or another word for a reply. */
  kind?: string;
}

/** A question that one agent put to another. */
export interface AgentAsk {
  agentId: string;
  /** "open", "answered", "failed" or "refused". */
  status: string;
  origin: { label: string; todoId?: string | null; roomId?: string | null; messageId?: string | null };
}

/** What an agent says about an app that it works on. */
export interface MessageAppCard {
  card: 'publish_request' | 'published' | 'preview' | 'move_request' | 'archive_request';
  appId: string;
  appName: string;
  appIcon?: string | null;
  /** Of a publish request: "open", "published", "declined", else it was replaced. */
  status?: string;
  requestId?: string;
  /** The version that is live or proposed. */
  number?: number;
  versionId?: string | null;
  /** The first line is Markdown; each further one tells of a change to the data. */
  note?: string | null;
  externalHosts?: string[];
  decidedBy?: string | null;
  movedTo?: { label: string } | null;
  move?: AppMoveRequest | null;
}

export interface AppMoveRequest {
  /** "move", or another word for an archive. */
  kind: string;
  /** "open", "done", "cancelled", else it was replaced. */
  status: string;
  requestId: string;
  requesterId: string;
  fromLabel: string;
  toLabel: string;
  /** How many people can open the app afterwards. */
  people: number;
  lose?: number;
  records?: number;
  why?: string | null;
}

export type SystemEventKind =
  | 'people_added'
  | 'people_removed'
  | 'person_joined'
  | 'person_left'
  | 'agent_joined'
  | 'agent_left'
  | 'agent_eval'
  | 'chat_reset'
  | 'chat_switch'
  | 'chat_paused'
  | 'automation_run'
  | 'guideline_updated'
  | 'responder_changed'
  | 'capability_request'
  | 'stand_in_digest'
  | 'public_link_request'
  | 'followup'
  | 'owner_ask'
  | 'cross_post'
  | 'knowledge_held';

/**
 * What a message of kind "system" records. Each event fills in what it needs. A newer server may send
 * further events: those show the message's body.
 */
export interface SystemRecord {
  event: SystemEventKind;
  /** Who did it. */
  actorId?: string | null;
  agentId?: string | null;
  /** The people who were added or removed. */
  memberIds?: string[];
  /** What an agent that joined may read, in words. */
  scopeLabel?: string | null;
  evalCases?: number;
  /** The guideline was taken away. */
  cleared?: boolean;
  /** A capability request and how it stood then. */
  requestId?: string;
  status?: string;
  digest?: StandInDigest;
  linkId?: string;
  linkStatus?: string;
  followup?: Followup;
  ownerAsk?: OwnerAskStub;
  crossPost?: CrossPost;
  held?: HeldStub;
}

/** What the agent that answers for a person met while they were away. */
export interface StandInDigest {
  from: string;
  to: string;
  items: StandInDigestItem[];
}

export interface StandInDigestItem {
  messageId: string;
  at: string;
  askedBy: string | null;
  where: string;
  question: string;
  answer?: string | null;
  /** "answered", "away_note", "skipped", "failed", "blocked", or a word of a newer server. */
  outcome: string;
  roomId: string;
  parentId?: string | null;
}

export interface Thread {
  root: MessageRecord;
  /** Oldest first. */
  replies: MessageRecord[];
}

export interface Pin {
  messageId: string;
  message: MessageRecord;
  pinnedBy: string | null;
  pinnedAt: string;
}

export interface SearchHit {
  message: MessageRecord;
  roomId: string;
}

export interface ScheduledMessage {
  id: string;
  body: string;
  sendAt: string;
}
