import { createBurst } from '#/core/burst';
import type { WorkspaceEvent } from '#/core/records/events';
import { serverHas } from '#/core/server/features';
import { isForeground, onForeground } from '#/platform/appState';
import { blockAnswers, emitConnected, emitDoubt, emitWorkspaceEvent, onDoubt } from './buses';
import { createEffects, type Workplace } from './effects';
import { createRetry } from './retry';
import { type ConnectionState, connectEvents, type EventConnection } from './socket';
import { followStanding } from './standing';
import type { WorkspaceStore } from './store';

/** How long a start waits for the connection before it loads: what is loaded without it has to be loaded again. */
export const HEAD_START = 1000;
/** How many messages we remember to notice one that comes twice: the second comes soon after the first. */
const MOST_HEARD = 200;
/** How long we wait for more: somebody who is let into one room is often let into others, too. */
const LETTING_IN = 250;

/**
 * Keeps the workspace current over the event socket, which rests while the app is in the background.
 * `stop` on the connection ends it all.
 */
export function goLive(store: WorkspaceStore, workplace: Workplace): EventConnection {
  const { loads, current } = workplace;
  const { account } = current();
  const haveEffects = createEffects(workplace);
  let focused = isForeground();
  /**
   * Whether events were missed, as always while the app was closed. Only a load during which a connection
   * tells of events makes up for that.
   */
  let missedEvents = store.state().ready;
  /** Whether the workspace has been asked for. */
  let begun = false;
  const retry = createRetry(loadMissed);
  const heard = new Set<string>();
  let stopped = false;

  function onState(connection: ConnectionState, seconds?: number) {
    store.change({ connection, retryIn: connection === 'offline' ? (seconds ?? null) : null });
    if (connection === 'offline') missedEvents = true;
    if (connection !== 'online') return;
    store.dispatch({ type: 'fell-behind' });
    // What came meanwhile to the conversation on screen counts as read once it has loaded.
    loads.counts.marks.expectNews();
    loads.messages.catchUp();
    // The lists of other screens load behind the room on screen.
    emitConnected();
    if (missedEvents || !begun) {
      loads.counts.fallBehind();
      loadMissed();
    } else {
      // At a first start the workspace may have loaded before the connection stood. Something may have
      // happened since.
      loads.counts.lookUpLater();
    }
  }

  /** Loads the workspace, until it has come. */
  async function loadMissed() {
    retry.cancel();
    // This load also brings what still waits for its turn.
    loads.turns.cancel();
    begun = true;
    try {
      const { followed } = await loads.workspace();
      if (followed) missedEvents = false;
    } catch {
      if (stopped) return;
      missedEvents = true;
      retry.later();
    }
  }

  function onEvent(event: WorkspaceEvent) {
    if (event.type === 'block.answer') {
      blockAnswers.emit(event);
      return;
    }
    if (event.type === 'message.created' && isDouble(event.message.id)) return;
    const before = store.state();
    const { id, handle } = current().me;
    store.dispatch({ type: 'event', event, meId: id, meHandle: handle, focused });
    emitWorkspaceEvent(event);
    haveEffects(event, before, focused);
  }

  /** Whether we have heard of a new message before: the server may tell of it twice. */
  function isDouble(messageId: string): boolean {
    if (heard.has(messageId)) return true;
    heard.add(messageId);
    if (heard.size > MOST_HEARD) heard.delete([...heard.keys()][0] ?? '');
    return false;
  }

  const connection = connectEvents(
    account.server,
    account.token,
    store.state().workspace.id,
    onEvent,
    onState,
  );
  // Wait a moment for the connection: what is loaded while it tells of events needn't be loaded again.
  retry.later(HEAD_START);
  const stopDoubting = onDoubt(({ unheard }) => {
    if (store.parts().connection !== 'online') return;
    loads.messages.renew();
    // No event tells of some changes to a conversation, such as muting it. All others have one.
    if (unheard) loads.refresh(loads.conversations);
  });
  const standing = createBurst();
  const stopFollowing = followStanding(store, current().me.id, (what, id) => {
    const { conversations, workspace } = store.state();
    if (what === 'room') loads.unlist(id);
    if (what === 'member') {
      // When an agent's people change, it asks others for approval.
      for (const list of [loads.approvals, loads.permissions]) loads.refresh(list);
      if (serverHas(workspace, 'run-leases')) loads.refresh(loads.interrupted);
    }
    // A whole team may be let into a room at once.
    const crowd = conversations.get(id)?.memberIds.length ?? 0;
    loads.turns.take(standing, () => standing.add(LETTING_IN, emitDoubt), crowd);
  });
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
    // Going to the background may have stopped the first load, and some networks let no socket through.
    if (!store.state().ready) retry.later(HEAD_START);
    loads.counts.marks.readOnScreen();
  });

  return {
    ...connection,
    stop() {
      stopped = true;
      retry.cancel();
      loads.stop();
      stopWatching();
      stopDoubting();
      stopFollowing();
      standing.cancel();
      connection.stop();
    },
  };
}
