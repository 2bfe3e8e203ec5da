import type { WorkspaceEvent } from '#/core/records/events';
import type { MessageRecord } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import { isForeground, onForeground } from '#/platform/appState';
import { blockAnswers, emitWorkspaceEvent } from './buses';
import type { Notice, WorkspaceContext } from './context';
import { type Loads, quietly, RETRY_DELAY } from './loads';
import { noticeOf, worthNotifying } from './notices';
import { type ConnectionState, connectEvents, type EventConnection } from './socket';
import { findMessage, type WorkspaceState } from './state';
import type { WorkspaceStore } from './store';

/** How often a burst of events makes the same list load. */
const PACE = 500;

interface Workplace {
  store: WorkspaceStore;
  api: Api;
  loads: Loads;
  current: () => WorkspaceContext;
  notify: (notice: Notice) => void;
}

/**
 * Keeps the workspace current over the event socket, which rests while the app is in the background.
 * `stop` on the connection ends it all.
 */
export function goLive({ store, api, loads, current, notify }: Workplace): EventConnection {
  const { account, me } = current();
  let focused = isForeground();
  /** Whether events were missed, so that the next "online" has to catch up. */
  let missedEvents = false;
  let retry: ReturnType<typeof setTimeout> | undefined;
  let stopped = false;

  function onState(connection: ConnectionState, seconds?: number) {
    store.change({ connection, retryIn: connection === 'offline' ? (seconds ?? null) : null });
    if (connection === 'offline') {
      missedEvents = true;
      // A socket ends without a reason; any call tells whether the person was signed out.
      quietly(api.me());
    }
    if (connection === 'online' && missedEvents) {
      loads.fallBehind();
      loadMissed();
      readOnScreen();
    }
  }

  /** Loads what the conversation on screen lacks, and the workspace until it has come. */
  async function loadMissed() {
    clearTimeout(retry);
    missedEvents = false;
    const { activeConversationId } = store.state();
    if (activeConversationId) quietly(loads.catchUp(activeConversationId));
    try {
      await loads.workspace();
    } catch {
      if (stopped) return;
      missedEvents = true;
      clearTimeout(retry);
      retry = setTimeout(loadMissed, RETRY_DELAY);
    }
  }

  function readOnScreen() {
    const { activeConversationId } = store.state();
    if (activeConversationId) current().markRead(activeConversationId);
  }

  function onEvent(event: WorkspaceEvent) {
    if (event.type === 'block.answer') {
      blockAnswers.emit(event);
      return;
    }
    const before = store.state();
    const { id, handle } = current().me;
    store.dispatch({ type: 'event', event, meId: id, meHandle: handle, focused });
    emitWorkspaceEvent(event);
    follow(event, before);
  }

  /** Loads that came a moment ago, and whether they are asked for again. */
  const recent = new Map<() => Promise<void>, boolean>();

  function refresh(load: () => Promise<void>): void {
    if (recent.has(load)) {
      recent.set(load, true);
      return;
    }
    load();
    recent.set(load, false);
    setTimeout(() => {
      const again = recent.get(load);
      recent.delete(load);
      if (again && !stopped) refresh(load);
    }, PACE);
  }

  /** What an event asks for besides its place in the state. `before` is the state without it. */
  function follow(event: WorkspaceEvent, before: WorkspaceState) {
    switch (event.type) {
      case 'message.created':
        return onMessage(event.message, before);
      case 'message.updated':
        // A deleted message stays while it holds a thread together.
        if (event.message.deleted) onDeletion(event.message.id, event.message.roomId, before);
        return;
      case 'message.deleted':
        return onDeletion(event.messageId, event.roomId, before);
      case 'conversation.updated':
        // New to the person, or restored: its newest message isn't known.
        if (!before.conversations.has(event.conversation.id)) refresh(loads.latest);
        return;
      case 'approvals.changed':
        return refresh(loads.approvals);
      case 'interrupted.changed':
        return refresh(loads.interrupted);
      case 'knowledge.held':
        return refresh(loads.held);
      case 'permissions.changed':
        return refresh(loads.permissions);
    }
  }

  function onDeletion(messageId: string, roomId: string, before: WorkspaceState) {
    if (before.latest.get(roomId)?.messageId === messageId) refresh(loads.latest);
    // Its pin goes with it, and only the server knows how many are left.
    const message = findMessage(before, messageId);
    const pinned = message ? message.pinned : before.conversations.get(roomId)?.pinCount;
    if (pinned) refresh(loads.conversations);
  }

  function onMessage(message: MessageRecord, before: WorkspaceState) {
    const { roomId, authorMemberId, parentId, system } = message;
    const conversation = before.conversations.get(roomId);
    if (!conversation) {
      if (!before.archived.has(roomId)) refresh(loads.conversations);
      return;
    }
    const turned = system?.event === 'chat_reset' || system?.event === 'chat_switch';
    if (turned && before.messages.has(roomId)) quietly(loads.conversation(roomId));
    if (!focused) return;
    if (before.activeConversationId === roomId) {
      if (authorMemberId !== me.id) quietly(api.markRead(roomId));
      return;
    }
    const author = before.members.get(authorMemberId ?? '');
    const parent = parentId ? findMessage(before, parentId) : undefined;
    if (worthNotifying(message, conversation, current().me, author, parent)) {
      notify(noticeOf(message, conversation, author));
    }
  }

  const connection = connectEvents(
    account.server,
    account.token,
    store.state().workspace.id,
    onEvent,
    onState,
  );
  loadMissed();
  const stopWatching = onForeground((active) => {
    if (active === focused) return;
    focused = active;
    if (!active) {
      clearTimeout(retry);
      connection.pause();
      return;
    }
    missedEvents = true;
    connection.retryNow();
    readOnScreen();
  });

  return {
    ...connection,
    stop() {
      stopped = true;
      clearTimeout(retry);
      stopWatching();
      connection.stop();
    },
  };
}
