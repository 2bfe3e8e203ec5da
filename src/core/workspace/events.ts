import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord, Pin } from '#/core/records/messages';
import { changeList, changeMessage, type MessageChange } from './messageLists';
import { previewOf } from './messages';
import { drop, mapOf, put } from './recordMap';
import { reuseParts } from './reuse';
import { canPostFor, normalizeConversation } from './rules';
import { findMessage, type WorkspaceState } from './state';
import { countGone, countNew, isReading, type Reader, readAll } from './unread';

/** Takes in what the server pushed. */
export function applyEvent(state: WorkspaceState, event: WorkspaceEvent, reader: Reader): WorkspaceState {
  switch (event.type) {
    case 'message.created': {
      const { message } = event;
      if (state.deleted.has(message.id)) return state;
      const next = countNew(withPreview(changeMessages(state, event), message), message, reader);
      // The messages that we hold belong to the chat before this one.
      return isOtherChat(message) && next.messages.has(message.roomId)
        ? { ...next, behind: put(next.behind, message.roomId, 'newest') }
        : next;
    }
    case 'message.updated': {
      const { message } = event;
      if (state.deleted.has(message.id)) return state;
      const next = changeMessages(state, event);
      if (message.deleted) {
        const before = heldMessage(state, message.id, message);
        // The server may repeat a deletion. The message as we held it tells whether this is the first time:
        // only then does it leave the unread count.
        return withoutPreview(
          before ? countGone(next, message, before, reader) : next,
          message.roomId,
          message.id,
        );
      }
      return state.latest.get(message.roomId)?.messageId === message.id ? withPreview(next, message) : next;
    }
    case 'pin.changed':
      return countPin(changeMessages(state, event), event, findMessage(state, event.messageId, event.roomId));
    case 'message.deleted': {
      const { messageId: id, roomId } = event;
      if (state.deleted.has(id)) return state;
      const next = withoutPreview(changeMessages(state, event), roomId, id);
      return {
        ...countGone(next, event, heldMessage(state, id, event), reader),
        replies: drop(next.replies, id),
        roots: drop(next.roots, id),
        deleted: new Set([...state.deleted, id].slice(-MOST_DELETED)),
      };
    }

    case 'conversation.updated': {
      const { conversation } = event;
      if (!conversation.memberIds.includes(reader.meId)) return forget(state, conversation.id);
      const next = keepConversation(state, {
        ...UNREAD_NOTHING,
        ...(state.conversations.get(conversation.id) ?? state.archived.get(conversation.id)),
        ...conversation,
        archivedAt: conversation.archivedAt ?? null,
        canPost: canPostFor(conversation, reader.meId),
      });
      // The event's counters may be older than our read mark: where the person is reading, nothing is unread.
      const place = { roomId: conversation.id, parentId: null };
      return isReading(state, place, reader) ? readAll(next, conversation.id) : next;
    }
    case 'conversation.removed':
      return forget(state, event.conversationId);

    case 'run.updated':
      return { ...state, runs: put(state.runs, event.run.id, event.run) };
    case 'member.updated':
      return { ...state, members: put(state.members, event.member.id, event.member) };
    case 'member.removed':
      return withoutMember(state, event.memberId);
    case 'gateway.updated':
      return { ...state, gateways: put(state.gateways, event.gateway.id, event.gateway) };
    case 'gateway.removed':
      return withoutGateway(state, event.gatewayId);
    case 'workspace.updated': {
      const { workspace } = event;
      const capabilities = workspace.capabilities ?? state.workspace.capabilities;
      return { ...state, workspace: { ...workspace, capabilities } };
    }
    default:
      return state;
  }
}

/** What a removed member wrote stays under the name they had, as the server tells it from now on. */
function withoutMember(state: WorkspaceState, id: string): WorkspaceState {
  const member = state.members.get(id);
  if (!member) return state;
  const { displayName, handle, kind } = member;
  const isTheirs = ({ authorMemberId }: MessageRecord) => authorMemberId === id;
  const signed = (message: MessageRecord) =>
    isTheirs(message) ? { ...message, formerAuthor: { displayName, handle, kind } } : message;
  const signedIn = (lists: WorkspaceState['messages']) =>
    [...lists]
      .filter(([, list]) => list.some(isTheirs))
      .reduce((all, [key, list]) => put(all, key, list.map(signed)), lists);
  return {
    ...state,
    members: drop(state.members, id),
    messages: signedIn(state.messages),
    replies: signedIn(state.replies),
    roots: [...state.roots]
      .filter(([, root]) => isTheirs(root))
      .reduce((all, [key, root]) => put(all, key, signed(root)), state.roots),
  };
}

/** Whether the person has begun a new chat with an agent there, or gone back to an earlier one. */
export function isOtherChat({ system }: MessageRecord): boolean {
  return system?.event === 'chat_reset' || system?.event === 'chat_switch';
}

/** How many deleted messages we remember: late news of one comes within seconds. */
const MOST_DELETED = 200;

/** The counters of a conversation that is new to the phone. */
export const UNREAD_NOTHING = {
  unread: 0,
  mentions: 0,
  notify: 'mentions',
  notifyChosen: false,
  lastReadAt: null,
} as const;

/**
 * Stores a conversation among the live or the archived ones. One that is archived while the person can read
 * it stays readable with its messages; nobody works in it any more.
 */
export function keepConversation(state: WorkspaceState, record: ConversationRecord): WorkspaceState {
  const { id } = record;
  // The server sends the whole record again whenever the person has read something.
  const held = state.conversations.get(id) ?? state.archived.get(id);
  const conversation = reuseParts(held, normalizeConversation(record));
  if (!conversation.archivedAt) {
    return {
      ...state,
      conversations: put(state.conversations, id, conversation),
      archived: drop(state.archived, id),
    };
  }
  if (!isOpen(state, id)) return forget(state, id);
  return {
    ...withoutRequests(state, id),
    conversations: drop(state.conversations, id),
    archived: put(state.archived, id, conversation),
    latest: drop(state.latest, id),
  };
}

/** Whether a conversation is there to read, archived or not. */
export function isOpen(state: WorkspaceState, id: string): boolean {
  return state.conversations.has(id) || state.archived.has(id);
}

/** Removes a conversation and everything that hangs on it. */
export function forget(state: WorkspaceState, id: string): WorkspaceState {
  const elsewhere = (record: { roomId: string } | undefined) => record?.roomId !== id;
  return {
    ...withoutRequests(state, id),
    conversations: drop(state.conversations, id),
    archived: drop(state.archived, id),
    messages: drop(state.messages, id),
    complete: drop(state.complete, id),
    pins: drop(state.pins, id),
    latest: drop(state.latest, id),
    replies: keepWhere(state.replies, (replies, rootId) => elsewhere(state.roots.get(rootId) ?? replies[0])),
    roots: keepWhere(state.roots, elsewhere),
    runs: keepWhere(state.runs, elsewhere),
    activeConversationId: state.activeConversationId === id ? null : state.activeConversationId,
  };
}

function keepWhere<V>(map: ReadonlyMap<string, V>, test: (value: V, key: string) => boolean) {
  return mapOf([...map].filter(([key, value]) => test(value, key)));
}

function withoutRequests(state: WorkspaceState, roomId: string): WorkspaceState {
  return {
    ...state,
    approvals: state.approvals.filter(({ run }) => run.roomId !== roomId),
    permissions: state.permissions.filter((permission) => permission.roomId !== roomId),
  };
}

/**
 * Takes a change into every list that may hold the message. The person's `own` message shows even in a list
 * that lacks newer ones.
 */
export function changeMessages(state: WorkspaceState, change: MessageChange, own = false): WorkspaceState {
  const { id, roomId, parentId } = subjectOf(change);
  const isBehind = (list: string) => !own && state.behind.has(list);
  let { messages, replies, roots, pins } = state;

  const list = messages.get(roomId);
  if (list) {
    const place = {
      roomId,
      parentId: null,
      whole: state.complete.get(roomId) ?? false,
      behind: isBehind(roomId),
      oneOfMany: state.conversations.get(roomId)?.kind === 'agent',
    };
    messages = put(messages, roomId, changeList(list, change, place));
  }

  // The event doesn't say whether the pinned message is a reply.
  const threads = change.type === 'pin.changed' ? [...replies.keys()] : parentId ? [parentId] : [];
  for (const rootId of threads) {
    const thread = replies.get(rootId);
    if (!thread) continue;
    const place = { roomId, parentId: rootId, whole: true, behind: isBehind(rootId) };
    replies = put(replies, rootId, changeList(thread, change, place));
  }

  for (const rootId of parentId ? [id, parentId] : [id]) {
    const root = roots.get(rootId);
    const changed = root && (inList(messages, root) ?? changeMessage(root, change));
    if (changed) roots = put(roots, rootId, changed);
  }

  const pinned = pins.get(roomId);
  if (pinned) pins = put(pins, roomId, changePins(pinned, change));
  return { ...state, messages, replies, roots, pins };
}

/**
 * The same message as its conversation's list holds it. A thread's root must be that very record: the
 * thread's screen and searches by id must not find two versions of it.
 */
export function inList(messages: WorkspaceState['messages'], { id, roomId }: MessageRecord) {
  return messages.get(roomId)?.find((message) => message.id === id);
}

function changePins(pins: Pin[], change: MessageChange): Pin[] {
  const changed = pins.flatMap((pin) => {
    const message = changeMessage(pin.message, change);
    if (!message || message.deleted) return [];
    return message === pin.message ? pin : { ...pin, message };
  });
  return changed.length === pins.length && changed.every((pin, index) => pin === pins[index])
    ? pins
    : changed;
}

/** The message that a change is about, as far as the change tells. */
export function subjectOf(change: MessageChange): Pick<MessageRecord, 'id' | 'roomId' | 'parentId'> {
  if ('message' in change) return change.message;
  const { messageId: id, roomId } = change;
  return { id, roomId, parentId: change.type === 'message.deleted' ? change.parentId : null };
}

/** A deleted message is no conversation's newest one. */
function withoutPreview(state: WorkspaceState, roomId: string, messageId: string): WorkspaceState {
  if (state.latest.get(roomId)?.messageId !== messageId) return state;
  return { ...state, latest: drop(state.latest, roomId) };
}

function heldMessage(
  state: WorkspaceState,
  id: string,
  { roomId, parentId }: { roomId: string; parentId: string | null },
): MessageRecord | undefined {
  const list = parentId === null ? state.messages.get(roomId) : state.replies.get(parentId);
  return list?.find((message) => message.id === id) ?? state.roots.get(id);
}

/** Keeps a message or reply as its conversation's newest, unless we know a newer one. */
export function withPreview(state: WorkspaceState, message: MessageRecord): WorkspaceState {
  const held = state.latest.get(message.roomId);
  if (message.kind !== 'message' || message.deleted) return state;
  if (held && held.createdAt > message.createdAt) return state;
  return { ...state, latest: put(state.latest, message.roomId, previewOf(message)) };
}

function countPin(
  state: WorkspaceState,
  { roomId, pinned }: Extract<MessageChange, { type: 'pin.changed' }>,
  before: MessageRecord | undefined,
): WorkspaceState {
  const conversation = state.conversations.get(roomId);
  const known = before && Boolean(before.pinned) === pinned;
  const by = known ? 0 : pinned ? 1 : -1;
  const pinCount = Math.max(0, (conversation?.pinCount ?? 0) + by);
  return {
    ...state,
    // The list of pins has to be loaded again.
    pins: drop(state.pins, roomId),
    conversations: conversation
      ? put(state.conversations, roomId, { ...conversation, pinCount })
      : state.conversations,
  };
}

function withoutGateway(state: WorkspaceState, gatewayId: string): WorkspaceState {
  let { members } = state;
  for (const member of members.values()) {
    if (member.agent?.gatewayId !== gatewayId) continue;
    members = put(members, member.id, { ...member, agent: { ...member.agent, gatewayId: null } });
  }
  return { ...state, members, gateways: drop(state.gateways, gatewayId) };
}
