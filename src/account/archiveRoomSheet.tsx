/*
 * Asks for confirmation before a room is archived, listing the effects first. The button sits in
 * the sheet's foot and the error line in its body, so the sheet component holds the problem and
 * passes the button a setter for it. On success the button closes the sheet itself.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceNow } from '#/core/workspace/context';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { ErrorLine } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { type } from '#/ui/tokens';

interface ArchiveRoomSheetProps {
  room: ConversationRecord;
  onClose: () => void;
}

/**
 * Each sentence is also the React key of its line, so no two may be the same.
 */
const EFFECTS = [
  'The room becomes read-only. No one can post, reply or react.',
  'Agents and automations stop working in it.',
  'Messages and files stay, and the people in it can still read them.',
  'It moves to Archived. You can restore it any time.',
];

/** Archives a room, once the person has read what that means. */
export function ArchiveRoomSheet({ room, onClose }: ArchiveRoomSheetProps) {
  const styles = useStyles();
  const [problem, setProblem] = useState<string>();
  return (
    <Sheet
      title={`Archive #${room.name}?`}
      onClose={onClose}
      foot={<ArchiveButton room={room} onProblem={setProblem} />}
    >
      <View role="list" style={styles.effects}>
        {EFFECTS.map((effect) => (
          <View key={effect} role="listitem" style={styles.effect}>
            <Text aria-hidden style={styles.text}>
              •
            </Text>
            <Text style={[styles.text, styles.words]}>{effect}</Text>
          </View>
        ))}
      </View>
      {problem && <ErrorLine>{problem}</ErrorLine>}
    </Sheet>
  );
}

interface ArchiveButtonProps {
  room: ConversationRecord;
  onProblem: (problem: string | undefined) => void;
}

/**
 * A component of its own because it calls useSheet for close, and so has to be rendered within the
 * Sheet and not beside it.
 */
function ArchiveButton({ room, onProblem }: ArchiveButtonProps) {
  const workspaceNow = useWorkspaceNow();
  const { close } = useSheet();
  const toast = useToast();
  const { busy, run } = useBusy(onProblem);

  // upsertConversation is given the request's promise, not its result, and is awaited. If it
  // fails, the toast and close are skipped: the sheet stays open, with room for the problem and
  // another try.
  const archive = async () => {
    const { api, upsertConversation } = workspaceNow();
    await upsertConversation(api.archiveRoom(room.id));
    toast.show(`Archived #${room.name}`);
    close();
  };

  return (
    <Button size="lg" full icon="archive" busy={busy} onPress={() => run(archive)}>
      Archive room
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  effects: { gap: 8 },
  effect: { flexDirection: 'row', gap: 10 },
  text: { ...type.body, color: c.textBody },
  words: { flex: 1 },
}));
