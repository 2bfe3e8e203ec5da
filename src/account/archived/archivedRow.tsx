/*
 * Draws one archived conversation as a row that opens it, with Restore and Delete below for those
 * who may use them. Rooms and group conversations share the row but differ in how they are named
 * and in who is allowed. The row changes nothing itself: both actions go to callbacks from the
 * list, which also says what is busy.
 */
import { Text, View } from 'react-native';
import { mayManageRoom, roomLabel, startedGroupDm } from '#/conversations/rules';
import type { ConversationRecord } from '#/core/records/conversations';
import { formatDay } from '#/core/text/format';
import { useToday } from '#/core/today';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Row } from '#/ui/controls/lists';
import { RoomGlyph } from '#/ui/controls/marks';
import { openConversation } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';

interface ArchivedRowProps {
  conversation: ConversationRecord;
  /** Whether this one is being restored or deleted. */
  busy: boolean;
  /** Whether any conversation in the list is. */
  anyBusy: boolean;
  /**
   * Both callbacks can be reached only through the buttons, which are drawn only when the person
   * is allowed.
   */
  onRestore: () => void;
  onDelete: () => void;
}

export function ArchivedRow({ conversation, busy, anyBusy, onRestore, onDelete }: ArchivedRowProps) {
  const styles = useStyles();
  const today = useToday();
  const workspaceNow = useWorkspaceNow();
  const isRoom = conversation.kind === 'room';
  // A room follows the rule for managing rooms; for a group, what counts is whether this person
  // started it.
  const { title, creator, allowed } = useWorkspaceValue(({ conversationTitle, displayName, me }) => ({
    title: conversationTitle(conversation),
    creator: displayName(conversation.createdBy),
    allowed: isRoom ? mayManageRoom(conversation, me) : startedGroupDm(conversation, me.id),
  }));
  const name = isRoom ? roomLabel(conversation) : title;
  // If the day comes out as an empty string, trim drops the space left behind and the line reads
  // just "Archived".
  const archived = `Archived ${formatDay(conversation.archivedAt, today)}`.trim();
  // Used only when the person isn't allowed. For a group started by Ada the line ends in "· only
  // Ada can restore it"; for a room it names the two roles instead.
  const restorer = isRoom ? 'its creator or a workspace owner' : `only ${creator}`;

  // The workspace gets the whole record before the navigation, which carries nothing but the id.
  const open = () => {
    workspaceNow().openArchived(conversation);
    openConversation(conversation.id);
  };

  return (
    <View>
      <Row
        chevron
        lead={
          // A screen reader would call a group a private room.
          <View aria-hidden={!isRoom}>
            <RoomGlyph size={36} locked={conversation.private} />
          </View>
        }
        name={name}
        sub={
          <Text style={styles.sub}>{allowed ? archived : `${archived} · ${restorer} can restore it`}</Text>
        }
        onPress={open}
      />
      {allowed && (
        <View style={styles.choices}>
          <Button
            size="sm"
            icon="rotate-ccw"
            busy={busy}
            accessibilityLabel={`Restore ${name}`}
            onPress={onRestore}
          >
            Restore
          </Button>
          <Button
            size="sm"
            variant="secondary"
            icon="trash-2"
            disabled={anyBusy}
            accessibilityLabel={`Delete ${name}`}
            onPress={onDelete}
          >
            Delete
          </Button>
        </View>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  sub: { flex: 1, fontFamily: fonts.sans, fontSize: 14, lineHeight: 19, color: c.textMuted },
  // Under the name.
  choices: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: 8,
    paddingLeft: 68,
    paddingRight: 16,
    paddingBottom: 12,
  },
}));
