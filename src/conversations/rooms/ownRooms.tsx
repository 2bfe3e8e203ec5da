import { useState } from 'react';
import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Row } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { ConversationFace, facesOf } from '#/ui/faces';
import { roomOrder } from '../home/order';
import { roomLabel } from '../rules';

type OnPick = (room: ConversationRecord) => void;

/** The rooms that the person is in, to pick one of. For a sheet as high as the screen. */
export function OwnRooms({ onPick }: { onPick: OnPick }) {
  const [byName] = useState(roomOrder);
  const rooms = useWorkspaceValue(({ state }) => byName(state.conversations));
  return (
    <LongList
      data={rooms}
      keyExtractor={(id) => id}
      estimatedItemSize={56}
      renderItem={({ item, index }) => <OwnRoom id={item} divider={index > 0} onPick={onPick} />}
      ListEmptyComponent={<Hint style={{ marginHorizontal: 18 }}>You're not in any room yet.</Hint>}
      showsVerticalScrollIndicator={false}
      style={{ flex: 1 }}
    />
  );
}

function OwnRoom({ id, divider, onPick }: { id: string; divider: boolean; onPick: OnPick }) {
  const faces = useWorkspaceValue(facesOf);
  const room = useWorkspaceValue(({ state }) => state.conversations.get(id));
  if (!room) return null;
  return (
    <Row
      compact
      divider={divider}
      lead={<ConversationFace workspace={faces} conversation={room} size={28} />}
      name={roomLabel(room)}
      sub={room.topic}
      onPress={() => onPick(room)}
    />
  );
}
