/*
 * Turns the caller's sheet value into the sheet on screen, or into nothing for null. The state
 * stays with the caller: the sheets share one close, which reports null through onSheet. Browsing
 * passes on to creating by reporting 'create', so the caller swaps one sheet for the other.
 */
import { openConversation } from '#/ui/navigation';
import { BrowseRoomsSheet } from '../rooms/browseRoomsSheet';
import { CreateRoomSheet } from '../rooms/createRoomSheet';
import { SearchSheet } from '../search/searchSheet';
import { NewMessageSheet } from './newMessageSheet';
import { WorkspaceSheet } from './workspaceSheet';

export type HomeSheet = 'workspaces' | 'message' | 'search' | 'create' | 'browse';

interface HomeSheetsProps {
  sheet: HomeSheet | null;
  onSheet: (sheet: HomeSheet | null) => void;
}

export function HomeSheets({ sheet, onSheet }: HomeSheetsProps) {
  const close = () => onSheet(null);
  switch (sheet) {
    case 'workspaces':
      return <WorkspaceSheet onClose={close} />;
    case 'message':
      return <NewMessageSheet onClose={close} />;
    case 'search':
      return <SearchSheet onClose={close} />;
    case 'create':
      // Opening needs no more than the id, so the rest of what onCreated hands over is dropped.
      return <CreateRoomSheet onClose={close} onCreated={({ id }) => openConversation(id)} />;
    case 'browse':
      return (
        <BrowseRoomsSheet onClose={close} onOpen={openConversation} onCreate={() => onSheet('create')} />
      );
    case null:
      return null;
  }
}
