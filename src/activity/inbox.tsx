import { createContext, type ReactNode, use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { createBurst } from '#/core/burst';
import { useLoaded } from '#/core/loaded';
import { useOnChange } from '#/core/onChange';
import type { WorkspaceEvent } from '#/core/records/events';
import type { InboxCounts, SavedItem, ThreadFollowState } from '#/core/records/inbox';
import { serverHas } from '#/core/server/features';
import { onMarkedRead, onWorkspaceEvent } from '#/core/workspace/buses';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { onForeground } from '#/platform/appState';
import { createInboxApi, type FollowChange, type InboxApi, type ReadableTab, type SavedChange } from './api';
import { createUnreadWatch, tellsOfInbox } from './inboxNews';
import { badgeCount, type InboxNeeds } from './inboxRules';
import { undecidedPermissions, useUndecidedTodos } from './undecided';

/** How long it has to be quiet before a burst of news is looked up. */
const CALM = 700;

/** What the inbox's screens share, and everything that the person does with it. Operations fail as their calls do. */
export interface InboxContext {
  api: InboxApi;
  /** Null until the first answer. */
  counts: InboxCounts | null;
  needs: InboxNeeds;
  /** What is unread and what waits for a decision. */
  badge: number;
  /** The messages that the person keeps for later. */
  savedIds: ReadonlySet<string>;
  /** Another number whenever lists on screen are to be loaded again. */
  version: number;

  /** Has the counts and the lists loaded again, once things have calmed. */
  refresh(this: void): void;
  markRead(this: void, messageIds: string[]): Promise<void>;
  markUnread(this: void, messageId: string): Promise<void>;
  readAll(this: void, tab: ReadableTab): Promise<void>;
  save(this: void, messageId: string, remindAt?: string | null): Promise<void>;
  updateSaved(this: void, messageId: string, change: SavedChange): Promise<SavedItem>;
  unsave(this: void, messageId: string): Promise<void>;
  follow(this: void, rootId: string, change: FollowChange): Promise<ThreadFollowState>;
  /** Never fails. */
  readThread(this: void, rootId: string): Promise<void>;
}

const Inbox = createContext<InboxContext | null>(null);

/** Null when the server has no inbox. */
export function useOptionalInbox(): InboxContext | null {
  return use(Inbox);
}

/** Keeps the inbox of the workspace for everything below it. */
export function InboxProvider({ children }: { children: ReactNode }) {
  return <Inbox value={useInbox()}>{children}</Inbox>;
}

function useInbox(): InboxContext | null {
  const workspace = useWorkspaceNow();
  const offered = useWorkspaceValue((now) => serverHas(now, 'inbox'));
  const [api] = useState(() => {
    const { account, state } = workspace();
    return createInboxApi(account.server, account.token, state.workspace.id);
  });
  const counts = useLoaded(offered ? 'counts' : null, api.counts);
  const { savedIds, mark } = useSavedIds(offered, api);
  const needs = useNeeds();
  const [version, setVersion] = useState(0);
  const [news] = useState(createBurst);
  /** The server has marked something as read since it was asked for the counts, which may be older. */
  const [marked, setMarked] = useState(false);

  const renewLists = () => setVersion((now) => now + 1);
  const refresh = () =>
    news.add(CALM, () => {
      setMarked(false);
      // `refresh` starts no second load while one is on its way.
      counts.refresh();
      renewLists();
    });
  useEffect(() => (offered ? news.cancel : undefined), [offered, news]);
  useNews(offered, refresh, (messageId) => savedIds.has(messageId) && mark(messageId, false));
  useEffect(() => onMarkedRead(() => setMarked(true)), []);
  useOnChange(marked && Boolean(counts.value?.all), (outdated) => outdated && refresh());

  if (!offered) return null;

  const showRead = (answer: InboxCounts) => {
    counts.show(answer);
    renewLists();
    workspace().refreshConversations();
  };
  const known = counts.value ?? null;
  return {
    api,
    counts: known,
    needs,
    badge: badgeCount(known, needs),
    savedIds,
    version,
    refresh,

    async markRead(messageIds) {
      if (messageIds.length > 0) showRead(await api.read(messageIds));
    },
    async markUnread(messageId) {
      const answer = await api.unread(messageId);
      const { findMessage, leaveUnread } = workspace();
      const message = findMessage(messageId);
      if (message) leaveUnread(message);
      showRead(answer);
    },
    readAll: async (tab) => showRead(await api.readAll(tab)),

    async save(messageId, remindAt) {
      const before = savedIds.has(messageId);
      mark(messageId, true);
      try {
        await api.save(messageId, remindAt);
      } catch (error) {
        if (!before) mark(messageId, false);
        throw error;
      }
      refresh();
    },
    async updateSaved(messageId, change) {
      const item = await api.updateSaved(messageId, change);
      mark(messageId, !item.doneAt);
      refresh();
      return item;
    },
    async unsave(messageId) {
      await api.unsave(messageId);
      mark(messageId, false);
      refresh();
    },

    async follow(rootId, change) {
      const state = await api.follow(rootId, change);
      refresh();
      return state;
    },
    readThread: (rootId) => api.readThread(rootId).then(refresh, () => {}),
  };
}

/** The messages that the person keeps, as they keep and let go of them. */
function useSavedIds(offered: boolean, api: InboxApi) {
  const { value, change } = useLoaded(offered ? 'saved' : null, api.savedIds);
  const mark = (id: string, saved: boolean) =>
    change((ids) => [...ids.filter((other) => other !== id), ...(saved ? [id] : [])]);
  return { savedIds: new Set(value), mark };
}

function useNeeds(): InboxNeeds {
  const todos = useUndecidedTodos().length;
  const decisions = useWorkspaceValue(({ state }) => ({
    approvals: state.approvals.length,
    permissions: undecidedPermissions(state).length,
  }));
  return { ...decisions, todos };
}

/** Asks for a refresh whenever something may have changed in the inbox. */
function useNews(offered: boolean, refresh: () => void, onDeleted: (messageId: string) => void): void {
  const workspace = useWorkspaceNow();
  const [watch] = useState(createUnreadWatch);
  const unread = useWorkspaceValue(({ state }) => watch(state.conversations));
  const lastUnread = useRef(unread);

  const follow = useEffectEvent((event: WorkspaceEvent) => {
    if (event.type === 'message.deleted') onDeleted(event.messageId);
    if (tellsOfInbox(event, workspace().me.id)) refresh();
  });
  const refreshNow = useEffectEvent(refresh);

  useEffect(() => {
    if (!offered) return;
    const stopListening = onWorkspaceEvent((event) => follow(event));
    const stopWatching = onForeground((active) => active && refreshNow());
    return () => {
      stopListening();
      stopWatching();
    };
  }, [offered]);

  useEffect(() => {
    if (lastUnread.current === unread) return;
    lastUnread.current = unread;
    if (offered) refreshNow();
  }, [offered, unread]);
}
