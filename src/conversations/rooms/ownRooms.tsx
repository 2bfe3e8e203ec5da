import type { ConversationRecord } from '#/core/records/conversations';
import { compareNames } from '#/core/text/collation';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Row } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { ConversationFace, facesOf } from '#/ui/faces';
import { roomLabel } from '../rules';

/** The rooms that the person is in, to pick one of. For a sheet as high as the screen. */
export function OwnRooms({ onPick }: { onPick: (room: ConversationRecord) => void }) {
  const faces = useWorkspaceValue(facesOf);
  const rooms = useWorkspaceValue(({ state }) =>
    [...state.conversations.values()].filter(({ kind }) => kind === 'room'),
  );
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
          onPress={() => onPick(room)}
        />
      )}
      ListEmptyComponent={<Hint style={{ marginHorizontal: 18 }}>You're not in any room yet.</Hint>}
      showsVerticalScrollIndicator={false}
      style={{ flex: 1 }}
    />
  );
}
