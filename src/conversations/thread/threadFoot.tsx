import { ArchivedNote } from '#/account/archivedBar';
import type { OutgoingText } from '#/composer/types';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { isWatching } from '#/core/workspace/rules';
import { Foot } from '../place/foot';
import { PlaceComposer } from '../place/placeComposer';
import type { PlaceSheet } from '../place/placeSheets';
import { WatchingNote } from '../place/watchingBar';
import { TypingIndicator, useConversationTyping } from '../typing/typing';

interface ThreadFootProps {
  /** Empty while it isn't known. */
  roomId: string;
  conversation: ConversationRecord | undefined;
  rootId: string;
  root: MessageRecord | undefined;
  mentionOpen: boolean;
  onSend: (request: OutgoingText) => void;
  onSheet: (sheet: PlaceSheet) => void;
}

/** Who is typing in the thread, and what the person can reply with. */
export function ThreadFoot({ conversation, ...writing }: ThreadFootProps) {
  const { onTyping, names } = useConversationTyping(writing.roomId || undefined, writing.rootId);
  return (
    <Foot>
      <TypingIndicator names={names} />
      {conversation?.archivedAt ? (
        <ArchivedNote />
      ) : isWatching(conversation) ? (
        <WatchingNote />
      ) : (
        <PlaceComposer
          {...writing}
          conversation={conversation}
          placeholder="Reply in thread"
          onTyping={onTyping}
        />
      )}
    </Foot>
  );
}
