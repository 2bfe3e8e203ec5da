/*
 * Offers the viewer's rooms in a sheet and, once one is picked, closes the sheet and opens that
 * room with the agent's handle as draft text.
 */
import { OwnRooms } from '#/conversations/rooms/ownRooms';
import { openConversation } from '#/ui/navigation';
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
      onClose={onClose}
    >
      <Rooms mention={`@${agent.handle} `} />
    </Sheet>
  );
}

function Rooms({ mention }: { mention: string }) {
  const { close } = useSheet();
  return <OwnRooms onPick={({ id }) => close(() => openConversation(id, { draft: mention }))} />;
}
