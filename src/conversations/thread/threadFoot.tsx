import { ArchivedNote } from '#/account/archivedBar';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isWatching } from '#/core/workspace/rules';
import type { OutgoingText } from '#/core/written/types';
import type { CommonSheet } from '../commonSheets';
import { Foot } from '../foot/foot';
import { MessageComposer } from '../foot/messageComposer';
import { WatchingNote } from '../foot/watchingBar';
import { TypingIndicator, useConversationTyping } from '../typing/typing';

interface ThreadFootProps {
  /** Empty while the conversation isn't known. */
  roomId: string;
  conversation: ConversationRecord | undefined;
  rootId: string;
  root: MessageRecord | undefined;
  mentionOpen: boolean;
  onSend: (request: OutgoingText) => void;
  onSheet: (sheet: CommonSheet) => void;
}

/** Who is typing in the thread, and what the person can reply with. */
export function ThreadFoot({ conversation, ...writing }: ThreadFootProps) {
  const { onTyping, names } = useConversationTyping(writing.roomId || undefined, writing.rootId);
  const ready = useWorkspaceValue(({ state }) => state.ready);
  // Nobody can write in a conversation that isn't theirs, or that the phone is still looking for.
  if (ready && writing.roomId && !conversation) return null;
  return (
    <Foot>
      <TypingIndicator names={names} />
      {conversation?.archivedAt ? (
        <ArchivedNote />
      ) : isWatching(conversation) ? (
        <WatchingNote />
      ) : (
        <MessageComposer
          {...writing}
          conversation={conversation}
          placeholder="Reply in thread"
          onTyping={onTyping}
        />
      )}
    </Foot>
  );
}
