import { useEffect, useEffectEvent } from 'react';
import { type Notice, useWorkspaceValue } from '#/core/workspace/context';
import { useToast } from '#/ui/toast';
import { doNotDisturb } from './doNotDisturb';
import { openConversation, openThread } from './navigation';
import { savedToken } from './push/device';

/** What goes on for the whole workspace whatever screen is open. */
export function WorkspaceData() {
  const status = useWorkspaceValue(({ me }) => me.status);
  const onNotice = useWorkspaceValue((workspace) => workspace.onNotice);
  const toast = useToast();

  const tell = useEffectEvent(({ message, title, body }: Notice) => {
    // A phone that gets push notifications has been told of it already.
    if (savedToken() || doNotDisturb(status)) return;
    const { id, roomId, parentId } = message;
    toast.show(body, {
      title,
      onPress: () =>
        parentId ? openThread(roomId, parentId, { message: id }) : openConversation(roomId, { message: id }),
    });
  });
  useEffect(() => onNotice((notice) => tell(notice)), [onNotice]);

  return null;
}
