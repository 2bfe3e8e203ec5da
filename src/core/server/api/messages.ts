import type { ActionResult } from '#/core/records/blocks';
import { asMessage, asPin, asSearchHit, asThread, listOf } from '#/core/records/check';
import type { ScheduledMessage } from '#/core/records/messages';
import { type Calls, type Fields, query } from '../calls';
import type { Abort } from '../request';

/** Sharing stored files again; `confirmWider` once the person agreed that more people will see them. */
export interface MessageExtra {
  fileIds?: string[];
  confirmWider?: boolean;
}

export interface ScheduledFields {
  roomId: string;
  parentId?: string | null;
  body: string;
  sendAt: string;
}

/** Paging, sending and changing messages, and the actions of their blocks. */
export function messageCalls({ send, read, list, record, answer }: Calls) {
  return {
    /** A page of top-level messages, oldest first: the newest one, or the one before a time. */
    messages: (roomId: string, before?: string | null) =>
      read(listOf(asMessage), 'GET', `/api/rooms/${roomId}/messages${query({ before })}`),
    thread: (messageId: string) => read(asThread, 'GET', `/api/messages/${messageId}/thread`),
    /** Marks a thread as read by itself, on servers with an inbox. What else is new in its conversation stays so. */
    readThread: (rootId: string) => send('POST', `/api/inbox/threads/${encodeURIComponent(rootId)}/read`, {}),
    postMessage: (
      roomId: string,
      body: string,
      parentId?: string | null,
      extra?: MessageExtra,
      abort?: Abort,
    ) =>
      read(
        asMessage,
        'POST',
        `/api/rooms/${roomId}/messages`,
        { body, parentId: parentId ?? null, ...extra },
        abort,
      ),
    /** What a watcher leaves in a conversation between agents. */
    postObserverNote: (roomId: string, body: string) =>
      read(asMessage, 'POST', `/api/rooms/${roomId}/notes`, { body }),
    editMessage: (messageId: string, body: string) =>
      read(asMessage, 'PATCH', `/api/messages/${messageId}`, { body }),
    deleteMessage: (messageId: string) => send('DELETE', `/api/messages/${messageId}`),
    /** Adds the person's reaction or takes it back. */
    react: (messageId: string, emoji: string) =>
      send('POST', `/api/messages/${messageId}/reactions`, { emoji }),
    shareAnswer: (chatId: string, messageId: string, toRoomId: string) =>
      read(asMessage, 'POST', `/api/agent-chats/${chatId}/share`, { messageId, toRoomId }),

    pins: (roomId: string) => read(listOf(asPin), 'GET', `/api/rooms/${roomId}/pins`),
    pin: (messageId: string) => send('POST', `/api/messages/${messageId}/pin`, {}),
    unpin: (messageId: string) => send('DELETE', `/api/messages/${messageId}/pin`),

    search: (q: string, roomId?: string | null) =>
      read(listOf(asSearchHit), 'GET', `/api/search${query({ q, roomId })}`),

    scheduled: (roomId?: string | null) =>
      list<ScheduledMessage>('GET', `/api/scheduled${query({ roomId })}`),
    scheduleMessage: (fields: ScheduledFields) => record<ScheduledMessage>('POST', '/api/scheduled', fields),
    cancelScheduled: (scheduledId: string) => send('DELETE', `/api/scheduled/${scheduledId}`),
    sendScheduledNow: (scheduledId: string) => send('POST', `/api/scheduled/${scheduledId}/send`, {}),

    blockAction: (messageId: string, fields: Fields = {}) =>
      answer<ActionResult>([], 'POST', `/api/messages/${messageId}/actions`, fields),
    blockSubmit: (messageId: string, fields: Fields = {}) =>
      answer<ActionResult>([], 'POST', `/api/messages/${messageId}/submit`, fields),
    blockChange: (messageId: string, blockId: string, fields: Fields = {}) =>
      send('POST', `/api/messages/${messageId}/blocks/${encodeURIComponent(blockId)}`, fields),
  };
}
