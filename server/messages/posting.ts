import type { MessageRecord, SystemRecord } from '#/core/records/messages';
import { mentionsHandle } from '#/core/text/mentions';
import { badRequest, found } from '../http/refusal';
import { newId } from '../state/ids';
import type { Conversation, Space } from '../state/space';

const BODY_MAX = 40_000;

export const NO_MESSAGE = "That message doesn't exist any more.";

/** Called with every new message, after everyone was told of it. */
type Listener = (space: Space, conversation: Conversation, message: MessageRecord) => void;

const listeners = new Set<Listener>();

/** Lets a subsystem act on new messages, as agents do when they are mentioned. */
export function onPosted(listener: Listener): void {
  listeners.add(listener);
}

const removals = new Set<(space: Space, message: MessageRecord) => void>();

/** Lets a subsystem act on deleted messages, as tasks do that were made from one. */
export function onRemoved(listener: (space: Space, message: MessageRecord) => void): void {
  removals.add(listener);
}

export type NewMessage = Partial<MessageRecord> & Pick<MessageRecord, 'body'>;

/** Adds a message to a conversation and tells everyone in it. */
export function post(space: Space, conversation: Conversation, fields: NewMessage): MessageRecord {
  const message = addMessage(space, conversation, { createdAt: space.stamp(), ...fields });
  space.push({ type: 'message.created', message }, conversation.record.memberIds);
  for (const listener of listeners) listener(space, conversation, message);
  return message;
}

/** Adds a message and nothing else. The seed writes the past with it, oldest first. */
export function addMessage(
  space: Space,
  conversation: Conversation,
  fields: NewMessage & Pick<MessageRecord, 'createdAt'>,
): MessageRecord {
  const message: MessageRecord = {
    id: newId('msg'),
    roomId: conversation.record.id,
    parentId: null,
    kind: 'message',
    ...fields,
  };
  if (message.kind === 'message') {
    message.roomMention = mentionsRoom(space, conversation, message.body);
    message.rooms = roomsIn(space, message.body);
  }
  conversation.messages.push(message);
  conversation.sessions.at(-1)?.messageIds.add(message.id);
  space.messages.set(message.id, message);
  const author = message.authorMemberId;
  const root = message.parentId ? space.messages.get(message.parentId) : undefined;
  if (root) {
    root.replyCount = (root.replyCount ?? 0) + 1;
    root.lastReplyAt = message.createdAt;
    const others = (root.replyAuthorIds ?? []).filter((id) => id !== author);
    root.replyAuthorIds = (author ? [author, ...others] : others).slice(0, 3);
  }
  return message;
}

/** A text as one that somebody else wrote. */
export const quote = (body: string) => body.replace(/^/gm, '> ');

export function postSystem(
  space: Space,
  conversation: Conversation,
  system: SystemRecord,
  body: string,
): MessageRecord {
  return post(space, conversation, { kind: 'system', body, system, authorMemberId: system.actorId ?? null });
}

/** Tells everyone how a message is now. */
export function changed(space: Space, message: MessageRecord): MessageRecord {
  const conversation = space.conversations.get(message.roomId);
  if (conversation) space.push({ type: 'message.updated', message }, conversation.record.memberIds);
  return message;
}

/** Deletes a message. One with replies leaves its place behind, so that the thread keeps its root. */
export function remove(space: Space, message: MessageRecord): void {
  const conversation = space.conversations.get(message.roomId);
  if (!conversation) return;
  for (const tell of removals) tell(space, message);
  conversation.pins = conversation.pins.filter(({ messageId }) => messageId !== message.id);
  if (!message.parentId && conversation.messages.some(({ parentId }) => parentId === message.id)) {
    Object.assign(message, { deleted: true, body: '', attachments: [], reactions: [], pinned: false });
    changed(space, message);
    return;
  }
  conversation.messages = conversation.messages.filter(({ id }) => id !== message.id);
  space.messages.delete(message.id);
  space.push(
    {
      type: 'message.deleted',
      messageId: message.id,
      roomId: message.roomId,
      parentId: message.parentId,
      authorMemberId: message.authorMemberId,
      createdAt: message.createdAt,
    },
    conversation.record.memberIds,
  );
  const root = message.parentId ? space.messages.get(message.parentId) : undefined;
  if (root) replyRemoved(space, conversation, root);
}

function replyRemoved(space: Space, conversation: Conversation, root: MessageRecord): void {
  const replies = conversation.messages.filter(({ parentId }) => parentId === root.id);
  if (root.deleted && replies.length === 0) {
    remove(space, root);
    return;
  }
  const authors = replies.flatMap(({ authorMemberId }) => authorMemberId ?? []).reverse();
  root.replyCount = replies.length;
  root.lastReplyAt = replies.at(-1)?.createdAt ?? null;
  root.replyAuthorIds = [...new Set(authors)].slice(0, 3);
  changed(space, root);
}

/** The body of a message as somebody sent it. */
export function checkedBody(text: string | null, mayBeEmpty = false): string {
  const body = (text ?? '').trim();
  if (!body && !mayBeEmpty) throw badRequest('Write something first.');
  if (body.length > BODY_MAX)
    throw badRequest(`A message has at most ${BODY_MAX.toLocaleString('en-US')} characters.`);
  return body;
}

/** The root of the thread that a message is sent to; null at the top level. */
export function threadIn(space: Space, conversation: Conversation, parentId: string | null): string | null {
  if (!parentId) return null;
  const parent = space.messages.get(parentId);
  const here = parent?.roomId === conversation.record.id ? parent : null;
  const { id, parentId: root } = found(here, 'That thread was deleted.');
  return root ?? id;
}

/** "@room" and its other names call on everybody, where there are enough people for it to matter. */
function mentionsRoom(space: Space, { record }: Conversation, body: string): boolean {
  if (record.kind === 'agent' || record.memberIds.length < 3 || !space.has('room-mention')) return false;
  const names = space.has('channel-mention') ? ['room', 'channel', 'all', 'everyone', 'here'] : ['room'];
  return names.some((name) => mentionsHandle(body, name));
}

/** The rooms that a body refers to. Names of private rooms never leave them. */
function roomsIn(space: Space, body: string): { id: string; name: string }[] {
  const names = new Set(
    [...body.matchAll(/(?:^|[^\w#&/=?])#([a-z0-9][a-z0-9-]*)/gi)].map(([, name]) => name?.toLowerCase()),
  );
  if (names.size === 0) return [];
  return [...space.conversations.values()].flatMap(({ record: { id, name, kind, private: hidden } }) =>
    kind === 'room' && name && !hidden && names.has(name) ? [{ id, name }] : [],
  );
}
