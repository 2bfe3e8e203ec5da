import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceNow } from '#/core/workspace/context';
import { openConversation } from '#/shell/navigation';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { OwnRooms } from '../rooms/ownRooms';

interface AnswerProps {
  /** The private chat that the answer was given in. */
  chatId: string;
  messageId: string;
}

/** Posts an agent's private answer in a room. */
export function ShareAnswerSheet({ onClose, ...answer }: AnswerProps & { onClose: () => void }) {
  return (
    <Sheet
      full
      scroll={false}
      title="Share to a room"
      sub="Posted as your message, quoting the answer"
      bodyStyle={{ paddingHorizontal: 0 }}
      onClose={onClose}
    >
      <RoomList {...answer} />
    </Sheet>
  );
}

function RoomList({ chatId, messageId }: AnswerProps) {
  const workspaceNow = useWorkspaceNow();
  const { close } = useSheet();
  const toast = useToast();

  const share = async (room: ConversationRecord) => {
    const { api, showMessage } = workspaceNow();
    try {
      await showMessage(api.shareAnswer(chatId, messageId, room.id));
      const open = { label: 'Open', onPress: () => openConversation(room.id) };
      toast.show(`Shared in #${room.name}`, { action: open });
    } catch (error) {
      toast.fail(error);
    }
  };

  return <OwnRooms onPick={(room) => close(() => share(room))} />;
}
