import type { MessageRecord } from '#/core/records/messages';
import { cachedKeys, cacheKey, readCache, trimCache, writeCache } from '#/core/session/cache';
import { type CacheSnapshot, PAGE_SIZE, snapshotOf, type WorkspaceState } from './state';
import type { WorkspaceStore } from './store';

const SNAPSHOT_DELAY = 800;
const MESSAGES_DELAY = 1500;

const messagesKey = (server: string, workspaceId: string, id: string) =>
  cacheKey(server, workspaceId, 'messages', id);

/** Shows the workspace as it was last known, before the server has answered. */
export function hydrate(store: WorkspaceStore, server: string): void {
  const workspaceId = store.state().workspace.id;
  const snapshot = readCache<CacheSnapshot>(cacheKey(server, workspaceId, 'workspace'));
  if (!snapshot) return;
  const messages = new Map<string, MessageRecord[]>();
  // Most conversations have none here, and on a phone each look into the database delays the first frame.
  const lists = new Set(cachedKeys(messagesKey(server, workspaceId, '')));
  for (const { id } of snapshot.conversations) {
    const key = messagesKey(server, workspaceId, id);
    const list = lists.has(key) && readCache<MessageRecord[]>(key);
    if (list) messages.set(id, list);
  }
  store.dispatch({ type: 'hydrate', snapshot, messages });
}

/** Writes the workspace back to the cache, a moment after it has changed. Returns what ends it. */
export function keepCached(store: WorkspaceStore, server: string): () => void {
  const workspaceId = store.state().workspace.id;
  let written = store.state().messages;

  function writeMessages() {
    const { messages } = store.state();
    for (const [id, list] of messages) {
      if (list !== written.get(id)) writeCache(messagesKey(server, workspaceId, id), list.slice(-PAGE_SIZE));
    }
    written = messages;
    trimCache();
  }

  const stops = [
    afterChange(store, MESSAGES_DELAY, ({ messages }) => [messages], writeMessages),
    afterChange(
      store,
      SNAPSHOT_DELAY,
      ({ ready, workspace, members, conversations, gateways }) => [
        ready,
        workspace,
        members,
        conversations,
        gateways,
      ],
      (state) => {
        if (state.ready) writeCache(cacheKey(server, workspaceId, 'workspace'), snapshotOf(state));
      },
    ),
  ];
  return () => {
    for (const stop of stops) stop();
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
