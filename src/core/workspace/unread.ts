import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { mentionsHandle } from '#/core/text/mentions';
import { put } from './recordMap';
import type { WorkspaceState } from './state';

/*
 * What counts as unread, and when that changes. How far somebody has read is told by the times of messages,
 * which all come from the server: a phone's clock may be off.
 */

/** Who reads, and whether the app is in the foreground. Without an id nobody does: no counter moves. */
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
  if (isReading(state, message.roomId, reader)) {
    return keep(state, { ...conversation, lastReadAt: message.createdAt });
  }
  return keep(state, {
    ...conversation,
    unread: conversation.unread + 1,
    mentions: conversation.mentions + Number(mentionsReader(message, conversation, reader)),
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
  const mentioned = message !== undefined && mentionsReader(message, conversation, reader);
  return keep(state, {
    ...conversation,
    unread: conversation.unread - 1,
    mentions: Math.max(0, conversation.mentions - Number(mentioned)),
  });
}

/** The person has seen everything that is there. */
export function readAll(state: WorkspaceState, id: string): WorkspaceState {
  const conversation = state.conversations.get(id);
  if (!conversation?.unread && !conversation?.mentions) return state;
  const newest = newestTime(state, id);
  const lastReadAt = newest > (conversation.lastReadAt ?? '') ? newest : conversation.lastReadAt;
  return keep(state, { ...conversation, unread: 0, mentions: 0, lastReadAt });
}

/** When the newest message was written that is known of a conversation; "" without one. */
export function newestTime({ latest, messages }: WorkspaceState, id: string): string {
  const known = [latest.get(id), messages.get(id)?.at(-1)];
  return known.reduce(
    (newest, message) => (message && message.createdAt > newest ? message.createdAt : newest),
    '',
  );
}

export function isReading(state: WorkspaceState, roomId: string, { focused }: Pick<Reader, 'focused'>) {
  return focused && state.activeConversationId === roomId && !state.leftUnread;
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

function mentionsReader(message: MessageRecord, conversation: ConversationRecord, { meHandle }: Reader) {
  if (mentionsHandle(message.body, meHandle)) return true;
  return Boolean(message.roomMention) && conversation.notify !== 'off';
}

function keep(state: WorkspaceState, conversation: ConversationRecord): WorkspaceState {
  return { ...state, conversations: put(state.conversations, conversation.id, conversation) };
}
