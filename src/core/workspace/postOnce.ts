import type { MessageRecord } from '#/core/records/messages';
import type { WorkspaceContext } from './context';
import type { Once } from './once';

interface Posting {
  roomId: string;
  /** The thread's root; absent at a conversation's top level. */
  rootId?: string | null;
  /** Whether a message of the person's says what this one is to say. */
  isIt: (message: MessageRecord) => boolean;
  post: () => Promise<MessageRecord>;
}

/** Posts what no outbox looks after, and that once: a message may have got to its place though its answer was lost. */
export function postOnce(
  once: Once,
  { api, me, state }: WorkspaceContext,
  { roomId, rootId, isIt, post }: Posting,
): Promise<MessageRecord> {
  return once({
    known: (rootId ? state.replies.get(rootId) : state.messages.get(roomId)) ?? [],
    look: async () => {
      const there = rootId ? (await api.thread(rootId)).replies : await api.messages(roomId);
      return there.filter((message) => message.authorMemberId === me.id && isIt(message));
    },
    make: post,
  });
}
