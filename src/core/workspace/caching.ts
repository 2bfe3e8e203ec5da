import { memoized } from '#/core/memoized';
import {
  asConversation,
  asGateway,
  asLatest,
  asMember,
  asMessage,
  asWorkspace,
  listOf,
  number,
  recordOf,
  text,
} from '#/core/records/check';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import type { Gateway, Workspace } from '#/core/records/workspace';
import { cachedKeys, cacheKey, clearCache, readCache, trimCache, writeCache } from '#/core/session/cache';
import { cachedRecords } from './cachedRecords';
import { mapById, mapOf } from './recordMap';
import { type CacheSnapshot, PAGE_SIZE, type WorkspaceState } from './state';
import type { WorkspaceStore } from './store';
import { type Counters, countersOf } from './unread';

const RECORDS_DELAY = 800;
const MESSAGES_DELAY = 1500;

type KeyOf = (...parts: string[]) => string;

/**
 * Shows the workspace as it was last known, before the server has answered. Returns what begins to write it
 * back, a moment after each change; that returns what ends it.
 */
export function openCache(store: WorkspaceStore, server: string): () => () => void {
  const { workspace } = store.state();
  // Signing out deletes whatever begins with the server.
  const keyOf: KeyOf = (...parts) => cacheKey(server, workspace.id, ...parts);
  const records = recordsAt(keyOf);
  const messages = messagesAt(keyOf);

  const snapshot = records.read();
  if (snapshot)
    store.dispatch({ type: 'hydrate', snapshot, messages: messages.read(snapshot.conversations) });

  return () => {
    const stops = [
      afterChange(store, MESSAGES_DELAY, ({ messages, behind }) => [messages, behind], messages.write),
      afterChange(
        store,
        RECORDS_DELAY,
        (state) => [state.ready, state.workspace, state.members, state.conversations, state.gateways],
        records.write,
      ),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  };
}

/** Nearly every message changes them. They are kept apart from the rest of a conversation, which is much longer. */
type CountersOfOne = Counters & Pick<ConversationRecord, 'id'>;
const asCounters = recordOf<CountersOfOne>({ id: text, unread: number, mentions: number });
const NO_COUNTERS = { unread: 0, mentions: 0, lastReadAt: null, pinCount: 0 };

const asRest = recordOf<{ workspace: Workspace; gateways: Gateway[] }>({
  workspace: asWorkspace,
  gateways: listOf(asGateway),
});

function recordsAt(keyOf: KeyOf) {
  const members = cachedRecords(keyOf('members'), asMember);
  const conversations = cachedRecords(keyOf('conversations'), asConversation, (conversation) => ({
    ...conversation,
    ...NO_COUNTERS,
  }));
  const counters = cachedRecords(keyOf('counters'), asCounters, (conversation) => ({
    id: conversation.id,
    ...countersOf(conversation),
  }));
  const latest = cachedRecords(keyOf('latest'), asLatest);
  const writeRest = memoized((workspace: Workspace, gateways: WorkspaceState['gateways']) =>
    writeCache(keyOf('workspace'), { workspace, gateways: [...gateways.values()] }),
  );

  return {
    /** Nothing unless all of it is there: half a workspace would look like one that has lost the rest. */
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
        conversations: places.map((place) => ({ ...place, ...countersById.get(place.id) })),
        latest: previews,
      };
    },

    write(state: WorkspaceState): void {
      if (!state.ready) return;
      writeRest(state.workspace, state.gateways);
      members.write([...state.members.values()]);
      const places = [...state.conversations.values()];
      conversations.write(places);
      counters.write(places);
      latest.write([...state.latest.values()]);
    },
  };
}

function messagesAt(keyOf: KeyOf) {
  const written = new Map<string, MessageRecord[]>();
  return {
    read(conversations: ConversationRecord[]): WorkspaceState['messages'] {
      // Most conversations have none here, and on a phone each look into the database delays the first frame.
      const cached = new Set(cachedKeys(keyOf('messages', '')));
      for (const { id } of conversations) {
        const key = keyOf('messages', id);
        const list = cached.has(key) ? listOf(asMessage)(readCache(key)) : undefined;
        if (list) written.set(id, list);
      }
      return mapOf(written);
    },

    write({ messages, behind }: WorkspaceState): void {
      for (const id of written.keys()) {
        // Of a conversation that was left or taken away nothing stays on the phone.
        if (!messages.has(id) && written.delete(id)) clearCache(keyOf('messages', id));
      }
      for (const [id, list] of messages) {
        // One that may lack messages in its midst would show that hole at the next start, without a sign.
        if (list === written.get(id) || behind.get(id)) continue;
        writeCache(keyOf('messages', id), list.slice(-PAGE_SIZE));
        written.set(id, list);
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
): () => void {
  let last = partsOf(store.state());
  let timer: ReturnType<typeof setTimeout> | undefined;
  const forget = store.subscribe(() => {
    const state = store.state();
    const parts = partsOf(state);
    if (parts.every((part, index) => part === last[index])) return;
    last = parts;
    clearTimeout(timer);
    timer = setTimeout(write, delay, state);
  });
  return () => {
    forget();
    clearTimeout(timer);
  };
}
