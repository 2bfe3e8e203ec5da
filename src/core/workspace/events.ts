import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import { mentionsHandle } from '#/core/text/mentions';
import { changeList, changeMessage, type MessageChange } from './messageLists';
import { previewOf } from './messages';
import { drop, mapOf, put } from './recordMap';
import { canPostFor, normalizeConversation } from './rules';
import type { WorkspaceState } from './state';

/**
 * Takes in what the server pushed. `focused` says whether the app is in the foreground: messages that
 * the person is looking at don't count as unread.
 */
export function applyEvent(
  state: WorkspaceState,
  event: WorkspaceEvent,
  meId: string,
  meHandle: string,
  focused: boolean,
): WorkspaceState {
  switch (event.type) {
    case 'message.created': {
      const { message } = event;
      const next = withPreview(changeMessages(state, event), message);
      const seen = focused && state.activeConversationId === message.roomId;
      const counts = message.kind === 'message' && meId !== '' && message.authorMemberId !== meId;
      if (!counts || seen || heldMessage(state, message.id, message)) return next;
      return count(next, message.roomId, 1, mentionsMe(state, message, meHandle));
    }
    case 'message.updated': {
      const { message } = event;
      const next = changeMessages(state, event);
      return state.latest.get(message.roomId)?.messageId === message.id ? withPreview(next, message) : next;
    }
    case 'pin.changed':
      return countPin(changeMessages(state, event), event);
    case 'message.deleted': {
      const { messageId, roomId, authorMemberId, createdAt } = event;
      const message = heldMessage(state, messageId, event);
      const next = withoutMessage(changeMessages(state, event), roomId, messageId);
      const conversation = state.conversations.get(roomId);
      if (!conversation?.unread || meId === '' || authorMemberId === meId) return next;
      if (conversation.lastReadAt && conversation.lastReadAt >= createdAt) return next;
      return count(next, roomId, -1, Boolean(message && mentionsMe(state, message, meHandle)));
    }

    case 'conversation.updated': {
      const { conversation } = event;
      if (!conversation.memberIds.includes(meId)) return forget(state, conversation.id);
      return keepConversation(state, {
        ...UNREAD_NOTHING,
        ...(state.conversations.get(conversation.id) ?? state.archived.get(conversation.id)),
        ...conversation,
        archivedAt: conversation.archivedAt ?? null,
        canPost: canPostFor(conversation, meId),
      });
    }
    case 'conversation.removed':
      return forget(state, event.conversationId);

    case 'run.updated':
      return { ...state, runs: put(state.runs, event.run.id, event.run) };
    case 'member.updated':
      return { ...state, members: put(state.members, event.member.id, event.member) };
    case 'member.removed':
      return { ...state, members: drop(state.members, event.memberId) };
    case 'gateway.updated':
      return { ...state, gateways: put(state.gateways, event.gateway.id, event.gateway) };
    case 'gateway.removed':
      return withoutGateway(state, event.gatewayId);
    case 'workspace.updated':
      return { ...state, workspace: event.workspace };
    default:
      return state;
  }
}

const UNREAD_NOTHING = {
  unread: 0,
  mentions: 0,
  notify: 'mentions',
  notifyChosen: false,
  lastReadAt: null,
} as const;

/**
 * Stores a conversation where it belongs. One that is archived while it is there to read stays readable
 * with its messages; nobody works in it any more.
 */
export function keepConversation(state: WorkspaceState, record: ConversationRecord): WorkspaceState {
  const { id } = record;
  const conversation = normalizeConversation(record);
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
function forget(state: WorkspaceState, id: string): WorkspaceState {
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

/** Takes a change into every list that may hold the message. */
function changeMessages(state: WorkspaceState, change: MessageChange): WorkspaceState {
  const { id, roomId, parentId } = subjectOf(change);
  let { messages, replies, roots } = state;

  const list = messages.get(roomId);
  if (list) {
    const whole = state.complete.get(roomId) ?? false;
    messages = put(messages, roomId, changeList(list, change, { roomId, parentId: null, whole }));
  }

  // A pin doesn't say whether it is on a reply.
  const threads = change.type === 'pin.changed' ? [...replies.keys()] : parentId ? [parentId] : [];
  for (const rootId of threads) {
    const thread = replies.get(rootId);
    if (thread)
      replies = put(replies, rootId, changeList(thread, change, { roomId, parentId: rootId, whole: true }));
  }

  for (const rootId of parentId ? [id, parentId] : [id]) {
    const root = roots.get(rootId);
    const changed = root && changeMessage(root, change);
    if (changed) roots = put(roots, rootId, changed);
  }
  return { ...state, messages, replies, roots };
}

/** The message that a change is about, as far as the change tells. */
function subjectOf(change: MessageChange): Pick<MessageRecord, 'id' | 'roomId' | 'parentId'> {
  if ('message' in change) return change.message;
  const { messageId: id, roomId } = change;
  return { id, roomId, parentId: change.type === 'message.deleted' ? change.parentId : null };
}

function withoutMessage(state: WorkspaceState, roomId: string, messageId: string): WorkspaceState {
  const pins = state.pins.get(roomId);
  return {
    ...state,
    replies: drop(state.replies, messageId),
    roots: drop(state.roots, messageId),
    pins: pins
      ? put(
          state.pins,
          roomId,
          pins.filter((pin) => pin.messageId !== messageId),
        )
      : state.pins,
    latest: state.latest.get(roomId)?.messageId === messageId ? drop(state.latest, roomId) : state.latest,
  };
}

function heldMessage(
  state: WorkspaceState,
  id: string,
  { roomId, parentId }: { roomId: string; parentId: string | null },
): MessageRecord | undefined {
  const list = parentId === null ? state.messages.get(roomId) : state.replies.get(parentId);
  return list?.find((message) => message.id === id) ?? state.roots.get(id);
}

/** The newest message of a conversation, be it a reply. */
export function withPreview(state: WorkspaceState, message: MessageRecord): WorkspaceState {
  const held = state.latest.get(message.roomId);
  if (message.kind !== 'message' || (held && held.createdAt > message.createdAt)) return state;
  return { ...state, latest: put(state.latest, message.roomId, previewOf(message)) };
}

function mentionsMe(state: WorkspaceState, message: MessageRecord, handle: string): boolean {
  if (mentionsHandle(message.body, handle)) return true;
  return Boolean(message.roomMention) && state.conversations.get(message.roomId)?.notify !== 'off';
}

/** Counts a message of somebody else as unread, or takes one back. */
function count(state: WorkspaceState, roomId: string, by: 1 | -1, mention: boolean): WorkspaceState {
  const conversation = state.conversations.get(roomId);
  if (!conversation) return state;
  const { unread, mentions } = conversation;
  return {
    ...state,
    conversations: put(state.conversations, roomId, {
      ...conversation,
      unread: unread + by,
      mentions: mention ? Math.max(0, mentions + by) : mentions,
    }),
  };
}

function countPin(
  state: WorkspaceState,
  { roomId, pinned }: Extract<MessageChange, { type: 'pin.changed' }>,
): WorkspaceState {
  const conversation = state.conversations.get(roomId);
  const pinCount = Math.max(0, (conversation?.pinCount ?? 0) + (pinned ? 1 : -1));
  return {
    ...state,
    // To be loaded afresh.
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
