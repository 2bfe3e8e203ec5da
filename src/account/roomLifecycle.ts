/*
 * Judges what a person may do with a room's archive, and brings an archived room back.
 */
import { mayManageRoom } from '#/conversations/rules';
import type { ConversationRecord } from '#/core/records/conversations';
import { serverHas } from '#/core/server/features';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { useToast } from '#/ui/toast';

/** Whether the person may archive, restore and delete a room, and whether it is archived. */
export function useRoomLifecycle(room: ConversationRecord) {
  // Both must hold: the server knows the feature, and the person may manage this very room.
  return useWorkspaceValue((workspace) => ({
    allowed: serverHas(workspace, 'room-archive') && mayManageRoom(room, workspace.me),
    archived: Boolean(room.archivedAt),
  }));
}

export function useRestore(room: ConversationRecord) {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const { busy, run } = useBusy();

  // The toast waits for the server's answer to be taken in, so a failed request never claims
  // success.
  const restore = async () => {
    const { api, upsertConversation } = workspaceNow();
    await upsertConversation(api.restoreRoom(room.id));
    toast.show(`Restored #${room.name}`);
  };

  return { restore: () => run(restore), busy };
}
