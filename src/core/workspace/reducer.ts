import type { MessageRecord } from '#/core/records/messages';
import type { Run } from '#/core/records/runs';
import { applyEvent, isOpen, keepConversation, withPreview } from './events';
import {
  changeHeld,
  changeList,
  changeMessage,
  isMessageChange,
  type ListPlace,
  type MessageChange,
  withMessage,
} from './messageLists';
import { mapById, mapOf, put } from './recordMap';
import { reuse, reuseList, reuseMap } from './reuse';
import { normalizeConversation } from './rules';
import { PAGE_SIZE, type WorkspaceAction, type WorkspaceState } from './state';

type Action<T extends WorkspaceAction['type']> = Extract<WorkspaceAction, { type: T }>;

/** The only way in which the workspace's state changes. What an action doesn't touch stays the same value. */
export function reduce(state: WorkspaceState, action: WorkspaceAction): WorkspaceState {
  switch (action.type) {
    case 'loaded':
      return loaded(state, action);
    case 'hydrate':
      return state.ready ? state : hydrated(state, action);
    case 'conversation-loaded':
      return conversationLoaded(state, action);
    case 'older-loaded': {
      const page = changesOf(action.since).reduce<MessageRecord[]>(changeHeld, action.messages);
      return {
        ...state,
        messages: put(state.messages, action.id, [...page, ...(state.messages.get(action.id) ?? [])]),
        complete: put(state.complete, action.id, action.messages.length < PAGE_SIZE),
      };
    }
    case 'thread-loaded':
      return threadLoaded(state, action);
    case 'pins-loaded':
      return { ...state, pins: put(state.pins, action.id, action.pins) };
    case 'latest-loaded':
      return latestLoaded(state, action);
    case 'runs-loaded':
      return withRuns(state, action.runs, action.since);

    case 'approvals':
      return { ...state, approvals: action.approvals };
    case 'interrupted':
      return { ...state, interrupted: action.interrupted };
    case 'held':
      return { ...state, held: action.held };
    case 'permissions':
      return { ...state, permissions: action.permissions };

    case 'conversation':
      return keepConversation(state, action.conversation);
    case 'archived-open': {
      const conversation = normalizeConversation(action.conversation);
      return { ...state, archived: put(state.archived, conversation.id, conversation) };
    }
    case 'member':
      return { ...state, members: put(state.members, action.member.id, action.member) };
    case 'message':
      // The person's own: it moves no counter.
      return applyEvent(state, { type: 'message.created', message: action.message }, '', '', true);
    case 'active':
      return { ...state, activeConversationId: action.id };
    case 'read': {
      const conversation = state.conversations.get(action.id);
      if (!conversation?.unread && !conversation?.mentions) return state;
      const read = { ...conversation, unread: 0, mentions: 0, lastReadAt: new Date().toISOString() };
      return { ...state, conversations: put(state.conversations, action.id, read) };
    }
    case 'event':
      return applyEvent(state, action.event, action.meId, action.meHandle, action.focused);
  }
}

function loaded(state: WorkspaceState, action: Action<'loaded'>): WorkspaceState {
  const live = reuseMap(state.conversations, action.conversations.map(normalizeConversation), idOf);
  // Those that were there to read when they were archived stay so.
  const archived = action.archived?.filter(({ id }) => isOpen(state, id)) ?? [...state.archived.values()];
  const next: WorkspaceState = {
    ...state,
    ready: true,
    workspace: reuse(state.workspace, action.workspace),
    members: reuseMap(state.members, action.members, idOf),
    conversations: live,
    archived: reuseMap(
      state.archived,
      archived.filter(({ id }) => !live.has(id)).map(normalizeConversation),
      idOf,
    ),
    gateways: reuseMap(state.gateways, action.gateways, idOf),
  };
  return (action.since ?? []).filter(changesRecords).reduce(reduce, next);
}

const idOf = ({ id }: { id: string }) => id;

/** Whether an action changes one of the records that `loaded` replaces. */
export function changesRecords(action: WorkspaceAction): boolean {
  if (action.type !== 'event') return ['conversation', 'member', 'read'].includes(action.type);
  return /^(conversation|member|gateway|workspace)\./.test(action.event.type);
}

function hydrated(state: WorkspaceState, { snapshot, messages }: Action<'hydrate'>): WorkspaceState {
  return {
    ...state,
    ready: true,
    workspace: snapshot.workspace,
    members: mapById(snapshot.members),
    conversations: mapById(snapshot.conversations.map(normalizeConversation)),
    gateways: mapById(snapshot.gateways),
    latest: mapOf((snapshot.latest ?? []).map((preview) => [preview.roomId, preview])),
    messages: mapOf([...messages, ...state.messages]),
  };
}

function conversationLoaded(state: WorkspaceState, action: Action<'conversation-loaded'>): WorkspaceState {
  const { id, since = [] } = action;
  const whole = action.messages.length < PAGE_SIZE;
  const place: ListPlace = { roomId: id, parentId: null, whole };
  const next = {
    ...state,
    messages: put(
      state.messages,
      id,
      reuseList(state.messages.get(id), changedMeanwhile(action.messages, since, place)),
    ),
    complete: put(state.complete, id, whole),
  };
  return withRuns(next, action.runs, since);
}

function threadLoaded(state: WorkspaceState, action: Action<'thread-loaded'>): WorkspaceState {
  const { id, roomId } = action.root;
  const root = changesOf(action.since).reduce<MessageRecord | null>(
    (held, change) => held && changeMessage(held, change),
    action.root,
  );
  // Deleted while its thread was loading.
  if (!root) return state;

  const replies = changedMeanwhile(action.replies, action.since, { roomId, parentId: id, whole: true });
  const list = state.messages.get(roomId);
  const updated =
    list &&
    reuseList(
      list,
      list.map((held) => (held.id === id ? { ...held, ...root } : held)),
    );
  return {
    ...state,
    replies: put(state.replies, id, reuseList(state.replies.get(id), replies)),
    roots: put(state.roots, id, reuse(state.roots.get(id), root)),
    messages: updated
      ? put(state.messages, roomId, withMessage(updated, root, state.complete.get(roomId) ?? false))
      : state.messages,
  };
}

function latestLoaded(state: WorkspaceState, action: Action<'latest-loaded'>): WorkspaceState {
  const latest = reuseMap(state.latest, action.latest, ({ roomId }) => roomId);
  const next: WorkspaceState = { ...state, latest };
  return changesOf(action.since).reduce(
    (result, change) => (change.type === 'message.created' ? withPreview(result, change.message) : result),
    next,
  );
}

function withRuns(state: WorkspaceState, loadedRuns: Run[], since: WorkspaceAction[] = []): WorkspaceState {
  let { runs } = state;
  for (const run of loadedRuns) runs = put(runs, run.id, reuse(runs.get(run.id), run));
  for (const action of since) {
    if (action.type === 'event' && action.event.type === 'run.updated') {
      runs = put(runs, action.event.run.id, action.event.run);
    }
  }
  return { ...state, runs };
}

/** A page that was loading, with what happened to its messages since it was asked for. */
function changedMeanwhile(page: MessageRecord[], since: WorkspaceAction[] | undefined, place: ListPlace) {
  return changesOf(since).reduce<MessageRecord[]>((list, change) => changeList(list, change, place), page);
}

/** What happened to messages in these actions. */
function changesOf(actions: WorkspaceAction[] = []): MessageChange[] {
  return actions.flatMap((action) => {
    if (action.type === 'message') return [{ type: 'message.created' as const, message: action.message }];
    return action.type === 'event' && isMessageChange(action.event) ? [action.event] : [];
  });
}
