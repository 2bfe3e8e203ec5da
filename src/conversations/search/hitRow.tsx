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
      // What is archived isn't known by its name.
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

/** A file sent without a word was found by its name. */
const fileNames = ({ attachments = [] }: MessageRecord) => attachments.map(({ name }) => name).join(', ');

const useStyles = createStyles((c) => ({
  hit: { paddingVertical: 10, paddingHorizontal: 4, borderRadius: 12 },
  match: { backgroundColor: c.mentionAgentBg },
}));
