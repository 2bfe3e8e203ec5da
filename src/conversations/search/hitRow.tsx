import { Text } from 'react-native';
import type { MessageRecord, SearchHit } from '#/core/records/messages';
import { formatTime } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openMessage } from '#/ui/navigation';
import { useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { conversationName } from '../lookup';
import { MessageExcerpt } from '../messages/messageExcerpt';
import { rememberQuery, snippetOf } from './queries';

interface HitRowProps {
  hit: SearchHit;
  query: string;
}

/** A found message: who wrote it, where and when, and the part of it that was searched for. */
export function HitRow({ hit: { message, roomId }, query }: HitRowProps) {
  const today = useToday();
  const styles = useStyles();
  const { close } = useSheet();
  const place = useWorkspaceValue((workspace) =>
    conversationName(workspace, workspace.state.conversations.get(roomId)),
  );
  const { before, match, after } = snippetOf(plainText(message.body) || fileNames(message), query);

  const open = () => {
    rememberQuery(query);
    close(() => openMessage(roomId, message.id, message.parentId));
  };

  return (
    <MessageExcerpt
      message={message}
      // The place is empty for an archived conversation: its name isn't at hand.
      meta={[place, formatTime(message.createdAt, today)].filter(Boolean).join(' · ')}
      onPress={open}
      style={styles.hit}
    >
      {before}
      {match ? <Text style={styles.match}>{match}</Text> : null}
      {after}
    </MessageExcerpt>
  );
}

/** A message without words was found by the names of its files. */
const fileNames = ({ attachments = [] }: MessageRecord) => attachments.map(({ name }) => name).join(', ');

const useStyles = createStyles((c) => ({
  hit: { paddingVertical: 10, paddingHorizontal: 4, borderRadius: 12 },
  match: { backgroundColor: c.mentionAgentBg },
}));
