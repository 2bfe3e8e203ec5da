import { createContext, use } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import type { Capabilities, Gateway, Member, User } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import type { UploadOptions } from '#/core/server/upload';
import type { Account } from '#/core/session/accounts';
import { type Source, useSource, useSourceValue } from '#/core/source';
import type { RoomRef } from '#/core/text/rooms';
import type { PhoneFile } from '#/platform/files';
import type { ConnectionState } from './socket';
import type { WorkspaceState } from './state';

export type { ConnectionState } from './socket';

/** A new message that the person should hear of while another place is on screen. */
export interface Notice {
  message: MessageRecord;
  title: string;
  body: string;
}

/** What goes with a message besides its text, its thread and its files. */
export type SendOptions = Omit<UploadOptions, 'body' | 'parentId'>;

type MaybeId = string | null | undefined;

/**
 * Everything a screen gets to know and to do in the active workspace.
 *
 * Operations and loaders are the same functions for the provider's whole life. Selectors, lists and
 * records are new only when a part they read has changed, so each can be compared by identity.
 */
export interface WorkspaceContext {
  api: Api;
  account: Account;
  user: User;
  /** The own member, as the workspace knows it now. */
  me: Member;
  state: WorkspaceState;
  capabilities: Capabilities;

  connection: ConnectionState;
  /** While offline, the whole seconds until the next attempt, as set when the connection was lost. */
  retryIn: number | null;
  retryNow(this: void): void;
  setTyping(this: void, roomId: string, parentId: string | null, typing: boolean): void;

  /**
   * What is on screen: a conversation, or one of its threads. It is kept current, and counts as read once it has
   * loaded.
   */
  setActiveConversation(this: void, id: string | null, threadId?: string | null): void;
  /** The person has gone so far up a conversation or thread that new messages aren't in sight, or is back. */
  setFarUp(this: void, id: string, farUp: boolean): void;
  markRead(this: void, id: string): void;
  /** The person marked a message as unread: being on screen doesn't make it read again. */
  leaveUnread(this: void, message: Pick<MessageRecord, 'id' | 'roomId' | 'parentId'>): void;
  loadConversation(this: void, id: string): Promise<void>;
  loadOlder(this: void, id: string): Promise<void>;
  /** Answers the thread's root. */
  loadThread(this: void, rootId: string): Promise<MessageRecord>;
  loadPins(this: void, id: string): Promise<void>;
  reload(this: void): Promise<void>;
  /** Looks for a conversation that isn't here: it may be new, or archived, and then opens for reading. */
  searchConversation(this: void, id: string): Promise<void>;
  /** Has the conversations and their counters loaded again, once for all that ask for it at about the same time. */
  refreshConversations(this: void): void;
  loadApprovals(this: void): Promise<void>;
  /**
   * Lets an agent do what it was asked for. Fails if that is no longer what the person has `read`: the text on screen,
   * or else the one that the phone holds.
   */
  approveRun(this: void, runId: string, read?: string): Promise<void>;
  loadPermissions(this: void): Promise<void>;

  send(this: void, roomId: string, body: string, parentId?: string | null): Promise<MessageRecord>;
  sendFiles(
    this: void,
    roomId: string,
    files: PhoneFile[],
    body: string,
    parentId?: string | null,
    options?: SendOptions,
  ): Promise<MessageRecord>;
  /**
   * Shows a message that another call answers, without waiting for its event. Pass the call itself, and this
   * fails if the call does; a late answer then undoes nothing that events told of the message meanwhile.
   */
  showMessage(this: void, message: MessageRecord | Promise<MessageRecord>): Promise<void>;
  /** The same for a conversation. */
  upsertConversation(
    this: void,
    conversation: ConversationRecord | Promise<ConversationRecord>,
  ): Promise<void>;
  openArchived(this: void, conversation: ConversationRecord): void;
  /** The same for a member. */
  upsertMember(this: void, member: Member | Promise<Member>): Promise<void>;

  /** Sorted by display name. */
  people: Member[];
  /** The visible ones, sorted by display name. */
  agents: Member[];
  rooms: RoomRef[];
  member(this: void, id: MaybeId): Member | undefined;
  memberByHandle(this: void, handle: string): Member | undefined;
  displayName(this: void, id: MaybeId): string;
  conversationTitle(this: void, conversation: ConversationRecord): string;
  /** The conversation's other members, those who left the workspace left out. */
  dmOthers(this: void, conversation: ConversationRecord): Member[];
  agentChat(this: void, agentId: string): ConversationRecord | undefined;
  agentGateway(this: void, agentId: string): Gateway | undefined;
  agentOnline(this: void, agentId: string): boolean;
  agentRunning(this: void, agentId: string): Run | undefined;
  canUseAgent(this: void, member: Member): boolean;
  canManageAgent(this: void, member: Member): boolean;
  findMessage(this: void, id: string): MessageRecord | undefined;
  /** One run per agent that worked in the thread, oldest first. */
  ticketsFor(this: void, threadRootId: string): Run[];

  /** Returns what removes the listener. */
  onNotice(this: void, listener: (notice: Notice) => void): () => void;
}

/** Where the hooks read. */
export type WorkspaceSource = Source<WorkspaceContext>;

export const WorkspaceSourceContext = createContext<WorkspaceSource | null>(null);

const nowhere: Source<null> = { current: () => null, subscribe: () => () => {} };

function useWorkspaceSource(): WorkspaceSource {
  const source = use(WorkspaceSourceContext);
  if (!source) throw new Error('useWorkspace outside WorkspaceProvider');
  return source;
}

/** The whole workspace. Draws the caller again with every change: rows of long lists take `useWorkspaceValue`. */
export function useWorkspace(): WorkspaceContext {
  return useSource(useWorkspaceSource());
}

/** The same for pieces that are drawn outside a workspace too, where it is null. */
export function useMaybeWorkspace(): WorkspaceContext | null {
  return useSource<WorkspaceContext | null>(use(WorkspaceSourceContext) ?? nowhere);
}

/**
 * One part of the workspace. The caller is drawn again only when that part changes:
 *
 *     const unread = useWorkspaceValue((workspace) => workspace.state.conversations.get(id)?.unread);
 *
 * The selector may build a list or an object: one with the same items counts as unchanged.
 */
export function useWorkspaceValue<T>(selector: (workspace: WorkspaceContext) => T): T {
  return useSourceValue(useWorkspaceSource(), selector);
}

/** The workspace as it stands when asked, for handlers that need it only then. Draws nobody again. */
export function useWorkspaceNow(): () => WorkspaceContext {
  return useWorkspaceSource().current;
}
