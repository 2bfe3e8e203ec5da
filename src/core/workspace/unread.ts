import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { serverHas } from '#/core/server/features';
import { mentionsHandle } from '#/core/text/mentions';
import { put } from './recordMap';
import type { WorkspaceState } from './state';

/*
 * What counts as unread, and when that changes. How far somebody has read is told by the times of messages,
 * which all come from the server: a phone's clock may be off.
 */

/** Who reads, and whether the app is in the foreground. With an empty id no counter changes. */
export interface Reader {
  meId: string;
  meHandle: string;
  focused: boolean;
}

/** What a conversation's record says of the person's own reading, and of its pins: it changes with messages. */
export type Counters = Pick<ConversationRecord, 'unread' | 'mentions' | 'lastReadAt' | 'pinCount'>;

export function countersOf({ unread, mentions, lastReadAt, pinCount }: Counters): Counters {
  return { unread, mentions, lastReadAt, pinCount };
}

/** Counts a new message, unless the person wrote it, is looking at it, or had read it before we heard of it. */
export function countNew(state: WorkspaceState, message: MessageRecord, reader: Reader): WorkspaceState {
  const conversation = state.conversations.get(message.roomId);
  if (!conversation || !countsFor(message, reader) || wasRead(message, conversation)) return state;
  if (isReading(state, message, reader)) {
    return threadAlone(state) ? state : keep(state, { ...conversation, lastReadAt: message.createdAt });
  }
  return keep(state, {
    ...conversation,
    unread: conversation.unread + 1,
    mentions: conversation.mentions + Number(mentionsReader(message, conversation, reader.meHandle)),
  });
}

/** Takes back what `countNew` did. `message` is the deleted one, as far as it is known. */
export function countGone(
  state: WorkspaceState,
  gone: Pick<MessageRecord, 'roomId' | 'createdAt' | 'authorMemberId'>,
  message: MessageRecord | undefined,
  reader: Reader,
): WorkspaceState {
  const conversation = state.conversations.get(gone.roomId);
  if (!conversation?.unread || !countsFor({ kind: 'message', ...gone }, reader)) return state;
  if (message?.deleted || wasRead(gone, conversation)) return state;
  const mentioned = message !== undefined && mentionsReader(message, conversation, reader.meHandle);
  return keep(state, {
    ...conversation,
    unread: conversation.unread - 1,
    mentions: Math.max(0, conversation.mentions - Number(mentioned)),
  });
}

/** Marks every message of a conversation as read. */
export function readAll(state: WorkspaceState, id: string): WorkspaceState {
  const conversation = state.conversations.get(id);
  if (!conversation?.unread && !conversation?.mentions) return state;
  const newest = newestTime(state, id);
  const lastReadAt = newest > (conversation.lastReadAt ?? '') ? newest : conversation.lastReadAt;
  return keep(state, { ...conversation, unread: 0, mentions: 0, lastReadAt });
}

/** When the newest message was written that is known of a conversation, and of that thread in it; "" without one. */
export function newestTime(
  { latest, messages, replies }: WorkspaceState,
  id: string,
  rootId?: string | null,
): string {
  const known = [latest.get(id), messages.get(id)?.at(-1), replies.get(rootId ?? '')?.at(-1)];
  return known.reduce(
    (newest, message) => (message && message.createdAt > newest ? message.createdAt : newest),
    '',
  );
}

/** Where a message stands: in a conversation, and there in a thread or at the top level. */
export type Place = Pick<MessageRecord, 'roomId' | 'parentId'>;

/**
 * The thread on screen, if the server can mark a thread alone as read: without an inbox it can't. While a first
 * start hasn't heard what the server can do, only the thread counts: nobody has seen the rest of the room.
 */
export function threadAlone({ activeThreadId, ready, workspace }: WorkspaceState): string | null {
  const isUnknown = !ready && !workspace.capabilities;
  return isUnknown || serverHas(workspace, 'inbox') ? activeThreadId : null;
}

/** Whether a place belongs to what is on screen: a conversation with its threads, or one thread alone. */
export function isAt(state: WorkspaceState, { roomId, parentId }: Place): boolean {
  if (state.activeConversationId !== roomId) return false;
  const rootId = threadAlone(state);
  return rootId === null || rootId === parentId;
}

/** Whether what is new on screen is in sight: the list is loaded, and the person is at its end. */
export function seesNews(state: WorkspaceState): boolean {
  const { activeConversationId, activeThreadId, behind, farUp } = state;
  const id = activeThreadId ?? activeConversationId;
  return id !== null && listOnScreen(state) !== undefined && !behind.has(id) && !farUp.has(id);
}

export function listOnScreen(state: WorkspaceState): MessageRecord[] | undefined {
  const { activeConversationId, activeThreadId, messages, replies } = state;
  return activeThreadId ? replies.get(activeThreadId) : messages.get(activeConversationId ?? '');
}

/**
 * Whether the person, who has the conversation on screen, sees a new message come. A reply shows only in its
 * thread, and a thread shows nothing else.
 */
export function comesInSight(state: WorkspaceState, { parentId }: Place): boolean {
  const { activeConversationId, activeThreadId, farUp } = state;
  return !farUp.has(activeThreadId ?? activeConversationId ?? '') && (parentId || null) === activeThreadId;
}

/** Whether what is new at a place counts as read. */
export function isReading(state: WorkspaceState, place: Place, { focused }: Pick<Reader, 'focused'>) {
  return focused && !state.leftUnread && isAt(state, place) && seesNews(state);
}

export function countsFor(
  { kind, authorMemberId }: Pick<MessageRecord, 'kind' | 'authorMemberId'>,
  { meId }: Pick<Reader, 'meId'>,
): boolean {
  return kind === 'message' && meId !== '' && authorMemberId !== meId;
}

function wasRead({ createdAt }: Pick<MessageRecord, 'createdAt'>, { lastReadAt }: ConversationRecord) {
  return Boolean(lastReadAt && lastReadAt >= createdAt);
}

export function mentionsReader(message: MessageRecord, conversation: ConversationRecord, meHandle: string) {
  if (mentionsHandle(message.body, meHandle)) return true;
  return Boolean(message.roomMention) && conversation.notify !== 'off';
}

function keep(state: WorkspaceState, conversation: ConversationRecord): WorkspaceState {
  return { ...state, conversations: put(state.conversations, conversation.id, conversation) };
}
