import { memoized } from '#/core/memoized';
import {
  asConversationUpdate,
  asGateway,
  asLatest,
  asMember,
  asMessage,
  asWorkspace,
  type Check,
  listOf,
  number,
  recordOf,
  text,
} from '#/core/records/check';
import type { ConversationRecord } from '#/core/records/conversations';
import type { Gateway, Workspace } from '#/core/records/workspace';
import { cachedKeys, cacheKey, clearCache, readCache, trimCache, writeCache } from '#/core/session/cache';
import { onForeground } from '#/platform/appState';
import { cachedRecords } from './cachedRecords';
import { changedKeys, drop, Later, mapById, mapOf, put } from './recordMap';
import { type CacheSnapshot, PAGE_SIZE, type WorkspaceState } from './state';
import type { WorkspaceStore } from './store';
import { type Counters, countersOf } from './unread';

const RECORDS_DELAY = 800;
const MESSAGES_DELAY = 1500;

type KeyOf = (...parts: string[]) => string;

/**
 * Shows the workspace as the phone last kept it, before the server has answered. The function that it returns
 * begins to keep each change, a moment later, and returns one that ends this.
 */
export function openCache(store: WorkspaceStore, server: string): () => () => void {
  const { workspace } = store.state();
  // Every key begins with the server: by that, signing out finds what to delete.
  const keyOf: KeyOf = (...parts) => cacheKey(server, workspace.id, ...parts);
  const records = recordsAt(keyOf);
  const messages = messagesAt(keyOf);

  const snapshot = records.read();
  if (snapshot)
    store.dispatch({ type: 'hydrate', snapshot, messages: messages.read(snapshot.conversations) });

  return () => {
    const writers = [
      afterChange(store, MESSAGES_DELAY, ({ messages, behind }) => [messages, behind], messages.write),
      afterChange(
        store,
        RECORDS_DELAY,
        ({ ready, workspace, members, conversations, gateways, latest }) => [
          ready,
          workspace,
          members,
          conversations,
          gateways,
          latest,
        ],
        records.write,
      ),
    ];
    // A busy workspace never pauses for a write, and in the background the phone may end the app.
    const stopWatching = onForeground((active) => {
      if (!active) for (const { flush } of writers) flush();
    });
    return () => {
      stopWatching();
      for (const { stop } of writers) stop();
    };
  };
}

/** Nearly every message changes the counters: they are kept apart from the rest, which is much longer. */
type CountersOfOne = Counters & Pick<ConversationRecord, 'id'>;
const asCounters = recordOf<CountersOfOne>({ id: text, unread: number, mentions: number });
const NO_COUNTERS = { unread: 0, mentions: 0, lastReadAt: null, pinCount: 0 };

type Uncounted = Omit<ConversationRecord, keyof Counters>;
const asUncounted = asConversationUpdate as Check<Uncounted>;

function withoutCounters(conversation: Uncounted & Partial<Counters>): Uncounted {
  const { unread, mentions, lastReadAt, pinCount, ...rest } = conversation;
  return rest;
}

const asRest = recordOf<{ workspace: Workspace; gateways: Gateway[] }>({
  workspace: asWorkspace,
  gateways: listOf(asGateway),
});

function recordsAt(keyOf: KeyOf) {
  const members = cachedRecords(keyOf('members'), asMember);
  const conversations = cachedRecords(keyOf('conversations'), asUncounted, withoutCounters);
  const counters = cachedRecords(keyOf('counters'), asCounters, (conversation) => ({
    id: conversation.id,
    ...countersOf(conversation),
  }));
  const latest = cachedRecords(keyOf('latest'), asLatest);
  // Nearly every message changes conversations and previews, and hardly any the members.
  const writeMembers = memoized((all: WorkspaceState['members']) => members.write([...all.values()]));
  const writePlaces = memoized((all: WorkspaceState['conversations']) => {
    const places = [...all.values()];
    conversations.write(places);
    counters.write(places);
  });
  const writeLatest = memoized((all: WorkspaceState['latest']) => latest.write([...all.values()]));
  const writeRest = memoized((workspace: Workspace, gateways: WorkspaceState['gateways']) =>
    writeCache(keyOf('workspace'), { workspace, gateways: [...gateways.values()] }),
  );

  return {
    /** Nothing if a part is missing: half a workspace would look like one that has lost the rest. */
    read(): CacheSnapshot | undefined {
      const rest = asRest(readCache(keyOf('workspace')));
      const people = rest && members.read();
      const places = people && conversations.read();
      const counts = places && counters.read();
      const previews = counts && latest.read();
      if (!previews) return undefined;
      const countersById = mapById(counts);
      return {
        ...rest,
        members: people,
        conversations: places.map((place) => ({ ...place, ...(countersById.get(place.id) ?? NO_COUNTERS) })),
        latest: previews,
      };
    },

    write(state: WorkspaceState): void {
      if (!state.ready) return;
      writeRest(state.workspace, state.gateways);
      writeMembers(state.members);
      writePlaces(state.conversations);
      writeLatest(state.latest);
    },
  };
}

function messagesAt(keyOf: KeyOf) {
  let written: WorkspaceState['messages'] = mapOf([]);
  return {
    /** A conversation's messages are read when somebody looks at them: the first frame needs none. */
    read(conversations: ConversationRecord[]): WorkspaceState['messages'] {
      // Of most conversations the phone keeps no messages.
      const cached = new Set(cachedKeys(keyOf('messages', '')));
      const ids = conversations.map(({ id }) => id).filter((id) => cached.has(keyOf('messages', id)));
      const listAt = (id: string) => listOf(asMessage)(readCache(keyOf('messages', id)));
      written = mapOf(ids.map((id) => [id, new Later(() => listAt(id))]));
      return written;
    },

    write({ messages, behind }: WorkspaceState): void {
      for (const id of changedKeys(written, messages)) {
        const list = messages.get(id);
        if (!list) {
          // Of a conversation that was left or taken away nothing stays on the phone.
          clearCache(keyOf('messages', id));
          written = drop(written, id);
        } else if (behind.get(id) !== 'between') {
          // A list that may have a gap isn't kept: the next start would show it without a sign.
          writeCache(keyOf('messages', id), list.slice(-PAGE_SIZE));
          written = put(written, id, list);
        }
      }
      trimCache();
    },
  };
}

/** Runs `write` once the chosen parts have rested for a while, with the state of their last change. */
function afterChange(
  store: WorkspaceStore,
  delay: number,
  partsOf: (state: WorkspaceState) => unknown[],
  write: (state: WorkspaceState) => void,
) {
  let last = partsOf(store.state());
  let changed: WorkspaceState | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const flush = () => {
    clearTimeout(timer);
    if (changed) write(changed);
    changed = undefined;
  };
  const forget = store.subscribe(() => {
    const state = store.state();
    const parts = partsOf(state);
    if (parts.every((part, index) => part === last[index])) return;
    last = parts;
    changed = state;
    clearTimeout(timer);
    timer = setTimeout(flush, delay);
  });
  return {
    flush,
    stop(): void {
      forget();
      clearTimeout(timer);
    },
  };
}
