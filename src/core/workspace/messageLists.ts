import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import { isGone } from './messages';

/**
 * How loaded messages follow what happens to them. A conversation's list and a thread's replies live by
 * the same rules: a message is there once, at its time, as it was last seen. The same change may come
 * twice, from an event and over a page that was loading meanwhile, and then does nothing more.
 */

export type MessageChange = Extract<
  WorkspaceEvent,
  { type: 'message.created' | 'message.updated' | 'message.deleted' | 'pin.changed' }
>;

/** Which messages a list holds. */
export interface ListPlace {
  roomId: string;
  /** The thread's root; null for a conversation's own list. */
  parentId: string | null;
  /** Whether it reaches back to the first message. */
  whole: boolean;
  /** Newer messages may be missing. Another one at the end would hide the gap, so none is added. */
  behind?: boolean;
  /** The list shows one of several chats with an agent: changed messages of the others stay out. */
  oneOfMany?: boolean;
}

export function isMessageChange(event: WorkspaceEvent): event is MessageChange {
  return event.type.startsWith('message.') || event.type === 'pin.changed';
}

/** The list after a change: the same one when the change doesn't concern it. */
export function changeList(list: MessageRecord[], change: MessageChange, place: ListPlace): MessageRecord[] {
  const changed = changeHeld(list, change);
  if (change.type !== 'message.created' && change.type !== 'message.updated') return changed;
  const { message } = change;
  const isNew = change.type === 'message.created' && !message.editedAt;
  if (place.oneOfMany && !isNew) return changed;
  const belongs = message.roomId === place.roomId && message.parentId === place.parentId;
  return belongs && !place.behind && !isGone(message) ? withMessage(changed, message, place.whole) : changed;
}

/** What a change does to the messages that a list holds already. */
export function changeHeld(list: MessageRecord[], change: MessageChange): MessageRecord[] {
  let same = true;
  const changed: MessageRecord[] = [];
  for (const held of list) {
    const next = changeMessage(held, change);
    if (next !== held) same = false;
    if (next) changed.push(next);
  }
  return same ? list : changed;
}

/** One held message after a change, or null when the change deleted it. */
export function changeMessage(held: MessageRecord, change: MessageChange): MessageRecord | null {
  switch (change.type) {
    case 'message.created':
    case 'message.updated': {
      const { message } = change;
      if (message.id === held.id) return isGone(message) ? held : { ...held, ...message };
      return change.type === 'message.created' && message.parentId === held.id
        ? withReply(held, message)
        : held;
    }
    case 'message.deleted':
      return change.messageId === held.id ? null : held;
    case 'pin.changed':
      return change.messageId === held.id ? { ...held, pinned: change.pinned } : held;
  }
}

/** Puts a message in at its time, unless it is there or belongs to a page that isn't loaded yet. */
export function withMessage(list: MessageRecord[], message: MessageRecord, whole: boolean): MessageRecord[] {
  if (list.some((held) => held.id === message.id)) return list;
  const later = list.findIndex((held) => held.createdAt > message.createdAt);
  if (later < 0) return [...list, message];
  if (later === 0 && !whole) return list;
  return [...list.slice(0, later), message, ...list.slice(later)];
}

/** A thread's root with one more reply. The time of its newest reply tells which ones it has counted. */
function withReply(root: MessageRecord, reply: MessageRecord): MessageRecord {
  if (root.lastReplyAt && root.lastReplyAt >= reply.createdAt) return root;
  const author = reply.authorMemberId;
  const authors = root.replyAuthorIds ?? [];
  return {
    ...root,
    replyCount: (root.replyCount ?? 0) + 1,
    lastReplyAt: reply.createdAt,
    replyAuthorIds: author ? [author, ...authors.filter((id) => id !== author)].slice(0, 3) : authors,
  };
}
