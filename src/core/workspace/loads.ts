import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import type { Workspace } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { serverHas } from '#/core/server/features';
import { ApiError } from '#/core/server/request';
import { changesRecords } from './reducer';
import { PAGE_SIZE, type WorkspaceAction } from './state';
import type { WorkspaceStore } from './store';

/** They come one after the other, and what is new shows only with the last of them. */
const MOST_PAGES = 5;

/** How long after a failure what is missing is asked for again: a connection that stands gives no occasion. */
export const RETRY_DELAY = 10_000;

export type Loads = ReturnType<typeof createLoads>;

/** Everything that the workspace's state is filled with from the server. */
export function createLoads({ ask, dispatch, state, parts }: WorkspaceStore, api: Api) {
  const approvals = inBackground(() =>
    ask('approvals', api.approvals, (list) => dispatch({ type: 'approvals', approvals: list })),
  );
  const permissions = inBackground(() =>
    ask('permissions', api.permissions, (list) => dispatch({ type: 'permissions', permissions: list })),
  );
  const interrupted = inBackground(() =>
    ask('interrupted', api.interruptedRuns, (list) => dispatch({ type: 'interrupted', interrupted: list })),
  );
  const held = inBackground(() =>
    ask('held', api.heldKnowledge, (list) => dispatch({ type: 'held', held: list })),
  );
  const latest = inBackground(() =>
    ask('latest', api.latest, (list, since) => {
      dispatch({ type: 'latest-loaded', latest: list, since });
      // It may have been one of these.
      if (since.some(tellsOf('message.deleted'))) latest();
    }),
  );
  const todaysRuns = inBackground(() => {
    const midnight = new Date();
    midnight.setHours(0, 0, 0, 0);
    const load = () => api.runsSince(midnight.toISOString());
    return ask('runs', load, (runs, since) => dispatch({ type: 'runs-loaded', runs, since }));
  });
  /** For a conversation that the state hasn't heard of, and for counters that may be wrong. */
  const conversations = inBackground(() =>
    ask('conversations', api.conversations, (list, since) => {
      dispatch(
        ...list.map((conversation) => ({ type: 'conversation' as const, conversation })),
        ...since.filter(changesRecords),
      );
      recount(since);
    }),
  );

  /** A failure leaves what is there, and is made good later: a lost connection loads everything anew anyway. */
  function inBackground(load: () => Promise<unknown>): () => Promise<void> {
    let again: ReturnType<typeof setTimeout> | undefined;
    return async function run() {
      clearTimeout(again);
      try {
        await load();
      } catch (failure) {
        // A refusal would only be repeated.
        if (failure instanceof ApiError && failure.status >= 400 && failure.status < 500) return;
        clearTimeout(again);
        again = setTimeout(() => parts().connection === 'online' && run(), RETRY_DELAY);
      }
    };
  }

  /** Nobody can tell whether the server had counted what happened while it answered. */
  function recount(since: WorkspaceAction[]): void {
    const counted = ['message.created', 'message.deleted', 'pin.changed'] as const;
    if (counted.some((type) => since.some(tellsOf(type)))) conversations();
  }

  async function workspace(): Promise<void> {
    const loaded = await ask('workspace', readWorkspace, (answer, since) => {
      dispatch({ type: 'loaded', ...answer, since });
      recount(since);
    });
    approvals();
    permissions();
    if (serverHas(loaded.workspace, 'run-leases')) interrupted();
    if (serverHas(loaded.workspace, 'memory-review')) held();
    latest();
    todaysRuns();
  }

  async function readWorkspace() {
    const [record, members, live, gateways] = await Promise.all([
      api.workspace(),
      api.members(),
      api.conversations(),
      api.gateways(),
    ]);
    const ids = new Set(live.map(({ id }) => id));
    const open = [...state().conversations.keys(), ...state().archived.keys()];
    // One that is missing was archived and can still be read, or it is lost to the person.
    const archived = open.every((id) => ids.has(id)) ? undefined : await readArchived(record);
    return { workspace: record, members, conversations: live, gateways, archived };
  }

  async function readArchived(record: Workspace): Promise<ConversationRecord[]> {
    const lists = await Promise.all([
      serverHas(record, 'room-archive') ? api.archivedConversations() : [],
      serverHas(record, 'dm-archive') ? api.archivedDms() : [],
    ]);
    return lists.flat();
  }

  /** Conversations whose messages may lack what happened while the phone was away. */
  const behind = new Set<string>();

  /** The newest messages of a conversation, and what agents do there. */
  async function conversation(id: string, pages = 1): Promise<void> {
    behind.delete(id);
    try {
      await ask(
        `messages ${id}`,
        // What agents do there comes with events too: without it the messages can still be read.
        () => Promise.all([newest(id, pages), api.runs(id).catch(() => [])]),
        ([messages, runs], since) => dispatch({ type: 'conversation-loaded', id, messages, runs, since }),
      );
    } catch (failure) {
      behind.add(id);
      catchUpLater();
      throw failure;
    }
  }

  let later: ReturnType<typeof setTimeout> | undefined;

  /** Only what is on screen can't wait until somebody opens it. */
  function catchUpLater(): void {
    clearTimeout(later);
    later = setTimeout(() => {
      const { activeConversationId } = state();
      if (activeConversationId) quietly(catchUp(activeConversationId));
    }, RETRY_DELAY);
  }

  async function newest(id: string, pages: number, before?: string): Promise<MessageRecord[]> {
    const page = await api.messages(id, before);
    if (pages <= 1 || page.length < PAGE_SIZE) return page;
    return [...(await newest(id, pages - 1, page[0]?.createdAt)), ...page];
  }

  function fallBehind(): void {
    const { messages, roots, activeConversationId } = state();
    if (activeConversationId) behind.add(activeConversationId);
    for (const id of messages.keys()) behind.add(id);
    for (const { roomId } of roots.values()) behind.add(roomId);
  }

  /**
   * Loads what a conversation lacks, and its opened threads with it: one of them may be on screen. As many
   * pages come as there were, so that whoever reads further up stays there.
   */
  async function catchUp(id: string): Promise<void> {
    if (!behind.has(id)) return;
    for (const root of state().roots.values()) if (root.roomId === id) quietly(thread(root.id));
    const pages = (state().messages.get(id)?.length ?? 0) / PAGE_SIZE;
    // The page with a conversation's first message may be a short one.
    const whole = state().complete.get(id) ? Math.ceil(pages) : Math.floor(pages);
    await conversation(id, Math.min(whole, MOST_PAGES));
  }

  const olderPages = new Map<string, Promise<void>>();

  /** The page before the oldest loaded message. Whoever asks while it is loading waits for the same one. */
  function older(id: string): Promise<void> {
    const loading = olderPages.get(id) ?? readOlder(id).finally(() => olderPages.delete(id));
    olderPages.set(id, loading);
    return loading;
  }

  async function readOlder(id: string): Promise<void> {
    const oldest = state().messages.get(id)?.[0];
    if (!oldest) return;
    let fits = true;
    await ask(
      null,
      () => api.messages(id, oldest.createdAt),
      (messages, since) => {
        // When the list was loaded anew meanwhile, this page would leave a hole in it.
        fits = state().messages.get(id)?.[0]?.id === oldest.id;
        if (fits) dispatch({ type: 'older-loaded', id, messages, since });
      },
    );
    if (!fits && !state().complete.get(id)) await readOlder(id);
  }

  async function thread(rootId: string): Promise<MessageRecord> {
    try {
      const { root } = await ask(
        `thread ${rootId}`,
        () => api.thread(rootId),
        (answer, since) =>
          dispatch({ type: 'thread-loaded', root: answer.root, replies: answer.replies, since }),
      );
      return root;
    } catch (failure) {
      const root = state().roots.get(rootId);
      // Deleted while the phone was away: no event told of it.
      if (root && failure instanceof ApiError && failure.status === 404) dispatch(deletionOf(root));
      throw failure;
    }
  }

  async function pins(id: string): Promise<void> {
    let changed = false;
    await ask(
      `pins ${id}`,
      () => api.pins(id),
      (list, since) => {
        changed = since.some((action) => changesPins(action, id));
        if (!changed) dispatch({ type: 'pins-loaded', id, pins: list });
      },
    );
    if (changed) await pins(id);
  }

  return {
    approvals,
    permissions,
    interrupted,
    held,
    latest,
    conversations,
    workspace,
    conversation,
    fallBehind,
    catchUp,
    older,
    thread,
    pins,
  };
}

/** Not told as the person's own: the server's counters already leave the message out. */
function deletionOf({ id, roomId, parentId, createdAt }: MessageRecord): WorkspaceAction {
  const event = { type: 'message.deleted' as const, messageId: id, roomId, parentId, createdAt };
  return { type: 'event', event, meId: '', meHandle: '', focused: true };
}

function tellsOf(type: WorkspaceEvent['type']): (action: WorkspaceAction) => boolean {
  return (action) => action.type === 'event' && action.event.type === type;
}

function changesPins(action: WorkspaceAction, roomId: string): boolean {
  if (action.type !== 'event') return false;
  const { event } = action;
  return (event.type === 'pin.changed' || event.type === 'message.deleted') && event.roomId === roomId;
}

export async function quietly(work: Promise<unknown>): Promise<void> {
  try {
    await work;
  } catch {}
}
