import { useState } from 'react';
import { mayManageRoom } from '#/conversations/rules';
import type { ConversationRecord } from '#/core/records/conversations';
import { serverHas } from '#/core/server/features';
import { reasonOf } from '#/core/server/reason';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';

/** Whether the person may archive, restore and delete a room, and whether it is archived. */
export function useRoomLifecycle(room: ConversationRecord) {
  return useWorkspaceValue((workspace) => ({
    allowed: serverHas(workspace, 'room-archive') && mayManageRoom(room, workspace.me),
    archived: Boolean(room.archivedAt),
  }));
}

export function useRestore(room: ConversationRecord) {
  const { api, upsertConversation } = useWorkspaceValue((workspace) => ({
    api: workspace.api,
    upsertConversation: workspace.upsertConversation,
  }));
  const toast = useToast();
  const [busy, setBusy] = useState(false);

  const restore = async () => {
    if (busy) return;
    setBusy(true);
    try {
      await upsertConversation(api.restoreRoom(room.id));
      toast.show(`Restored #${room.name}`);
    } catch (error) {
      toast.show(reasonOf(error));
    }
    setBusy(false);
  };

  return { restore, busy };
}
