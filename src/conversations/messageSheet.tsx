/*
 * Shows the actions for a message, or one of the sheets that can take their place. `Actions` gets
 * the setter of `step` and moves on by calling it. All the sheets share one `onClose`.
 */
import { useState } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { tapFeedback } from '#/platform/haptics';
import { EmojiPicker } from '#/ui/emoji/picker';
import { Sheet } from '#/ui/sheet';
import { Actions } from './messageSheet/actions';
import { EditSheet } from './messageSheet/editSheet';
import { ShareAnswerSheet } from './messageSheet/shareAnswerSheet';
import { useReact } from './messages/react';

interface MessageSheetProps {
  message: MessageRecord;
  conversation: ConversationRecord;
  inThread?: boolean;
  /** Opens on the emoji picker, for reacting. */
  startWithEmoji?: boolean;
  onClose: () => void;
}

/** What can replace the list of actions. Nothing leads back to the list: closing one closes the sheet. */
export type MessageSheetStep = 'emoji' | 'share' | 'edit';

/** What can be done with a message. */
export function MessageSheet({
  message,
  conversation,
  inThread = false,
  startWithEmoji,
  onClose,
}: MessageSheetProps) {
  // `startWithEmoji` counts at the first draw only; a later change doesn't move a sheet that is
  // open.
  const [step, setStep] = useState<MessageSheetStep | null>(startWithEmoji ? 'emoji' : null);
  const react = useReact(message.id);
  // Picking doesn't close the sheet here; the picker has `onClose` for that.
  const pick = (emoji: string) => {
    tapFeedback('selection');
    react(emoji);
  };
  // There is a case for each step and for null. A new step needs its own, or nothing would be
  // drawn for it.
  switch (step) {
    case 'emoji':
      return <EmojiPicker title="React" onPick={pick} onClose={onClose} />;
    case 'share':
      return <ShareAnswerSheet answer={message} onClose={onClose} />;
    case 'edit':
      return <EditSheet message={message} onClose={onClose} />;
    case null:
      return (
        <Sheet onClose={onClose}>
          <Actions message={message} conversation={conversation} inThread={inThread} onStep={setStep} />
        </Sheet>
      );
  }
}
