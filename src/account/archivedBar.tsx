import { type ReactNode, useState } from 'react';
import { Text, View } from 'react-native';
import { useComposerInset } from '#/conversations/insets';
import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { DeleteRoomSheet } from './deleteRoomSheet';
import { useRestore, useRoomLifecycle } from './roomLifecycle';

const ARCHIVED = 'This room is archived. Restore it to post.';

/** Stands in place of the composer under an archived conversation. */
export function ArchivedBar({ room }: { room: ConversationRecord }) {
  const { allowed } = useRoomLifecycle(room);
  if (room.purpose === 'relay_dm') {
    return <Bar text="This relay was deleted. Your conversation with it is kept, read-only." />;
  }
  return <Bar text={ARCHIVED}>{allowed && <Choices room={room} />}</Bar>;
}

function Choices({ room }: { room: ConversationRecord }) {
  const styles = useStyles();
  const reload = useWorkspaceValue((workspace) => workspace.reload);
  const { restore, busy } = useRestore(room);
  const [deleting, setDeleting] = useState(false);
  return (
    <View style={styles.choices}>
      <Button size="sm" icon="rotate-ccw" busy={busy} onPress={restore}>
        Restore
      </Button>
      <Button size="sm" variant="secondary" icon="trash-2" onPress={() => setDeleting(true)}>
        Delete
      </Button>
      {deleting && (
        <DeleteRoomSheet
          room={room}
          onClose={() => setDeleting(false)}
          // Without its event the room would stay on screen.
          onDeleted={() => reload().catch(() => {})}
        />
      )}
    </View>
  );
}

/** The same line without anything to do. */
export function ArchivedNote() {
  return <Bar text={ARCHIVED} />;
}

function Bar({ text, children }: { text: string; children?: ReactNode }) {
  const { c } = useTheme();
  const styles = useStyles();
  const inset = useComposerInset();
  return (
    <View style={[styles.bar, { paddingBottom: Math.max(inset, 12) }]}>
      <View style={styles.line}>
        <Icon name="archive" size={16} color={c.textMuted} />
        <Text style={styles.text}>{text}</Text>
      </View>
      {children}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  bar: {
    gap: 10,
    paddingTop: 12,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: c.lineFaint,
    backgroundColor: c.surfaceSunken,
  },
  choices: { flexDirection: 'row', gap: 8 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { ...type.small, flex: 1, color: c.textMuted },
}));
