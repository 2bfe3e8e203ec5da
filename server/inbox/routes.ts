/*
 * Answers the calls of a member's inbox: its list and counts, the read marks, and the state of the
 * threads they follow. Handlers check the input, change marks or follow states through the
 * neighbouring modules, and mostly answer with the state computed anew after the change. Calls on
 * a thread first turn the given id into that of its root, so everything after that works with one
 * id. Marks push the changed conversations to the member's phones themselves; a follow state has
 * to be told separately.
 */
import type { ThreadFollowState } from '#/core/records/inbox';
import { isUnread, seatOf } from '../conversations/conversations';
import { badRequest } from '../http/refusal';
import type { MemberCall, Router } from '../http/router';
import { readableMessage } from '../messages/routes';
import { mark, tellOwner } from './changes';
import { countsFor, entriesFor, filtered, isFilter, pageOf } from './items';
import { savedRoutes } from './saved';
import { followOf, followThreads, pageOfThreads, repliesTo, setFollow } from './threads';

const MOST = 100;

/** What concerns each member, with its own read state: messages, threads that they follow, and what they saved. */
export function inboxRoutes(all: Router): void {
  // Shares its list of routes with the router passed in, so what is added here is found there,
  // tagged with the feature.
  const routes = all.needing('inbox');
  followThreads();
  savedRoutes(routes);

  routes.member('GET /api/inbox', ({ space, me, query }) => {
    // Threads are no filter here, though read-all takes that word: they have a list of their own.
    const filter = query.get('filter') ?? 'all';
    if (!isFilter(filter)) throw badRequest(`There is no list "${filter}".`);
    return pageOf(space, me, { filter, before: query.get('before'), limit: limitIn(query, 50) });
  });

  routes.member('GET /api/inbox/counts', ({ space, me }) => countsFor(space, me));

  routes.member('POST /api/inbox/read', (call) => {
    // Ids that are unknown or from conversations without the member are skipped by mark, not
    // refused.
    mark(call, call.fields.ids('messageIds'), false);
    return countsFor(call.space, call.me);
  });

  routes.member('POST /api/inbox/unread', (call) => {
    const { message } = readableMessage(call, call.fields.text('messageId'));
    mark(call, [message.id], true);
    return countsFor(call.space, call.me);
  });

  routes.member('POST /api/inbox/read-all', (call) => {
    const { space, me, fields } = call;
    const filter = fields.oneOf('filter', ['all', 'me', 'unread', 'threads', 'agents']);
    // Only entries of the inbox are marked. A room message that has no reason to be in it stays
    // unread, even with the filter "all".
    const unread = filtered(entriesFor(space, me), 'unread');
    const read =
      filter === 'threads'
        ? unread.filter(({ reasons }) => reasons.includes('thread'))
        : filtered(unread, filter);
    mark(
      call,
      read.map(({ message }) => message.id),
      false,
    );
    return countsFor(space, me);
  });

  routes.member('GET /api/inbox/threads', ({ space, me, query }) =>
    pageOfThreads(space, me, query.get('before'), limitIn(query, 20)),
  );

  routes.member('GET /api/inbox/threads/:rootId', (call) => {
    return stateOf(call, threadOf(call).rootId);
  });

  routes.member('PUT /api/inbox/threads/:rootId', (call) => {
    const { space, me, fields } = call;
    const { rootId, conversation } = threadOf(call);
    // Muted wins over following, and with neither flag the thread is left. So { following: true }
    // also ends a mute, and an empty body leaves the thread.
    const follow = fields.flag('muted') ? 'muted' : fields.flag('following') ? 'following' : 'left';
    setFollow(space, me.id, rootId, follow);
    // Comes after the change, so that the view pushed to the phones is made with the new state.
    tellOwner(call, conversation.record.id);
    return stateOf(call, rootId);
  });

  // The message that it began with stands above its replies. What else is new in the conversation stays so.
  routes.member('POST /api/inbox/threads/:rootId/read', (call) => {
    const { rootId, conversation } = threadOf(call);
    const root = call.space.messages.get(rootId);
    // The replies don't include the root, so it is tested by itself and marked only when it is
    // new.
    const isNew = root && isUnread(seatOf(conversation, call.me.id), root, call.me.id);
    mark(call, [...(isNew ? [rootId] : []), ...unreadIn(call)], false);
  });

  routes.member('GET /api/inbox/threads/:rootId/unread', (call) => {
    const unread = unreadIn(call);
    // The replies come oldest first, so the first one is where reading goes on; the root isn't
    // counted.
    return { unread: unread.length, firstUnreadId: unread[0] ?? null };
  });
}

function limitIn(query: URLSearchParams, usual: number): number {
  // An absent limit takes the usual one. "0", "2.5" and "abc" are refused, while 500 is brought
  // down to 100.
  const limit = Number(query.get('limit') ?? usual);
  if (!Number.isInteger(limit) || limit < 1) throw badRequest('"limit" has to be a whole number.');
  return Math.min(limit, MOST);
}

type ThreadCall = MemberCall<'rootId'>;

function threadOf(call: ThreadCall) {
  const { message, conversation } = readableMessage(call, call.params.rootId);
  // The id may be that of a reply, which leads to the thread that it stands in.
  return { rootId: message.parentId ?? message.id, conversation };
}

function stateOf({ space, me }: ThreadCall, rootId: string): ThreadFollowState {
  const follow = followOf(space, me.id, rootId);
  // A muted thread still counts as followed. One that was left and one never followed look the
  // same to the caller.
  return { following: follow === 'following' || follow === 'muted', muted: follow === 'muted' };
}

/** The replies that are new to the caller, oldest first. */
function unreadIn(call: ThreadCall): string[] {
  const { rootId, conversation } = threadOf(call);
  const seat = seatOf(conversation, call.me.id);
  return repliesTo(conversation, rootId)
    .filter((reply) => isUnread(seat, reply, call.me.id))
    .map(({ id }) => id);
}
