import type { ReactNode } from 'react';
import { MarkdownHandlersProvider } from '#/content/markdown/handlers';
import { MessageActionsHost } from '#/content/messageActionsHost';
import { useWorkspaceNow } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useCustomEmoji } from '#/ui/emoji/store';
import { openComing, openConversation, openProfileByHandle } from '#/ui/navigation';
import { useToast } from '#/ui/toast';

/** What a tap on a person or a room in any text of the workspace does. */
export function MessageHandlers({ children }: { children: ReactNode }) {
  // The workspace is read when something is tapped. Handlers that changed with it would draw every text anew.
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  // Texts that were drawn before the workspace's emoji came are drawn again with them.
  const emoji = useCustomEmoji();

  function openPerson(handle: string) {
    openProfileByHandle(workspaceNow(), handle);
  }

  function openRoom(roomId: string) {
    const { state, rooms } = workspaceNow();
    if (state.conversations.has(roomId)) return openConversation(roomId);
    const name = rooms.find(({ id }) => id === roomId)?.name ?? 'this room';
    askAlert({
      title: `Join #${name}?`,
      message: "It's a public room. You'll see its history.",
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Join', onPress: () => join(roomId) },
      ],
    });
  }

  function join(roomId: string) {
    const workspace = workspaceNow();
    openComing(workspace, workspace.api.joinRoom(roomId)).catch(toast.fail);
  }

  function emojiUrl(name: string) {
    return emoji.find((each) => each.name === name)?.url;
  }

  return (
    <MarkdownHandlersProvider value={{ onMention: openPerson, onRoom: openRoom, emojiUrl }}>
      {children}
      <MessageActionsHost />
    </MarkdownHandlersProvider>
  );
}
