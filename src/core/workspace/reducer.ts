/*
 * Works out the next workspace state from the current one and a single action. Small actions are
 * settled in the switch, larger ones in the functions below it. An answer to a call may carry
 * `asked`, with the state from `before` the call and the actions `since`; records are merged
 * against the first, and message lists have the second replayed over them, so a slow answer
 * doesn't undo what came in meanwhile. `behind` ties the loaders together: while a list has an
 * entry there, a newly loaded page replaces it instead of being joined to it.
 */
import type { MessageRecord } from '#/core/records/messages';
import { listUnderChanges, underChanges } from './answers';
import {
  applyEvent,
  changeMessages,
  forget,
  inList,
  isOpen,
  keepConversation,
  UNREAD_NOTHING,
  withPreview,
} from './events';
import {
  changeHeld,
  changeList,
  changeMessage,
  isMessageChange,
  type ListPlace,
  type MessageChange,
  withMessage,
} from './messageLists';
import { drop, mapById, mapOf, put } from './recordMap';
import { reuse, reuseList, reuseMap } from './reuse';
import { normalizeConversation } from './rules';
import { type Asked, PAGE_SIZE, type WorkspaceAction, type WorkspaceState } from './state';
import { countersOf, readAll } from './unread';

type Action<T extends WorkspaceAction['type']> = Extract<WorkspaceAction, { type: T }>;

/** The only way in which the workspace's state changes. What an action doesn't touch stays the same value. */
export function reduce(state: WorkspaceState, action: WorkspaceAction): WorkspaceState {
  switch (action.type) {
    case 'loaded':
      return loaded(state, action);
    case 'hydrate':
      // Once anything has made the state ready, a snapshot is ignored, since it would overwrite
      // what was loaded.
      return state.ready ? state : hydrated(state, action);
    case 'conversation-loaded':
      return conversationLoaded(state, action);
    case 'older-loaded': {
      // Deleted messages go first, then the changes since the call are replayed over this older
      // page alone, before it is put in front of the list already held.
      const page = changesOf(action).reduce<MessageRecord[]>(changeHeld, stillThere(state, action.messages));
      // The length is that of the raw answer, so a full page that loses a deleted message isn't
      // taken for the last one. If the last page is exactly full, it takes one more answer, with 0
      // messages, to mark the list complete.
      return withMessages(
        { ...state, complete: put(state.complete, action.id, action.messages.length < PAGE_SIZE) },
        action.id,
        [...page, ...(state.messages.get(action.id) ?? [])],
      );
    }
    case 'thread-loaded':
      return threadLoaded(state, action);
    case 'pins-loaded':
      return { ...state, pins: put(state.pins, action.id, action.pins) };
    case 'latest-loaded':
      return latestLoaded(state, action);
    case 'runs-loaded':
      return withRuns(state, action);

    case 'gateways':
      return { ...state, ...withGateways(state, action) };
    case 'approvals':
      return { ...state, approvals: action.approvals };
    case 'interrupted':
      return { ...state, interrupted: action.interrupted };
    case 'held':
      return { ...state, held: action.held };
    case 'permissions':
      return { ...state, permissions: action.permissions };

    case 'conversation':
      return answered(state, action);
    case 'conversations':
      return withConversations(state, action);
    case 'archived-open': {
      const conversation = normalizeConversation(action.conversation);
      return { ...state, archived: put(state.archived, conversation.id, conversation) };
    }
    case 'member':
      return withMember(state, action);
    case 'message': {
      const { message, unheard } = action;
      // The deletion may be known before the message itself arrives; adding it then would bring it
      // back.
      if (state.deleted.has(message.id)) return state;
      // A reply belongs to the list of its thread, which is keyed by the root's id, and any other
      // message to that of its room.
      const list = message.parentId ?? message.roomId;
      const next = changeMessages(state, { type: 'message.created', message }, true);
      // A list that already has an entry, even 'newest', turns to 'between' with a new message.
      // One without an entry gets it only when the message is `unheard`.
      const behind = unheard || state.behind.has(list) ? put(state.behind, list, 'between') : state.behind;
      return withPreview({ ...next, behind }, message);
    }
    case 'active':
      return {
        ...state,
        activeConversationId: action.id,
        activeThreadId: action.threadId ?? null,
        leftUnread: false,
      };
    case 'read':
      return readAll(state, action.id);
    case 'thread-read':
      return { ...state, readThreads: put(state.readThreads, action.rootId, action.until) };
    // Sets the flag only for the conversation that is open, and keeps it until the next 'active'
    // action, even one for the same id.
    case 'left-unread':
      return {
        ...state,
        leftUnread: state.leftUnread || state.activeConversationId === action.id,
        readThreads: drop(state.readThreads, action.rootId),
      };
    case 'far-up': {
      // Taking the id out first moves it to the end of the set: with a and b held, a far-up a
      // gives b, a.
      const others = [...state.farUp].filter((id) => id !== action.id);
      return { ...state, farUp: new Set(action.farUp ? [...others, action.id] : others) };
    }
    case 'fell-behind':
      // Marks every held list, of rooms and threads alike, as 'newest', replacing earlier entries,
      // so that the next loaded page isn't joined to messages with a gap after them.
      return {
        ...state,
        pins: mapOf([]),
        behind: mapOf([...state.messages.keys(), ...state.replies.keys()].map((id) => [id, 'newest'])),
      };
    case 'event':
      return applyEvent(state, action.event, action);
  }
}

function loaded(state: WorkspaceState, action: Action<'loaded'>): WorkspaceState {
  const before = action.asked?.before ?? state;
  const members = listUnderChanges(action.members, before.members, state.members);
  const workspace = underChanges(action.workspace, before.workspace, state.workspace);
  // `withConversations` returns a whole state, so it has to be spread first; the fields after it
  // would otherwise be overwritten by their old values. Gateways change only if the answer brings
  // them.
  return {
    ...withConversations(state, action),
    ...(action.gateways && withGateways(state, { ...action, gateways: action.gateways })),
    ready: true,
    workspace: reuse(state.workspace, workspace ?? state.workspace),
    members: reuseMap(state.members, members, idOf),
  };
}

function withGateways(
  state: WorkspaceState,
  { gateways, asked }: Pick<Action<'gateways'>, 'gateways' | 'asked'>,
): Pick<WorkspaceState, 'gateways'> {
  const before = asked?.before ?? state;
  const list = listUnderChanges(gateways, before.gateways, state.gateways);
  return { gateways: reuseMap(state.gateways, list, idOf) };
}

/**
 * The person's conversations as the server answered, with what has changed here since. One that is missing
 * may only be archived: it stays until the archived ones are known.
 */
function withConversations(
  state: WorkspaceState,
  { conversations, archived, asked }: Action<'loaded' | 'conversations'>,
): WorkspaceState {
  const before = asked?.before ?? state;
  const list = listUnderChanges(conversations, before.conversations, state.conversations);
  const listed = new Set(list.map(idOf));
  if (!archived) for (const held of state.conversations.values()) if (!listed.has(held.id)) list.push(held);
  // `counts` has already chosen between the server's counters and the phone's.
  const settled = new Map(conversations.map((conversation) => [conversation.id, conversation]));
  const live = reuseMap(
    state.conversations,
    list.map((conversation) => {
      const own = settled.get(conversation.id) ?? conversation;
      // Nearly all of the thousands are the same objects as the last time: copy only those that differ.
      return normalizeConversation(
        own === conversation ? conversation : { ...conversation, ...countersOf(own) },
      );
    }),
    idOf,
  );

  // Archived conversations that the person could read until now stay readable.
  const open = archived?.filter(({ id }) => isOpen(state, id));
  // Without a list of archived conversations in the answer, those already held all stay.
  const readable = open
    ? listUnderChanges(open, before.archived, state.archived).map(normalizeConversation)
    : [...state.archived.values()];
  const next: WorkspaceState = {
    ...state,
    conversations: live,
    archived: reuseMap(
      state.archived,
      readable.filter(({ id }) => !live.has(id)),
      idOf,
    ),
  };
  // The ids come from the old state and are checked against the new one. Say a and b are held and
  // the answer lists only a: without `archived`, b stays live; with b in `archived`, it moves
  // there; with an empty `archived`, it is forgotten here.
  const held = [...state.conversations.keys(), ...state.archived.keys()];
  return held.filter((id) => !isOpen(next, id)).reduce(forget, next);
}

/**
 * Takes in a conversation that a call answered. What the phone knows of it stays where the answer is silent
 * or older.
 */
function answered(state: WorkspaceState, { conversation, asked }: Action<'conversation'>): WorkspaceState {
  const { id } = conversation;
  const of = ({ conversations, archived }: WorkspaceState) => conversations.get(id) ?? archived.get(id);
  const held = of(state);
  // Without `asked`, the held record is its own `before`, which means that nothing has changed
  // since.
  const before = asked ? of(asked.before) : held;
  const memberIds = conversation.memberIds ?? held?.memberIds;
  // Without member ids from either side the record would be incomplete. One that was there before
  // the call and is gone now was left or removed meanwhile, and the answer must not bring it back;
  // one that was never held is taken in.
  if (!memberIds || (before && !held)) return state;
  // The held record fills in what the answer leaves out. `memberIds` comes last, since an
  // undefined one in the answer would overwrite the held one.
  const merged = underChanges({ ...held, ...conversation, memberIds }, before, held);
  if (!merged) return state;
  // Later spreads win: a new conversation starts from the default counters, while one already held
  // keeps its own, whatever the answer says.
  return keepConversation(state, { ...UNREAD_NOTHING, ...merged, ...(held && countersOf(held)) });
}

/** The same for a member. An agent's settings are compared one by one: each may have changed by itself. */
function withMember(state: WorkspaceState, { member, asked }: Action<'member'>): WorkspaceState {
  const held = state.members.get(member.id);
  const before = asked ? asked.before.members.get(member.id) : held;
  const merged = underChanges(member, before, held);
  if (!merged) return state;
  // If this yields nothing, the `agent` key isn't written below, and the one in `merged` stays.
  const agent = member.agent && underChanges(member.agent, before?.agent, held?.agent);
  return { ...state, members: put(state.members, member.id, { ...merged, ...(agent && { agent }) }) };
}

const idOf = ({ id }: { id: string }) => id;

function hydrated(state: WorkspaceState, { snapshot, messages }: Action<'hydrate'>): WorkspaceState {
  // Lists already in the state win over the stored ones with the same id. Each stored list is
  // marked 'newest', so the first page from the server replaces it.
  return {
    ...state,
    ready: true,
    workspace: snapshot.workspace,
    members: mapById(snapshot.members),
    conversations: mapById(snapshot.conversations.map(normalizeConversation)),
    gateways: mapById(snapshot.gateways),
    latest: mapOf((snapshot.latest ?? []).map((preview) => [preview.roomId, preview])),
    messages: [...state.messages].reduce((all, [id, list]) => put(all, id, list), messages),
    behind: mapOf([...state.behind, ...Array.from(messages.keys(), (id) => [id, 'newest'] as const)]),
  };
}

function conversationLoaded(state: WorkspaceState, action: Action<'conversation-loaded'>): WorkspaceState {
  const { id, asked } = action;
  if (wentMeanwhile(state, asked, id)) return state;
  const page = changedMeanwhile(state, action, {
    roomId: id,
    parentId: null,
    whole: action.whole,
    oneOfMany: state.conversations.get(id)?.kind === 'agent',
  });
  // With messages 1 to 5 held and a page of 4 to 6, the join is at index 3: 1 to 3 are kept and
  // the page follows. If the page's first message isn't held, or the page is empty, the index is
  // -1 and nothing older is kept.
  const held = state.messages.get(id) ?? [];
  // A list that was followed all along keeps what comes before the page: somebody may be reading there.
  const joint = state.behind.has(id) ? -1 : held.findIndex((message) => message.id === page[0]?.id);
  // Before a page that reaches back to the first message there is nothing, or an earlier chat with an agent.
  const older = action.whole ? [] : held.slice(0, Math.max(0, joint));
  // When older messages stay in front, the page can't tell whether the first message is reached;
  // the earlier flag still holds.
  const whole = older.length > 0 ? (state.complete.get(id) ?? false) : action.whole;
  const next = { ...state, complete: put(state.complete, id, whole), behind: stillBehind(state, id, asked) };
  return withRuns(withMessages(next, id, reuseList(held, [...older, ...page])), action);
}

function withMessages(state: WorkspaceState, id: string, list: MessageRecord[]): WorkspaceState {
  const messages = put(state.messages, id, list);
  // The root of an opened thread is held in `roots` as well as in its room's list. Each new list
  // therefore passes its copy on; a root that the list doesn't contain stays as it was.
  let { roots } = state;
  for (const root of roots.values()) {
    const same = root.roomId === id && inList(messages, root);
    if (same) roots = put(roots, root.id, same);
  }
  return { ...state, messages, roots };
}

function threadLoaded(state: WorkspaceState, action: Action<'thread-loaded'>): WorkspaceState {
  const { id, roomId } = action.root;
  // Once a change has removed the root, it stays null for the rest of the replay.
  const root = changesOf(action).reduce<MessageRecord | null>(
    (held, change) => held && changeMessage(held, change),
    action.root,
  );
  // Deleted while its thread was loading.
  if (!root || state.deleted.has(id) || wentMeanwhile(state, action.asked, roomId)) return state;

  const replies = changedMeanwhile(
    state,
    { ...action, messages: action.replies },
    { roomId, parentId: id, whole: true },
  );
  const next: WorkspaceState = {
    ...state,
    replies: put(state.replies, id, reuseList(state.replies.get(id), replies)),
    roots: put(state.roots, id, reuse(state.roots.get(id), root)),
    behind: stillBehind(state, id, action.asked),
  };
  const list = state.messages.get(roomId);
  if (!list) return next;
  const updated = reuseList(
    list,
    list.map((held) => (held.id === id ? { ...held, ...root } : held)),
  );
  // A list that is behind only has its own copy of the root refreshed. Otherwise `withMessage`
  // also gets the root, and is told whether the list is complete.
  const messages = state.behind.has(roomId)
    ? updated
    : withMessage(updated, root, state.complete.get(roomId) ?? false);
  // `next` already holds the loaded root, so `withMessages` can replace it with the list's merged
  // copy.
  return withMessages(next, roomId, messages);
}

/** Whether a conversation was left, or taken away, while messages of it were loading. */
function wentMeanwhile(state: WorkspaceState, asked: Asked | undefined, id: string): boolean {
  // A conversation that wasn't open when the call was made doesn't count as gone, so its first
  // load is still accepted.
  return asked !== undefined && isOpen(asked.before, id) && !isOpen(state, id);
}

function stillBehind({ behind }: WorkspaceState, id: string, asked: Asked | undefined) {
  // If the list wasn't followed throughout the call, changes may be missing from the replay, and
  // the list stays behind although a page has come.
  return asked && !asked.followed ? put(behind, id, 'newest') : drop(behind, id);
}

function latestLoaded(state: WorkspaceState, action: Action<'latest-loaded'>): WorkspaceState {
  const latest = reuseMap(state.latest, action.latest, ({ roomId }) => roomId);
  return changesOf(action).reduce<WorkspaceState>(
    (next, change) => {
      if (change.type !== 'message.created' && change.type !== 'message.updated') return next;
      const { message } = change;
      // An update matters only if the preview shows that very message. It is looked up in `next`,
      // so a message created earlier in this replay counts too.
      const isNews =
        change.type === 'message.created' || next.latest.get(message.roomId)?.messageId === message.id;
      return isNews && !state.deleted.has(message.id) ? withPreview(next, message) : next;
    },
    { ...state, latest },
  );
}

function withRuns(state: WorkspaceState, { runs, asked }: Action<'runs-loaded' | 'conversation-loaded'>) {
  // Runs that the answer doesn't mention stay, and one for which the merge yields nothing is
  // skipped.
  const before = asked?.before ?? state;
  let next = state.runs;
  for (const answer of runs) {
    const run = underChanges(answer, before.runs.get(answer.id), state.runs.get(answer.id));
    if (run) next = put(next, run.id, reuse(next.get(run.id), run));
  }
  return { ...state, runs: next };
}

/** A page that was loading, with what happened to its messages since it was asked for. */
function changedMeanwhile(
  state: WorkspaceState,
  { messages, asked }: { messages: MessageRecord[]; asked?: Asked },
  place: ListPlace,
): MessageRecord[] {
  // Deleted messages are left out after the replay, because the replay itself may add a message
  // whose deletion is already known.
  const page = changesOf({ asked }).reduce<MessageRecord[]>(
    (list, change) => changeList(list, change, place),
    messages,
  );
  return stillThere(state, page);
}

/** Leaves out deleted messages: we may have heard of a deletion even before we asked for the page. */
function stillThere({ deleted }: WorkspaceState, page: MessageRecord[]): MessageRecord[] {
  return page.some(({ id }) => deleted.has(id)) ? page.filter(({ id }) => !deleted.has(id)) : page;
}

/** What happened to messages since something was asked for. */
function changesOf({ asked }: { asked?: Asked }): MessageChange[] {
  // Keeps the order in which things happened. A 'message' action is turned into a created event,
  // so that both sources replay alike; other actions yield nothing.
  return (asked?.since ?? []).flatMap((action) => {
    if (action.type === 'message') return [{ type: 'message.created' as const, message: action.message }];
    return action.type === 'event' && isMessageChange(action.event) ? [action.event] : [];
  });
}
