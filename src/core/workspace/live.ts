import type { WorkspaceEvent } from '#/core/records/events';
import { isForeground, onForeground } from '#/platform/appState';
import { blockAnswers, emitWorkspaceEvent } from './buses';
import { createReactions, type Workplace } from './reactions';
import { createRetry } from './retry';
import { type ConnectionState, connectEvents, type EventConnection } from './socket';
import type { WorkspaceStore } from './store';

/**
 * Keeps the workspace current over the event socket, which rests while the app is in the background.
 * `stop` on the connection ends it all.
 */
export function goLive(store: WorkspaceStore, workplace: Workplace): EventConnection {
  const { api, loads, current } = workplace;
  const { account } = current();
  const react = createReactions(workplace);
  let focused = isForeground();
  /** Whether events were missed, so that the next "online" has to catch up. */
  let missedEvents = false;
  const retry = createRetry(loadMissed);
  let stopped = false;

  function onState(connection: ConnectionState, seconds?: number) {
    store.change({ connection, retryIn: connection === 'offline' ? (seconds ?? null) : null });
    if (connection === 'offline') {
      missedEvents = true;
      // A socket ends without a reason; any call tells whether the person was signed out.
      api.me().catch(() => {});
    }
    if (connection === 'online' && missedEvents) {
      loads.fallBehind();
      loadMissed();
      readOnScreen();
    }
  }

  /** Loads what the conversation on screen lacks, and the workspace until it has come. */
  async function loadMissed() {
    retry.cancel();
    missedEvents = false;
    loads.catchUpOnScreen();
    try {
      await loads.workspace();
    } catch {
      if (stopped) return;
      missedEvents = true;
      retry.later();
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
    react(event, before, focused);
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
      retry.cancel();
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
      retry.cancel();
      stopWatching();
      connection.stop();
    },
  };
}
