import type { MessageRecord } from '#/core/records/messages';
import type { WorkspaceContext } from './context';
import { createTries } from './once';
import { newestTime } from './unread';

interface Posting<Answer> {
  roomId: string;
  /** The thread's root; absent at a conversation's top level. */
  rootId?: string | null;
  /** What the message is to say. */
  asked: string;
  /** Whether a message of the person's says it. */
  isIt: (message: MessageRecord) => boolean;
  post: () => Promise<Answer>;
}

/** Each try notes when the last message in its place was written. */
const once = createTries<string>();

/** Posts what no outbox looks after, and that once: a message may have got to its place though its answer was lost. */
export function postOnce<Answer = MessageRecord>(
  { api, me, state }: WorkspaceContext,
  { roomId, rootId, asked, isIt, post }: Posting<Answer>,
): Promise<MessageRecord | Answer> {
  const lastReply = state.replies.get(rootId ?? '')?.at(-1)?.createdAt ?? '';
  return once<MessageRecord | Answer>({
    asked: JSON.stringify([roomId, rootId, asked]),
    // An older one may say the same.
    note: [newestTime(state, roomId), lastReply].sort().at(-1) ?? '',
    look: async (before) => {
      const there = rootId ? (await api.thread(rootId)).replies : await api.messages(roomId);
      return there.find(
        (message) => message.createdAt > before && message.authorMemberId === me.id && isIt(message),
      );
    },
    make: post,
  });
}
