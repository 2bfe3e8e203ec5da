/*
 * Builds the inbox calls of one account and workspace as an object of functions that turn their
 * arguments into a method, a path and sometimes a body. Answers are handled in three ways: `read`
 * puts them through a check from the bottom of the module, `answer` is given the key names to
 * expect, and `send` is given neither. The checks are constants reached only when a call is made,
 * so they may stand below createInboxApi.
 */
import type { Page } from '#/core/pages';
import { asMessage, type Check, listOf, number, orElse, recordOf, text, word } from '#/core/records/check';
import type {
  FollowedThread,
  InboxCounts,
  InboxFilter,
  InboxItem,
  InboxReason,
  SavedItem,
  ThreadFollowState,
} from '#/core/records/inbox';
import { callsTo, query } from '#/core/server/calls';

/** What can be marked as read at once: any list but the saved messages. */
export type ReadableTab = InboxFilter | 'threads';

/**
 * There is no `muted: false` here: a caller that wants to change a muted thread has `following` to
 * send.
 */
export type FollowChange = { following: boolean } | { muted: true };

export type SavedChange = { remindAt: string | null } | { done: boolean };

export type InboxApi = ReturnType<typeof createInboxApi>;

/** The inbox calls of one account and workspace. */
export function createInboxApi(server: string, token: string, workspaceId: string) {
  const { send, read, answer } = callsTo(server, token, workspaceId);
  // The id is encoded and `part` is not: `a/b` with `/read` gives `/api/inbox/threads/a%2Fb/read`,
  // so a slash in an id can't add a path segment.
  const thread = (rootId: string, part = '') => `/api/inbox/threads/${encodeURIComponent(rootId)}${part}`;
  const savedMessage = (messageId: string) => `/api/inbox/saved/${encodeURIComponent(messageId)}`;
  return {
    list: (filter: InboxFilter, before?: string | null, limit = 50) =>
      read(asPage, 'GET', `/api/inbox${query({ filter, before, limit })}`),
    counts: () => read(asCounts, 'GET', '/api/inbox/counts'),
    // Marking answers with the counts, so a caller has the new totals without a second request to
    // `counts`.
    read: (messageIds: string[]) => read(asCounts, 'POST', '/api/inbox/read', { messageIds }),
    unread: (messageId: string) => read(asCounts, 'POST', '/api/inbox/unread', { messageId }),
    readAll: (filter: ReadableTab) => read(asCounts, 'POST', '/api/inbox/read-all', { filter }),

    // The `threads` key of the answer becomes `items`, which gives callers the same Page shape as
    // `list`.
    async threads(before?: string | null): Promise<Page<FollowedThread>> {
      const page = await read(asThreads, 'GET', `/api/inbox/threads${query({ before, limit: 20 })}`);
      return { items: page.threads, next: page.next };
    },
    followState: (rootId: string) => answer<ThreadFollowState>(['following'], 'GET', thread(rootId)),
    follow: (rootId: string, change: FollowChange) =>
      answer<ThreadFollowState>(['following'], 'PUT', thread(rootId), change),
    readThread: (rootId: string) => send('POST', thread(rootId, '/read'), {}),
    threadUnread: (rootId: string) => send('GET', thread(rootId, '/unread')),

    /** The messages that still wait, or those that are done. */
    saved: (done = false) => read(asSavedList, 'GET', `/api/inbox/saved?done=${Number(done)}`),
    savedIds: () => read(asIds, 'GET', '/api/inbox/saved/ids'),
    // Null, undefined and an empty `remindAt` all send `{}` here, whereas updateSaved passes an
    // explicit null on in its body.
    save: (messageId: string, remindAt?: string | null) =>
      send('PUT', savedMessage(messageId), remindAt ? { remindAt } : {}),
    updateSaved: (messageId: string, change: SavedChange) =>
      read(asSaved, 'PATCH', savedMessage(messageId), change),
    unsave: (messageId: string) => send('DELETE', savedMessage(messageId)),
  };
}

const name = orElse(text, '');
const count = orElse(number, 0);
/**
 * `all` has no fallback, unlike the other counts, so an answer without a numeric total isn't taken
 * for an inbox of zero.
 */
const asCounts = recordOf<InboxCounts>({
  all: number,
  me: count,
  threads: count,
  saved: count,
  agents: count,
});

const asPage = recordOf<Page<InboxItem>>({
  items: listOf(
    recordOf<InboxItem>(
      { message: asMessage, reasons: orElse(listOf<InboxReason>(word), []), where: name },
      { threadRoot: asMessage },
    ),
  ),
});
const asThreads = recordOf<{ threads: FollowedThread[]; next?: string | null }>({
  threads: listOf(
    recordOf<FollowedThread>({
      root: asMessage,
      where: name,
      unread: count,
      lastReplyAt: text,
      replies: orElse(listOf(asMessage), []),
      replyCount: count,
    }),
  ),
});

const asSaved = recordOf<SavedItem>({ message: asMessage, where: name, savedAt: text });
/**
 * Unwraps the list; `?.` hands on the undefined of a failed record as the result of this check
 * too.
 */
const asSavedList: Check<SavedItem[]> = (value) =>
  recordOf<{ items: SavedItem[] }>({ items: listOf(asSaved) })(value)?.items;
const asIds: Check<string[]> = (value) => recordOf<{ ids: string[] }>({ ids: listOf(text) })(value)?.ids;
