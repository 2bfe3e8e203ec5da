import type { Api } from '#/core/server/api';
import { isForeground } from '#/platform/appState';
import { createRetry, isRefusal } from './retry';
import type { WorkspaceStore } from './store';
import { newestTime } from './unread';

const NEVER = Number.POSITIVE_INFINITY;

/**
 * Tells the server which conversations the person has read. A mark covers whatever the server has by then: one that
 * failed is sent again only while nothing has come that the person hasn't seen.
 */
export function createReadMarks(
  { parts, state }: WorkspaceStore,
  api: Pick<Api, 'markRead'>,
  /** Told of conversations whose counters may be wrong now. */
  doubt: (id: string) => void,
) {
  /** When the server had marked a conversation as read; never, as long as it hasn't answered. */
  const marked = new Map<string, number>();
  /** The marks that failed, with the time of the newest message that each is for. */
  const unsent = new Map<string, string>();
  /** Whether each conversation's newest message is known. */
  let knowsNewest = false;
  const retry = createRetry(sendAgain);

  async function send(id: string): Promise<void> {
    const newest = newestTime(state(), id);
    unsent.delete(id);
    marked.set(id, NEVER);
    try {
      await api.markRead(id);
      // Taken back meanwhile: nobody can tell which of the two the server did last.
      if (!marked.has(id)) doubt(id);
      marked.set(id, Date.now());
    } catch (failure) {
      if (isRefusal(failure)) marked.delete(id);
      if (!marked.has(id)) return;
      unsent.set(id, newest);
      retry.later();
    }
  }

  function sendAgain() {
    // In the background, and once the workspace was left, nobody tells of news.
    if (!knowsNewest || parts().connection !== 'online' || !isForeground()) return;
    for (const [id, newest] of unsent) {
      const { conversations, latest } = state();
      const last = latest.get(id);
      if (conversations.get(id)?.unread === 0 && last && last.createdAt <= newest) {
        send(id);
      } else {
        takeBack(id);
        doubt(id);
      }
    }
  }

  function takeBack(id: string) {
    unsent.delete(id);
    marked.delete(id);
  }

  return {
    /** Tells it of one, until it knows. */
    send,
    /** The person has marked something as unread: a mark from before it must not undo that. */
    takeBack,

    /** Events were missed. */
    fallBehind(): void {
      knowsNewest = false;
    },
    /** The newest messages are known again. */
    catchUp(): void {
      knowsNewest = true;
      sendAgain();
    },

    isUnderway: (id: string) => marked.get(id) === NEVER,
    /** Whether the server may have marked it after that time, by the phone's clock. */
    isMarkedSince: (id: string, time: number) => (marked.get(id) ?? 0) >= time,
    stop: retry.cancel,
  };
}
