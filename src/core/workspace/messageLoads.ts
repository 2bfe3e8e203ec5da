import type { MessageRecord } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import { createRetry, isGone, isRefusal, SLOW } from './retry';
import { PAGE_SIZE, type WorkspaceAction } from './state';
import type { WorkspaceStore } from './store';

/** The pages load one after the other, and new messages show only once the last page is there. */
const MOST_PAGES = 10;

/** Loads messages, threads and pins. The caller hears of a failure. */
export function createMessageLoads(
  { ask, dispatch, state, parts }: WorkspaceStore,
  api: Api,
  /** Called when messages have come, maybe on screen. */
  onCome: () => void,
) {
  /** The conversations and threads whose newest messages are being asked for, with the last load of each. */
  const underway = new Map<string, { began: number }>();
  const retry = createRetry(catchUp);

  async function whileUnderway<T>(id: string, load: () => Promise<T>): Promise<T> {
    const own = { began: Date.now() };
    underway.set(id, own);
    try {
      const answer = await load();
      onCome();
      // This load may have begun before the connection stood, and lack what was written just then. We load
      // again only for that reason: what no answer holds would be asked for without end.
      if (parts().connection === 'online' && state().behind.has(id)) catchUpSoon();
      return answer;
    } catch (failure) {
      if (!isRefusal(failure)) retry.later();
      throw failure;
    } finally {
      if (underway.get(id) === own) underway.delete(id);
    }
  }

  /** The newest messages of a conversation, and what agents do there. */
  function conversation(id: string): Promise<void> {
    const back = firstInSight(id);
    return whileUnderway(id, async () => {
      await ask(
        `messages ${id}`,
        // What agents do there comes with events too: without it the messages can still be read.
        () => Promise.all([newest(id, back), api.runs(id).catch(() => [])]),
        ([page, runs], asked) => dispatch({ type: 'conversation-loaded', id, ...page, runs, asked }),
      );
    });
  }

  /** The time of the first message that has to stay, since somebody may be reading up there. */
  function firstInSight(id: string): string | undefined {
    const { activeConversationId, behind, messages } = state();
    const list = messages.get(id) ?? [];
    const isRead = id === activeConversationId && behind.has(id) && list.length > PAGE_SIZE;
    return isRead ? list[0]?.createdAt : undefined;
  }

  async function newest(id: string, back: string | undefined) {
    let messages = await api.messages(id);
    let whole = messages.length < PAGE_SIZE;
    for (let page = 1; page < MOST_PAGES && !whole; page++) {
      const oldest = messages[0]?.createdAt;
      if (!back || !oldest || oldest <= back) break;
      const older = await api.messages(id, oldest);
      whole = older.length < PAGE_SIZE;
      messages = [...older, ...messages];
    }
    return { messages, whole };
  }

  /** Loads what is on screen and may lack something, until it has come. All else waits until somebody opens it. */
  function catchUp(): void {
    const { activeConversationId: id, activeThreadId: rootId, behind, messages, replies } = state();
    if (id && (!messages.has(id) || behind.has(id))) unlessUnderway(id, conversation);
    if (rootId && (!replies.has(rootId) || behind.has(rootId))) unlessUnderway(rootId, thread);
  }

  /** Starts a load, unless another began lately: an older one may have died with its connection. */
  function unlessUnderway(id: string, load: (id: string) => Promise<unknown>): void {
    const wait = (underway.get(id)?.began ?? 0) + SLOW - Date.now();
    if (wait > 0) retry.later(wait);
    else load(id).catch(() => {});
  }

  /** Loads the conversation on screen again, though nothing seems to be missing. A thread's screen does so by itself. */
  function renew(): void {
    const { activeConversationId: id } = state();
    if (id) conversation(id).catch(() => {});
  }

  /** Catches up a moment later: a screen that just opens first starts its own loads. */
  function catchUpSoon(): void {
    Promise.resolve().then(catchUp);
  }

  const olderPages = new Map<string, { began: number; page: Promise<void> }>();

  /** The page before the oldest loaded message. Whoever asks while it is loading waits for the same one, but not long. */
  function older(id: string): Promise<void> {
    const last = olderPages.get(id);
    if (last && Date.now() - last.began < SLOW) return last.page;
    const page = readOlder(id).finally(() => {
      if (olderPages.get(id)?.page === page) olderPages.delete(id);
    });
    olderPages.set(id, { began: Date.now(), page });
    return page;
  }

  async function readOlder(id: string): Promise<void> {
    const oldest = state().messages.get(id)?.[0];
    if (!oldest) return;
    let fits = true;
    await ask(
      null,
      () => api.messages(id, oldest.createdAt),
      (messages, asked) => {
        // When the list was loaded anew meanwhile, this page would leave a hole in it.
        fits = state().messages.get(id)?.[0]?.id === oldest.id;
        if (fits) dispatch({ type: 'older-loaded', id, messages, asked });
      },
    );
    if (!fits && !state().complete.get(id)) await readOlder(id);
  }

  async function thread(rootId: string): Promise<MessageRecord> {
    try {
      const { root } = await whileUnderway(rootId, () =>
        ask(
          `thread ${rootId}`,
          () => api.thread(rootId),
          (answer, asked) => dispatch({ type: 'thread-loaded', ...answer, asked }),
        ),
      );
      return root;
    } catch (failure) {
      const root = state().roots.get(rootId);
      // The root was deleted while the phone was away: no event told of it.
      if (root && isGone(failure) && failure.status === 404) dispatch(deletionOf(root));
      throw failure;
    }
  }

  async function pins(id: string): Promise<void> {
    let changed = false;
    await ask(
      `pins ${id}`,
      () => api.pins(id),
      (list, { since }) => {
        changed = since.some((action) => changesPins(action, id));
        if (!changed) dispatch({ type: 'pins-loaded', id, pins: list });
      },
    );
    if (changed) await pins(id);
  }

  return {
    conversation,
    catchUp,
    catchUpSoon,
    renew,
    older,
    thread,
    pins,
    stop: retry.cancel,
  };
}

/** Names no person, so that no counter changes: the server's counters already leave the message out. */
function deletionOf({ id, roomId, parentId, createdAt }: MessageRecord): WorkspaceAction {
  const event = { type: 'message.deleted' as const, messageId: id, roomId, parentId, createdAt };
  return { type: 'event', event, meId: '', meHandle: '', focused: true };
}

function changesPins(action: WorkspaceAction, roomId: string): boolean {
  // Events were missed, so pins may have changed without our hearing of it.
  if (action.type === 'fell-behind') return true;
  if (action.type !== 'event') return false;
  const { event } = action;
  return (event.type === 'pin.changed' || event.type === 'message.deleted') && event.roomId === roomId;
}
