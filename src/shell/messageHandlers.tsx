import { useNavigationContainerRef } from 'expo-router';
import type { ReactNode } from 'react';
import { MarkdownHandlersProvider } from '#/content/markdown/handlers';
import { MessageActionsHost } from '#/content/messageActionsHost';
import { useWorkspaceNow } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useCustomEmoji } from '#/ui/emoji/store';
import { openConversation, openProfileByHandle } from '#/ui/navigation';
import { useToast } from '#/ui/toast';

/** What a tap on a person or a room in any text of the workspace does. */
export function MessageHandlers({ children }: { children: ReactNode }) {
  // The workspace is read when something is tapped. Handlers that changed with it would draw every text anew.
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const navigation = useNavigationContainerRef();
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

  const screenNow = () => (navigation.getCurrentRoute() as { key: string } | undefined)?.key;

  async function join(roomId: string) {
    const { api, upsertConversation } = workspaceNow();
    const here = screenNow();
    try {
      await upsertConversation(api.joinRoom(roomId));
      // Whoever has gone elsewhere meanwhile stays there, and finds the room in their list.
      if (screenNow() === here) openConversation(roomId);
    } catch (error) {
      toast.fail(error);
    }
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
