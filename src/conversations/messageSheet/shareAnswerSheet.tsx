import type { ConversationRecord } from '#/core/records/conversations';
import { compareNames } from '#/core/text/collation';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { openConversation } from '#/shell/navigation';
import { Row } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { ConversationFace, facesOf } from '#/ui/faces';
import { Sheet, useSheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { roomLabel } from '../rules';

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
  const faces = useWorkspaceValue(facesOf);
  const rooms = useWorkspaceValue(({ state }) =>
    [...state.conversations.values()].filter(({ kind }) => kind === 'room'),
  );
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

  return (
    <LongList
      data={[...rooms].sort((a, b) => compareNames(a.name ?? '', b.name ?? ''))}
      keyExtractor={({ id }) => id}
      estimatedItemSize={56}
      renderItem={({ item: room, index }) => (
        <Row
          compact
          divider={index > 0}
          lead={<ConversationFace workspace={faces} conversation={room} size={28} />}
          name={roomLabel(room)}
          sub={room.topic}
          onPress={() => close(() => share(room))}
        />
      )}
      ListEmptyComponent={<Hint style={{ marginHorizontal: 18 }}>You're not in any room yet.</Hint>}
      showsVerticalScrollIndicator={false}
      style={{ flex: 1 }}
    />
  );
}
