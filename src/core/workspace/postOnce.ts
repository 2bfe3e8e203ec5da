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
  /** Whether a message of the person's is the one to be posted. */
  isIt: (message: MessageRecord) => boolean;
  post: () => Promise<Answer>;
}

/** Each try notes when the last message in its place was written. */
const once = createTries<string>();

/** Posts a message that no outbox looks after, and only once, though the answer to a try may be lost. */
export function postOnce<Answer = MessageRecord>(
  { api, me, state }: WorkspaceContext,
  { roomId, rootId, asked, isIt, post }: Posting<Answer>,
): Promise<MessageRecord | Answer> {
  return once<MessageRecord | Answer>({
    asked: JSON.stringify([roomId, rootId, asked]),
    // An older message may say the same.
    note: newestTime(state, roomId, rootId),
    look: async (before) => {
      const there = rootId ? (await api.thread(rootId)).replies : await api.messages(roomId);
      return there.find(
        (message) => message.createdAt > before && message.authorMemberId === me.id && isIt(message),
      );
    },
    make: post,
  });
}
