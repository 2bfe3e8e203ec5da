/*
 * Shows one search hit as a message row that opens the message when pressed. The workspace
 * supplies the label of the place and how far the person has read there, which decides whether the
 * row looks unread.
 */
import type { SearchHit } from '#/core/records/messages';
import { formatTime } from '#/core/text/format';
import { plainText } from '#/core/text/markdown';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Dot } from '#/ui/controls/marks';
import { openMessage } from '#/ui/navigation';
import { placeLabel } from '../agentWork/placeLabel';
import { MessageRow, MessageText } from '../messages/messageRow';

interface MentionRowProps {
  hit: SearchHit;
  divider: boolean;
}

/** A message that mentions the person. */
export function MentionRow({ hit: { message, roomId }, divider }: MentionRowProps) {
  const today = useToday();
  const { place, unread } = useWorkspaceValue((workspace) => {
    // Without a read time, as for a conversation the state doesn't hold, the message counts as
    // read. The two times are compared as they stand, so both have to come in the same sortable
    // format.
    const readUpTo = workspace.state.conversations.get(roomId)?.lastReadAt;
    return {
      place: placeLabel(workspace, roomId),
      unread: Boolean(readUpTo && message.createdAt > readUpTo),
    };
  });
  return (
    <MessageRow
      message={message}
      place={place}
      time={formatTime(message.createdAt, today)}
      unread={unread}
      trail={unread && <Dot status="agent" label="Unread" />}
      divider={divider}
      onPress={() => openMessage(roomId, message.id, message.parentId)}
    >
      <MessageText unread={unread}>{plainText(message.body)}</MessageText>
    </MessageRow>
  );
}
