import { compareNames } from '#/core/text/collation';
import { useWorkspaceNow } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { openConversation } from '#/shell/navigation';
import { Row } from '#/ui/controls/lists';
import { RoomGlyph } from '#/ui/controls/marks';
import { Sheet, useSheet } from '#/ui/sheet';
import type { Agent } from './draft';

interface PickRoomSheetProps {
  agent: Agent;
  onClose: () => void;
}

/** Opens one of the person's rooms with the agent's name already in the composer. */
export function PickRoomSheet({ agent, onClose }: PickRoomSheetProps) {
  return (
    <Sheet
      full
      scroll={false}
      title={`Use ${agent.displayName} in…`}
      sub="Opens the room with it mentioned"
      bodyStyle={{ paddingHorizontal: 0 }}
      onClose={onClose}
    >
      <Rooms mention={`@${agent.handle} `} />
    </Sheet>
  );
}

function Rooms({ mention }: { mention: string }) {
  const { close } = useSheet();
  const rooms = [...useWorkspaceNow()().state.conversations.values()]
    .filter(({ kind }) => kind === 'room')
    .sort((a, b) => compareNames(a.name ?? '', b.name ?? ''));
  return (
    <LongList
      data={rooms}
      keyExtractor={({ id }) => id}
      estimatedItemSize={60}
      renderItem={({ item: { id, name, topic } }) => (
        <Row
          lead={<RoomGlyph />}
          name={name}
          sub={topic}
          onPress={() => close(() => openConversation(id, { draft: mention }))}
        />
      )}
    />
  );
}
