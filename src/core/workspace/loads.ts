import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Approval } from '#/core/records/runs';
import type { Api } from '#/core/server/api';
import { serverHas } from '#/core/server/features';
import { createCounts } from './counts';
import { isOpen } from './events';
import { createMessageLoads } from './messageLoads';
import { createRetry, isRefusal } from './retry';
import type { WorkspaceAction } from './state';
import type { WorkspaceStore } from './store';
import { createTurns } from './turns';

/** How often a burst of events makes the same list load. */
const PACE = 500;

export type Loads = ReturnType<typeof createLoads>;

/** Everything that the workspace's state is filled with from the server. */
export function createLoads(store: WorkspaceStore, api: Api) {
  const { ask, dispatch, state } = store;
  const isOnline = () => store.parts().connection === 'online';

  const approvals = inBackground(() =>
    ask('approvals', api.approvals, (list, { since }) => {
      dispatch({ type: 'approvals', approvals: list });
      // The server may have read the list before somebody edited a request in it.
      const isEdit = (action: WorkspaceAction) =>
        action.type === 'event' &&
        action.event.type === 'message.updated' &&
        asksOtherwise(list, action.event.message);
      if (since.some(isEdit)) refresh(approvals);
    }),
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
    ask('latest', api.latest, (list, asked) => {
      dispatch({ type: 'latest-loaded', latest: list, asked });
      if (asked.followed) counts.marks.catchUp();
      // It may have been one of these.
      if (asked.since.some(isDeletion)) refresh(latest);
    }),
  );
  /**
   * Today's, and all since the first at which an agent still seems to work: it may have ended unheard. Those that wait
   * may do so for weeks, and would bring everything since.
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
  /** For a conversation that the state hasn't heard of, and for counters that may be wrong. */
  const conversations = inBackground(async () => {
    // They come with the people in them: without those, all would seem to have left.
    if (!state().ready) return counts.lookUpLater();
    await ask('conversations', readConversations, ({ conversations: list, archived }, asked) =>
      dispatch({ type: 'conversations', conversations: counts.settle(list, asked), archived, asked }),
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

  /** A failure leaves what is there, and is made good later: a lost connection loads everything anew anyway. */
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

  /** Lists that loaded a moment ago, and whether they are asked for again. */
  const recent = new Map<() => Promise<void>, boolean>();

  /** Loads a list of which an event has told. `people` hear of the same, and load it too. */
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

  /** Answers whether one connection has told of events all the while, so that nothing can be missing. */
  async function workspace(): Promise<{ followed: boolean }> {
    let followed = false;
    const loaded = await ask('workspace', readWorkspace, (answer, asked) => {
      ({ followed } = asked);
      const settled = counts.settle(answer.conversations, asked);
      dispatch({ type: 'loaded', ...answer, conversations: settled, asked });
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
      // Where agents run is no reason to show nothing at all.
      api.gateways().catch(() => undefined),
    ]);
    return { workspace: record, members, ...places, gateways: computers };
  }

  async function readConversations() {
    const list = await api.conversations();
    const ids = new Set(list.map(({ id }) => id));
    const open = [...state().conversations.keys(), ...state().archived.keys()];
    // One that is missing was archived and can still be read, or it is lost to the person.
    if (open.every((id) => ids.has(id))) return { conversations: list };
    // Everything else is worth showing without them too.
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

  /** Looks for a conversation that isn't here. An archived one opens for reading. */
  async function search(id: string): Promise<void> {
    await workspace();
    if (isOpen(state(), id)) return;
    const conversation = (await readArchived()).find((one) => one.id === id);
    if (conversation) dispatch({ type: 'archived-open', conversation });
  }

  const messages = createMessageLoads(store, api, counts.marks.readOnScreen);

  return {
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
    stop(): void {
      turns.cancel();
      counts.stop();
      messages.stop();
    },
  };
}

/** What the server won't tell of isn't there for the person: asked again, it would only say so again. */
function noneIfRefused(failure: unknown): ConversationRecord[] {
  if (isRefusal(failure)) return [];
  throw failure;
}

/** Whether an approval still shows what its message said before. News of a message also come with each reaction. */
export function asksOtherwise(approvals: Approval[], { id, body }: MessageRecord): boolean {
  return approvals.some(({ run, text }) => run.triggerMessageId === id && text !== body);
}

function isDeletion(action: WorkspaceAction): boolean {
  return action.type === 'event' && action.event.type === 'message.deleted';
}
