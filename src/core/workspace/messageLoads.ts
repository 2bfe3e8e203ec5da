import type { MessageRecord } from '#/core/records/messages';
import type { Api } from '#/core/server/api';
import { ApiError } from '#/core/server/request';
import { createRetry } from './retry';
import { PAGE_SIZE, type WorkspaceAction } from './state';
import type { WorkspaceStore } from './store';

/** They come one after the other, and what is new shows only with the last of them. */
const MOST_PAGES = 5;

/** What a conversation on screen is filled with. Whoever asks hears of a failure. */
export function createMessageLoads({ ask, dispatch, state }: WorkspaceStore, api: Api) {
  /** Conversations whose messages may lack what happened while the phone was away. */
  const behind = new Set<string>();
  // Only what is on screen can't wait until somebody opens it.
  const retry = createRetry(catchUpOnScreen);

  /** The newest messages of a conversation, and what agents do there. */
  async function conversation(id: string, pages = 1): Promise<void> {
    behind.delete(id);
    try {
      await ask(
        `messages ${id}`,
        // What agents do there comes with events too: without it the messages can still be read.
        () => Promise.all([newest(id, pages), api.runs(id).catch(() => [])]),
        ([messages, runs], since) => dispatch({ type: 'conversation-loaded', id, messages, runs, since }),
      );
    } catch (failure) {
      behind.add(id);
      retry.later();
      throw failure;
    }
  }

  async function newest(id: string, pages: number, before?: string): Promise<MessageRecord[]> {
    const page = await api.messages(id, before);
    if (pages <= 1 || page.length < PAGE_SIZE) return page;
    return [...(await newest(id, pages - 1, page[0]?.createdAt)), ...page];
  }

  /** From now on everything that is loaded may lack something. */
  function fallBehind(): void {
    const { messages, roots, activeConversationId } = state();
    if (activeConversationId) behind.add(activeConversationId);
    for (const id of messages.keys()) behind.add(id);
    for (const { roomId } of roots.values()) behind.add(roomId);
  }

  /**
   * Loads what a conversation lacks, and its opened threads with it: one of them may be on screen. As many
   * pages come as there were, so that whoever reads further up stays there.
   */
  function catchUp(id: string): void {
    if (!behind.has(id)) return;
    for (const root of state().roots.values()) if (root.roomId === id) thread(root.id).catch(() => {});
    const pages = (state().messages.get(id)?.length ?? 0) / PAGE_SIZE;
    // The page with a conversation's first message may be a short one.
    const whole = state().complete.get(id) ? Math.ceil(pages) : Math.floor(pages);
    conversation(id, Math.min(whole, MOST_PAGES)).catch(() => {});
  }

  function catchUpOnScreen(): void {
    const { activeConversationId } = state();
    if (activeConversationId) catchUp(activeConversationId);
  }

  const olderPages = new Map<string, Promise<void>>();

  /** The page before the oldest loaded message. Whoever asks while it is loading waits for the same one. */
  function older(id: string): Promise<void> {
    const loading = olderPages.get(id) ?? readOlder(id).finally(() => olderPages.delete(id));
    olderPages.set(id, loading);
    return loading;
  }

  async function readOlder(id: string): Promise<void> {
    const oldest = state().messages.get(id)?.[0];
    if (!oldest) return;
    let fits = true;
    await ask(
      null,
      () => api.messages(id, oldest.createdAt),
      (messages, since) => {
        // When the list was loaded anew meanwhile, this page would leave a hole in it.
        fits = state().messages.get(id)?.[0]?.id === oldest.id;
        if (fits) dispatch({ type: 'older-loaded', id, messages, since });
      },
    );
    if (!fits && !state().complete.get(id)) await readOlder(id);
  }

  async function thread(rootId: string): Promise<MessageRecord> {
    try {
      const { root } = await ask(
        `thread ${rootId}`,
        () => api.thread(rootId),
        (answer, since) =>
          dispatch({ type: 'thread-loaded', root: answer.root, replies: answer.replies, since }),
      );
      return root;
    } catch (failure) {
      const root = state().roots.get(rootId);
      // Deleted while the phone was away: no event told of it.
      if (root && failure instanceof ApiError && failure.status === 404) dispatch(deletionOf(root));
      throw failure;
    }
  }

  async function pins(id: string): Promise<void> {
    let changed = false;
    await ask(
      `pins ${id}`,
      () => api.pins(id),
      (list, since) => {
        changed = since.some((action) => changesPins(action, id));
        if (!changed) dispatch({ type: 'pins-loaded', id, pins: list });
      },
    );
    if (changed) await pins(id);
  }

  return { conversation, fallBehind, catchUp, catchUpOnScreen, older, thread, pins };
}

/** Not told as the person's own: the server's counters already leave the message out. */
function deletionOf({ id, roomId, parentId, createdAt }: MessageRecord): WorkspaceAction {
  const event = { type: 'message.deleted' as const, messageId: id, roomId, parentId, createdAt };
  return { type: 'event', event, meId: '', meHandle: '', focused: true };
}

function changesPins(action: WorkspaceAction, roomId: string): boolean {
  if (action.type !== 'event') return false;
  const { event } = action;
  return (event.type === 'pin.changed' || event.type === 'message.deleted') && event.roomId === roomId;
}
