import { placeLabel } from '#/conversations/lookup';
import { useWorkspaceValue } from '#/core/workspace/context';

/** What a room is called, as long as it is one of the member's. */
export function useRoomName(id: string): string | undefined {
  return useWorkspaceValue((workspace) => {
    const room = workspace.state.conversations.get(id);
    return room && placeLabel(workspace, room);
  });
}
