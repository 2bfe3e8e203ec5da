import type { ConversationRecord } from '#/core/records/conversations';
import type { WorkspaceEvent } from '#/core/records/events';
import type { Workspace } from '#/core/records/workspace';
import type { Api } from '#/core/server/api';
import { serverHas } from '#/core/server/features';
import { ApiError } from '#/core/server/request';
import { createMessageLoads } from './messageLoads';
import { changesRecords } from './reducer';
import { createRetry } from './retry';
import type { WorkspaceAction } from './state';
import type { WorkspaceStore } from './store';

/** How often a burst of events makes the same list load. */
const PACE = 500;

export type Loads = ReturnType<typeof createLoads>;

/** Everything that the workspace's state is filled with from the server. */
export function createLoads(store: WorkspaceStore, api: Api) {
  const { ask, dispatch, state } = store;
  const isOnline = () => store.parts().connection === 'online';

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
      if (since.some(tellsOf('message.deleted'))) refresh(latest);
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
    const retry = createRetry(() => isOnline() && run());
    async function run() {
      retry.cancel();
      try {
        await load();
      } catch (failure) {
        // A refusal would only be repeated.
        const refused = failure instanceof ApiError && failure.status >= 400 && failure.status < 500;
        if (!refused) retry.later();
      }
    }
    return run;
  }

  /** Lists that loaded a moment ago, and whether they are asked for again. */
  const recent = new Map<() => Promise<void>, boolean>();

  /** Loads a list of which an event has told. */
  function refresh(list: () => Promise<void>): void {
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

  /** Nobody can tell whether the server had counted what happened while it answered. */
  function recount(since: WorkspaceAction[]): void {
    const counted = ['message.created', 'message.deleted', 'pin.changed'] as const;
    if (counted.some((type) => since.some(tellsOf(type)))) refresh(conversations);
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

  return {
    approvals,
    permissions,
    interrupted,
    held,
    latest,
    conversations,
    workspace,
    refresh,
    ...createMessageLoads(store, api),
  };
}

function tellsOf(type: WorkspaceEvent['type']): (action: WorkspaceAction) => boolean {
  return (action) => action.type === 'event' && action.event.type === type;
}
