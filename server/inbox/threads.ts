import type { FollowedThread } from '#/core/records/inbox';
import type { MessageRecord } from '#/core/records/messages';
import type { Member } from '#/core/records/workspace';
import { placeLabel } from '../agents/runs';
import { isIn, isUnread, seatOf } from '../conversations/conversations';
import { onPosted } from '../messages/posting';
import { type Conversation, perSpace, type Space } from '../state/space';

/** "left": the member took part, and wants to hear no more of it. */
export type Follow = 'following' | 'muted' | 'left';

/** What members chose or came to by writing, as "<member> <root>". */
const followsIn = perSpace((space) => {
  const follows = new Map<string, Follow>();
  const messages = [...space.conversations.values()].flatMap((conversation) => conversation.messages);
  for (const message of messages) takePart(follows, message);
  return follows;
});

const keyOf = (memberId: string, rootId: string) => `${memberId} ${rootId}`;

/** Whoever starts a thread follows it, and so does whoever replies. */
function takePart(follows: Map<string, Follow>, { id, kind, parentId, authorMemberId }: MessageRecord): void {
  if (kind !== 'message' || !authorMemberId) return;
  const key = keyOf(authorMemberId, parentId ?? id);
  if (follows.get(key) !== 'muted') follows.set(key, 'following');
}

export function followThreads(): void {
  onPosted((space, _, message) => takePart(followsIn(space), message));
}

export function followOf(space: Space, memberId: string, rootId: string): Follow | null {
  return followsIn(space).get(keyOf(memberId, rootId)) ?? null;
}

export function setFollow(space: Space, memberId: string, rootId: string, follow: Follow): void {
  followsIn(space).set(keyOf(memberId, rootId), follow);
}

/** The conversations from which something reaches a member. */
export function placesOf(space: Space, me: Member): Conversation[] {
  return [...space.conversations.values()].filter((c) => isIn(c, me.id) && !c.record.archivedAt);
}

export function repliesTo({ messages }: Conversation, rootId: string): MessageRecord[] {
  return messages.filter(
    ({ kind, deleted, parentId }) => kind === 'message' && !deleted && parentId === rootId,
  );
}

/** How many replies show below the root. */
const SHOWN = 2;

/** The threads that a member follows, those with the newest replies first. */
export function threadsFor(space: Space, me: Member): FollowedThread[] {
  const threads = placesOf(space, me).flatMap((conversation) => {
    const seat = seatOf(conversation, me.id);
    return conversation.messages.flatMap((root): FollowedThread[] => {
      const follow = root.parentId ? null : followOf(space, me.id, root.id);
      if (!follow || follow === 'left') return [];
      // One's own message is no thread before somebody replies.
      if (!root.replyCount && root.authorMemberId === me.id) return [];
      const written = repliesTo(conversation, root.id);
      const unread = follow === 'muted' ? [] : written.filter((reply) => isUnread(seat, reply, me.id));
      return [
        {
          root,
          where: placeLabel(space, conversation),
          unread: unread.length,
          firstUnreadId: unread[0]?.id ?? null,
          lastReplyAt: written.at(-1)?.createdAt ?? root.createdAt,
          replies: written.slice(-SHOWN),
          replyCount: written.length,
        },
      ];
    });
  });
  return threads.sort((a, b) => place(b).localeCompare(place(a)));
}

const place = ({ lastReplyAt, root }: FollowedThread) => `${lastReplyAt} ${root.id}`;

export function pageOfThreads(space: Space, me: Member, before: string | null, limit: number) {
  const rest = threadsFor(space, me).filter((thread) => !before || place(thread) < before);
  const threads = rest.slice(0, limit);
  const last = threads.at(-1);
  return { threads, next: last && rest.length > threads.length ? place(last) : null };
}
