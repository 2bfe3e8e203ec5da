/*
 * Draws the bar above a thread: the way back, a line saying where the thread is, and the button
 * for sharing it publicly. The title leads to the conversation as soon as its id is known. The
 * share button needs a loaded root, a known conversation that isn't a chat with an agent, and
 * public links that both the server and the workspace support.
 */
import { router } from 'expo-router';
import type { ConversationRecord } from '#/core/records/conversations';
import type { MessageRecord } from '#/core/records/messages';
import { serverHas } from '#/core/server/features';
import { formatDay, plural } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { IconButton } from '#/ui/controls/button';
import { NavBar } from '#/ui/navBar';
import { goBack, openConversation } from '#/ui/navigation';
import { conversationName } from '../lookup';

interface ThreadHeaderProps {
  /** Empty while the conversation isn't known. */
  roomId: string;
  conversation: ConversationRecord | undefined;
  root: MessageRecord | undefined;
  replyCount: number;
  failed: boolean;
  onShare: () => void;
}

export function ThreadHeader({ roomId, conversation, root, replyCount, failed, onShare }: ThreadHeaderProps) {
  const today = useToday();
  const place = useWorkspaceValue((workspace) => conversationName(workspace, conversation));
  const linksAllowed = useWorkspaceValue(
    (workspace) => serverHas(workspace, 'files-share') && Boolean(workspace.capabilities.publicLinks),
  );
  const withAgentOnly = conversation?.kind === 'agent' || conversation?.purpose === 'agent_chat';

  // The first case that holds wins: a failure, then the place, as in "in Design · 3 replies", then
  // the day of the root message while the conversation has no name to show, and "Opening…" before
  // anything has loaded.
  const sub = () => {
    if (failed) return "Couldn't open it";
    if (place) return `in ${place} · ${plural(replyCount, 'reply', 'replies')}`;
    return root ? formatDay(root.createdAt, today) : 'Opening…';
  };

  return (
    <NavBar
      title="Thread"
      sub={sub()}
      onTitle={roomId ? () => openConversation(roomId) : undefined}
      // Opened from a notification there is nothing to go back to but the conversation.
      onBack={() => (roomId && !router.canGoBack() ? router.replace(`/room/${roomId}`) : goBack())}
      actions={
        root &&
        conversation &&
        !withAgentOnly &&
        linksAllowed && <IconButton icon="globe" label="Share this thread publicly" onPress={onShare} />
      }
    />
  );
}
