/*
 * Fills the foot of an archived conversation with a line saying why nothing can be posted, and
 * offers Restore and Delete to those allowed. A conversation whose relay was deleted gets a
 * different line and no choices, whatever the person's rights. A plain variant shows the usual
 * line alone.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { FootBar } from '#/conversations/foot/footBar';
import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Button } from '#/ui/controls/button';
import { DeleteRoomSheet } from './deleteRoomSheet';
import { useRestore, useRoomLifecycle } from './roomLifecycle';

const ARCHIVED = 'This room is archived. Restore it to post.';

/** Stands in place of the composer under an archived conversation. */
export function ArchivedBar({ room }: { room: ConversationRecord }) {
  // Called ahead of the early return below, since hooks must run in the same order on every
  // render.
  const { allowed } = useRoomLifecycle(room);
  if (room.purpose === 'relay_dm') {
    return (
      <FootBar icon="archive" text="This relay was deleted. Your conversation with it is kept, read-only." />
    );
  }
  return (
    <FootBar icon="archive" text={ARCHIVED}>
      {allowed && <Choices room={room} />}
    </FootBar>
  );
}

function Choices({ room }: { room: ConversationRecord }) {
  // Only the deletion uses this. A failed reload is swallowed, because by then the room has been
  // deleted and the reload is just a second way to learn of it.
  const reload = useWorkspaceValue((workspace) => workspace.reload);
  const { restore, busy } = useRestore(room);
  const [deleting, setDeleting] = useState(false);
  return (
    <View style={{ flexDirection: 'row', gap: 8 }}>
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
          // If the event about the deletion got lost, the room would stay on screen.
          onDeleted={() => reload().catch(() => {})}
        />
      )}
    </View>
  );
}

/** The same line without anything to do. */
export function ArchivedNote() {
  return <FootBar icon="archive" text={ARCHIVED} />;
}
