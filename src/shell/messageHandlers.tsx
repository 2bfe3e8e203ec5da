import { type ReactNode, use } from 'react';
import { MarkdownHandlersProvider } from '#/content/markdown/handlers';
import { MessageActionsHost } from '#/content/messageActionsHost';
import { reasonOf } from '#/core/server/reason';
import { type WorkspaceContext, WorkspaceSourceContext } from '#/core/workspace/context';
import { askAlert } from '#/platform/alert';
import { useCustomEmoji } from '#/ui/emoji/store';
import { useToast } from '#/ui/toast';
import { openConversation, openProfileByHandle } from './navigation';

/** What a tap on a person or a room in any text of the workspace does. */
export function MessageHandlers({ children }: { children: ReactNode }) {
  // The workspace is read when something is tapped. Handlers that changed with it would draw every text anew.
  const source = use(WorkspaceSourceContext);
  const toast = useToast();
  // Texts that were drawn before the workspace's emoji came are drawn again with them.
  const emoji = useCustomEmoji();

  function openPerson(handle: string) {
    if (source) openProfileByHandle(source.current(), handle);
  }

  function openRoom(roomId: string) {
    const workspace = source?.current();
    if (!workspace) return;
    if (workspace.state.conversations.has(roomId)) return openConversation(roomId);
    const name = workspace.rooms.find(({ id }) => id === roomId)?.name ?? 'this room';
    askAlert({
      title: `Join #${name}?`,
      message: "It's a public room. You'll see its history.",
      buttons: [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Join', onPress: () => join(workspace, roomId) },
      ],
    });
  }

  async function join(workspace: WorkspaceContext, roomId: string) {
    try {
      const room = await workspace.api.joinRoom(roomId);
      workspace.upsertConversation(room);
      openConversation(room.id);
    } catch (error) {
      toast.show(reasonOf(error));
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
