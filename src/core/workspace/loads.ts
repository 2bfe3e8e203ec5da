import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Approval } from '#/core/records/runs';
import type { Api } from '#/core/server/api';
import { serverHas } from '#/core/server/features';
import { createCounts } from './counts';
import { isOpen } from './events';
import { createMessageLoads } from './messageLoads';
import { createRetry, isRefusal } from './retry';
import type { Asked, WorkspaceAction } from './state';
import type { WorkspaceStore } from './store';
import { createTurns } from './turns';

/** How many milliseconds lie between two loads of a list, however many events ask for it. */
const PACE = 500;

export type Loads = ReturnType<typeof createLoads>;

/** Everything that the workspace's state is filled with from the server. */
export function createLoads(store: WorkspaceStore, api: Api) {
  const { ask, dispatch, state } = store;
  const isOnline = () => store.parts().connection === 'online';

  /** Afterwards the list is no older than this call. Fails if the server doesn't answer. */
  async function readApprovals(): Promise<void> {
    let isOld = false;
    await ask('approvals', api.approvals, (list, { since }) => {
      dispatch({ type: 'approvals', approvals: list });
      // The server may have read the list before somebody edited a request in it.
      isOld = since.some(
        (action) =>
          action.type === 'event' &&
          action.event.type === 'message.updated' &&
          asksOtherwise(list, action.event.message),
      );
    });
    if (isOld) await readApprovals();
  }
  const approvals = inBackground(readApprovals);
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
    ask('latest', api.latest, (list, asked) => {
      dispatch({ type: 'latest-loaded', latest: list, asked });
      if (asked.followed) counts.marks.catchUp();
      // The answer may still hold the deleted message.
      if (asked.since.some(isDeletion)) refresh(latest);
    }),
  );
  /**
   * Loads today's runs, and all since the oldest that still seems to be running: it may have ended without
   * our hearing of it. Runs that wait for approval don't count, since they may do so for weeks.
   */
  const runs = inBackground(() => {
    const midnight = new Date();
    midnight.setHours(0, 0, 0, 0);
    const running = [...state().runs.values()].filter(({ status }) => status === 'running');
    const [since = ''] = [midnight.toISOString(), ...running.map(({ createdAt }) => createdAt)].sort();
    return ask(
      'runs',
      () => api.runsSince(since),
      (list, asked) => dispatch({ type: 'runs-loaded', runs: list, asked }),
    );
  });
  const gateways = inBackground(() =>
    ask('gateways', api.gateways, (list, asked) => dispatch({ type: 'gateways', gateways: list, asked })),
  );
  /** For a conversation that is new to the phone, and for counters that may be wrong. */
  const conversations = inBackground(async () => {
    // While the phone doesn't know the team's people, all in these conversations would seem to have left.
    if (!state().ready) return counts.lookUpLater();
    await ask('conversations', readConversations, (answer, asked) =>
      take({ type: 'conversations', ...answer, asked }),
    );
  });
  const turns = createTurns();
  const counts = createCounts(
    store,
    api,
    () => {
      if (!isOnline()) return;
      refresh(conversations);
      refresh(latest);
    },
    turns,
  );

  /**
   * Makes a load that nobody waits for. After a failure the old list stays, and the phone tries again later;
   * while offline it needn't, since the next connection loads everything.
   */
  function inBackground(load: () => Promise<unknown>): () => Promise<void> {
    const retry = createRetry(() => isOnline() && run());
    async function run() {
      retry.cancel();
      try {
        await load();
      } catch (failure) {
        if (!isRefusal(failure)) retry.later();
      }
    }
    return run;
  }

  /** Lists that loaded a moment ago, and whether an event has asked for them again since. */
  const recent = new Map<() => Promise<void>, boolean>();

  /** Loads a list again after an event. `people` is how many hear of it: their phones load it too. */
  const refresh = (list: () => Promise<void>, people?: number) =>
    turns.take(list, () => refreshNow(list), people);

  function refreshNow(list: () => Promise<void>): void {
    if (recent.has(list)) {
      recent.set(list, true);
      return;
    }
    list();
    recent.set(list, false);
    setTimeout(() => {
      const again = recent.get(list);
      recent.delete(list);
      if (again && isOnline()) refresh(list);
    }, PACE);
  }

  /** Answers whether one connection told of events throughout the load: then nothing is missing. */
  async function workspace(): Promise<{ followed: boolean }> {
    let followed = false;
    const loaded = await ask('workspace', readWorkspace, (answer, asked) => {
      ({ followed } = asked);
      take({ type: 'loaded', ...answer, asked });
    });
    if (!loaded.gateways) gateways();
    approvals();
    permissions();
    if (serverHas(loaded.workspace, 'run-leases')) interrupted();
    if (serverHas(loaded.workspace, 'memory-review')) held();
    latest();
    runs();
    return { followed };
  }

  async function readWorkspace() {
    const [record, members, places, computers] = await Promise.all([
      api.workspace(),
      api.members(),
      readConversations(),
      // If the list of computers fails to load, everything else can still be shown.
      api.gateways().catch(() => undefined),
    ]);
    return { workspace: record, members, ...places, gateways: computers };
  }

  /** The conversations that a list has held, or that the phone still knew at the start. */
  const listed = new Set(state().conversations.keys());

  /**
   * Takes in a list of conversations. One that no list has held yet can't have gone from it, and stays: a server may leave
   * out chats in which nobody has written, or be a few seconds behind.
   */
  function take(answer: Extract<WorkspaceAction, { type: 'loaded' | 'conversations' }> & { asked: Asked }) {
    const { conversations: list, archived = [], asked } = answer;
    const before = asked.before.conversations;
    for (const { id } of [...list, ...archived]) listed.add(id);
    const unlisted = [...state().conversations.values()].filter(
      ({ id }) => before.has(id) && !listed.has(id),
    );
    dispatch({ ...answer, conversations: counts.settle([...list, ...unlisted], asked) });
  }

  async function readConversations() {
    const list = await api.conversations();
    const ids = new Set(list.map(({ id }) => id));
    const open = [...state().conversations.keys(), ...state().archived.keys()];
    // A conversation that is missing was archived and can still be read, or the person has lost it.
    if (open.every((id) => ids.has(id))) return { conversations: list };
    // If the archived ones fail to load, the others can still be shown.
    const archived = await readArchived().catch(() => counts.lookUpLater());
    return { conversations: list, archived: archived ?? undefined };
  }

  async function readArchived(): Promise<ConversationRecord[]> {
    const { workspace: record } = state();
    const lists = await Promise.all([
      serverHas(record, 'room-archive') ? api.archivedConversations().catch(noneIfRefused) : [],
      serverHas(record, 'dm-archive') ? api.archivedDms().catch(noneIfRefused) : [],
    ]);
    return lists.flat();
  }

  /** Looks for a conversation that the phone doesn't know. An archived one opens for reading. */
  async function search(id: string): Promise<void> {
    await workspace();
    if (isOpen(state(), id)) return;
    const conversation = (await readArchived()).find((one) => one.id === id);
    if (conversation) dispatch({ type: 'archived-open', conversation });
  }

  const messages = createMessageLoads(store, api, counts.marks.readOnScreen);

  return {
    readApprovals,
    approvals,
    permissions,
    interrupted,
    held,
    latest,
    conversations,
    workspace,
    search,
    refresh,
    counts,
    messages,
    turns,
    /** The person has gained or lost a conversation. No list has held one that has come anew. */
    unlist: (id: string) => listed.delete(id),
    stop(): void {
      turns.cancel();
      counts.stop();
      messages.stop();
    },
  };
}

/** If the server refuses a list, the person has nothing in it. Asking again would only be refused again. */
function noneIfRefused(failure: unknown): ConversationRecord[] {
  if (isRefusal(failure)) return [];
  throw failure;
}

/** Whether an approval shows an older text than its message. Most message events tell only of reactions. */
export function asksOtherwise(approvals: Approval[], { id, body }: MessageRecord): boolean {
  return approvals.some(({ run, text }) => run.triggerMessageId === id && text !== body);
}

function isDeletion(action: WorkspaceAction): boolean {
  return action.type === 'event' && action.event.type === 'message.deleted';
}
