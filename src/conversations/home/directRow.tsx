/*
 * Draws one direct or group conversation in the home list: its face, title, latest line and unread
 * count. The row looks its conversation up by id and reads people separately, to name the latest
 * message's author and to draw the faces. Agents' activity is replaced by fixed answers before it
 * reaches the face.
 */
import { Text, View } from 'react-native';
import { formatTime } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { isWatching } from '#/core/workspace/rules';
import { Row } from '#/ui/controls/lists';
import { Count } from '#/ui/controls/marks';
import { ConversationFace } from '#/ui/faces';
import { AgentMark } from '#/ui/glyphs';
import { Icon } from '#/ui/icon';
import { openConversation } from '#/ui/navigation';
import { RowName } from '#/ui/rowName';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { latestLine } from './latest';

interface DirectRowProps {
  id: string;
  divider: boolean;
}

/** These faces show no agent's state, so what agents do draws none of the rows again. */
const WITHOUT_AGENTS = { agentOnline: () => false, agentRunning: () => undefined };

/** A direct or group message. */
export function DirectRow({ id, divider }: DirectRowProps) {
  const { c } = useTheme();
  const today = useToday();
  const people = useWorkspaceValue(({ me, member }) => ({ me, member }));
  // Only this conversation's record, title and latest message are selected, rather than the whole
  // maps, so that the row depends on as little as it can.
  const { conversation, title, latest } = useWorkspaceValue(({ state, conversationTitle }) => {
    const record = state.conversations.get(id);
    return {
      conversation: record,
      title: record && conversationTitle(record),
      latest: state.latest.get(id),
    };
  });
  // The record can be missing for an id that the list still holds. The check comes after all
  // hooks, whose order React needs to stay the same.
  if (!conversation) return null;

  const { unread } = conversation;
  const author = people.member(latest?.authorMemberId);
  // A conversation without a line to show invites the person to say hello. The counts are turned
  // into a condition first, as with `unread > 0`, because React would draw a bare 0 as text.
  return (
    <Row
      lead={<ConversationFace workspace={{ ...people, ...WITHOUT_AGENTS }} conversation={conversation} />}
      name={
        <RowName name={title ?? ''}>
          {conversation.agents?.length ? <AgentMark size={12} color={c.agentInk} /> : null}
          {isWatching(conversation) && <Watching />}
        </RowName>
      }
      time={formatTime(latest?.createdAt, today)}
      sub={latestLine(latest, people.me.id, author, conversation) ?? 'Say hello'}
      trail={unread > 0 && <Count n={unread} label={`${unread} unread`} />}
      unread={unread > 0}
      divider={divider}
      onPress={() => openConversation(id)}
    />
  );
}

/**
 * The icon and the word form one labelled image, so a screen reader can say the full sentence
 * instead of the single word.
 */
function Watching() {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View role="img" aria-label="You're watching this conversation" style={styles.watching}>
      <Icon name="eye" size={13} color={c.textFaint} />
      <Text style={styles.word}>watching</Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  watching: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  word: { ...type.meta, color: c.textFaint },
}));
