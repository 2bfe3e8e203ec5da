/*
 * Shows a room's topic, how it came to be and whether it is private, with nothing to edit. The
 * line about its creation is put together inside `useWorkspaceValue`, because it needs the
 * reader's id and the display names, and `creationLine` makes the sentence of them.
 */
import { Text, View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import { useToday } from '#/core/today';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Card } from '#/ui/controls/card';
import { Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { PrivacyCard } from '../rooms/privacyCard';
import { creationLine } from './wording';

/** What a room is for, since when there is one, and who can find it. */
export function RoomCard({ room }: { room: ConversationRecord }) {
  const styles = useStyles();
  const today = useToday();
  // The reader is "you", anybody else goes by display name. A room without a creator passes an
  // empty string, for which `creationLine` writes "Created with the workspace".
  const created = useWorkspaceValue(({ me, displayName }) =>
    creationLine(
      room,
      room.createdBy ? (room.createdBy === me.id ? 'you' : displayName(room.createdBy)) : '',
      today,
    ),
  );
  return (
    <View>
      <Card pad style={styles.card}>
        <Text style={styles.label}>Topic</Text>
        <Text style={styles.topic}>{room.topic || 'No topic yet.'}</Text>
        <Text style={styles.created}>{created}</Text>
      </Card>
      <PrivacyCard isPrivate={Boolean(room.private)} />
      <Hint>Set when the room was created. It can't be changed.</Hint>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  card: { gap: 6, marginHorizontal: 0, marginBottom: 10 },
  label: { ...type.label, color: c.textFaint },
  topic: { ...type.body, color: c.textStrong },
  created: { ...type.meta, color: c.textFaint },
}));
