import { useEffect, useEffectEvent } from 'react';
import { savedToken } from '#/core/push/device';
import { isLookedAt } from '#/core/push/lookedAt';
import { query } from '#/core/server/calls';
import { useSession } from '#/core/session/context';
import { type Notice, useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { loadCustomEmoji } from '#/ui/emoji/store';
import { openMessage } from '#/ui/navigation';
import { useToast } from '#/ui/toast';
import { doNotDisturb } from './doNotDisturb';
import { showInPlace } from './inPlace';
import { useNoteOpened } from './wayBack';

/** What goes on for the whole workspace whatever screen is open. */
export function WorkspaceData() {
  const status = useWorkspaceValue(({ me }) => me.status);
  const onNotice = useWorkspaceValue((workspace) => workspace.onNotice);
  const account = useWorkspaceValue((workspace) => workspace.account);
  const api = useWorkspaceValue((workspace) => workspace.api);
  const workspaceId = useWorkspaceValue(({ state }) => state.workspace.id);
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  useStillWelcome();
  useNoteOpened(account, workspaceId);

  useEffect(() => loadCustomEmoji(api, workspaceId), [api, workspaceId]);

  const tell = useEffectEvent(({ message, title, body }: Notice) => {
    const { id, roomId, parentId } = message;
    // Push notifications have told of the message already, except for the conversation on screen.
    const pushed = savedToken() && !isLookedAt({ roomId, threadId: parentId });
    if (pushed || doNotDisturb(status)) return undefined;
    const open = () => {
      const { activeConversationId, activeThreadId } = workspaceNow().state;
      const isThere = activeConversationId === roomId && activeThreadId === parentId;
      if (!isThere) return openMessage(roomId, id, parentId);
      // The message stands in the open conversation or thread, which mustn't open over itself.
      const place = parentId ? `/thread/${parentId}` : `/room/${roomId}`;
      showInPlace(`${place}${query({ room: parentId && roomId, message: id })}`);
    };
    return toast.show(body, { title, onPress: open });
  });
  useEffect(() => {
    let takeAway: (() => void) | undefined;
    const stop = onNotice((notice) => {
      takeAway = tell(notice) ?? takeAway;
    });
    return () => {
      stop();
      // The toast must go with its workspace: the next one doesn't know the room that it leads to.
      takeAway?.();
    };
  }, [onNotice]);

  return null;
}

/**
 * A connection ends without a reason. So the phone asks for the person's record: if they were signed out or
 * removed, the answer leads them away.
 */
function useStillWelcome(): void {
  const { refreshMe } = useSession();
  const offline = useWorkspaceValue(({ connection }) => connection === 'offline');
  const ask = useEffectEvent(() => refreshMe().catch(() => {}));
  useEffect(() => {
    if (offline) ask();
  }, [offline]);
}
