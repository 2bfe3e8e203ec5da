import type { Api } from '#/core/server/api';
import { isForeground } from '#/platform/appState';
import { emitMarkedRead } from './buses';
import { noteReadPosition } from './messages';
import { createRetry, isRefusal } from './retry';
import type { WorkspaceState } from './state';
import type { WorkspaceStore } from './store';
import { listOnScreen, newestTime, seesNews, threadAlone } from './unread';

const NEVER = Number.POSITIVE_INFINITY;

/** What is marked: a conversation with everything in it or, with its root, only a thread. */
interface Part {
  roomId: string;
  rootId: string | null;
}

const keyOf = ({ roomId, rootId }: Part) => (rootId ? `${roomId} ${rootId}` : roomId);

/**
 * Tells the server what the person has read, once that has been on screen. The server marks every message
 * that it has by then, so a mark that failed is sent again only if nothing new has come since.
 */
export function createReadMarks(
  { dispatch, parts, state }: WorkspaceStore,
  api: Pick<Api, 'markRead' | 'readThread'>,
  /** Called with each conversation whose counters may be wrong now. */
  doubt: (id: string) => void,
) {
  /** When the server marked a conversation or thread as read; `NEVER` until it has answered. */
  const marked = new Map<string, number>();
  /** The same for the last thread that was marked in a conversation. */
  const partly = new Map<string, number>();
  /** The threads in which nothing became unread since they were marked: another mark changes no counter. */
  const settled = new Set<string>();
  /** The marks that failed, with the time of the newest message that each is for. */
  const unsent = new Map<string, Part & { newest: string }>();
  /** Whether each conversation's newest message is known. */
  let knowsNewest = false;
  /** Whether something on screen may be new to the person, and isn't marked yet. */
  let due = false;
  const retry = createRetry(sendAgain);
  const isOnline = () => parts().connection === 'online';

  async function send(part: Part): Promise<void> {
    const { roomId, rootId } = part;
    const key = keyOf(part);
    const newest = newestTime(state(), roomId, rootId);
    if (rootId) dispatch({ type: 'thread-read', rootId, until: newest });
    unsent.delete(key);
    marked.set(key, NEVER);
    // Offline we don't know which messages the server has by now: the mark waits.
    if (!isOnline()) {
      unsent.set(key, { ...part, newest });
      return;
    }
    const isSettled = settled.has(key);
    if (rootId) {
      partly.set(roomId, NEVER);
      settled.add(key);
    }
    try {
      await (rootId ? api.readThread(rootId) : api.markRead(roomId));
      emitMarkedRead();
      // Marked as unread meanwhile: nobody can tell which of the two the server did last.
      if (!marked.has(key)) doubt(roomId);
      marked.set(key, Date.now());
      // Only the server can tell how many of the room's unread messages were in this thread.
      if (rootId && !isSettled && state().conversations.get(roomId)?.unread) doubt(roomId);
    } catch (failure) {
      settled.delete(key);
      if (isRefusal(failure)) marked.delete(key);
      if (!marked.has(key)) return;
      unsent.set(key, { ...part, newest });
      retry.later();
    } finally {
      if (rootId) partly.set(roomId, Date.now());
    }
  }

  function sendAgain() {
    // In the background, and once the workspace was left, the phone doesn't hear of new messages.
    if (!knowsNewest || !isOnline() || !isForeground()) return;
    for (const part of [...unsent.values()]) {
      const { roomId, rootId, newest } = part;
      const { conversations, latest } = state();
      const last = latest.get(roomId);
      const stands = rootId !== null || conversations.get(roomId)?.unread === 0;
      if (stands && last && last.createdAt <= newest) {
        send(part);
      } else {
        forget(part);
        doubt(roomId);
      }
    }
  }

  function forget(part: Part) {
    unsent.delete(keyOf(part));
    marked.delete(keyOf(part));
  }

  function unsettle(roomId: string, rootId?: string | null) {
    if (rootId) settled.delete(keyOf({ roomId, rootId }));
    else for (const key of [...settled]) if (key.startsWith(`${roomId} `)) settled.delete(key);
  }

  function read(roomId: string, rootId: string | null = null) {
    if (!rootId) {
      noteReadPosition(parts(), state().conversations.get(roomId));
      dispatch({ type: 'read', id: roomId });
    }
    send({ roomId, rootId });
  }

  /** Marks what is on screen as read, unless that is done or it isn't in sight yet. */
  function readOnScreen() {
    const now = state();
    const { activeConversationId: roomId, leftUnread } = now;
    if (!due || !roomId || leftUnread || !isForeground()) return;
    if (!(isOnline() ? seesNews(now) : seesAllKnown(now))) return;
    due = false;
    read(roomId, threadAlone(now));
  }

  return {
    /** Sends the server a mark, and again if that fails. */
    send,
    read,
    readOnScreen,
    /** Something on screen may be new to the person: it is marked as soon as it is in sight. */
    expectNews(): void {
      due = true;
      readOnScreen();
    },
    /** The person has marked something as unread: a mark from before it must not undo that. */
    takeBack(roomId: string): void {
      unsettle(roomId);
      for (const key of [...marked.keys()]) {
        if (key !== roomId && !key.startsWith(`${roomId} `)) continue;
        marked.delete(key);
        unsent.delete(key);
      }
    },

    /** Something was counted in a thread or, without `rootId`, maybe in any thread of the conversation. */
    unsettle,

    /** Events were missed. */
    fallBehind(): void {
      settled.clear();
      knowsNewest = false;
    },
    /** Each conversation's newest message is known again. */
    catchUp(): void {
      knowsNewest = true;
      sendAgain();
    },

    isUnderway: (roomId: string) => marked.get(roomId) === NEVER,
    /** Whether the server may have marked the conversation since `time`, by the phone's clock. */
    isMarkedSince: (roomId: string, time: number) => (marked.get(roomId) ?? 0) >= time,
    /** The same for any thread in the conversation. */
    isPartlyMarkedSince: (roomId: string, time: number) => (partly.get(roomId) ?? 0) >= time,
    stop: retry.cancel,
  };
}

/**
 * Whether the person sees all messages that the phone knows of; offline no others come. The loaded list may
 * still end before the newest of them.
 */
function seesAllKnown(state: WorkspaceState): boolean {
  const { activeConversationId, activeThreadId, behind, farUp, latest } = state;
  const id = activeThreadId ?? activeConversationId ?? '';
  const list = listOnScreen(state);
  const last = latest.get(activeConversationId ?? '');
  if (!list || farUp.has(id) || behind.get(id) === 'between') return false;
  if (last?.parentId === activeThreadId) return (list.at(-1)?.createdAt ?? '') >= last.createdAt;
  // The newest message belongs to another list, and doesn't tell whether this one is complete.
  return !last || !behind.has(id);
}
