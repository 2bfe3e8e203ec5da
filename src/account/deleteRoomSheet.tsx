/*
 * Asks for a room's name and deletes the room once it matches. The sheet holds the typed text and
 * the problem, and the button in its foot does the work: it reads the text, and reports a failure
 * back up to be shown under the field. The button is a component of its own inside the sheet,
 * where it takes finish from useSheet.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { confirmsRoomName } from '#/conversations/rules';
import type { ConversationRecord } from '#/core/records/conversations';
import { useWorkspaceValue } from '#/core/workspace/context';
import { markLeaving } from '#/core/workspace/leaving';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { ErrorLine } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts, type } from '#/ui/tokens';

interface DeleteRoomSheetProps {
  room: ConversationRecord;
  onClose: () => void;
  /** Called when the sheet has closed. The room's own screen, if open, goes back by itself. */
  onDeleted?: () => void;
}

/** Deletes an archived room for good, once the person has typed its name. */
export function DeleteRoomSheet({ room, onClose, onDeleted }: DeleteRoomSheetProps) {
  const styles = useStyles();
  const [typed, setTyped] = useState('');
  // Set by the button and read here: it marks the field as invalid and fills the error line.
  // Undefined means that there is nothing to tell.
  const [problem, setProblem] = useState<string>();
  return (
    <Sheet
      title={`Delete #${room.name}?`}
      onClose={onClose}
      foot={<DeleteButton room={room} typed={typed} onProblem={setProblem} onDeleted={onDeleted} />}
    >
      <Text style={styles.text}>
        This removes every message and file in #{room.name} for good. It can't be undone.
      </Text>
      <Input
        autoFocus
        autoCapitalize="none"
        autoCorrect={false}
        value={typed}
        onChangeText={setTyped}
        invalid={problem !== undefined}
        placeholder={`Type ${room.name} to confirm`}
        aria-label="Room name"
        style={{ fontFamily: fonts.mono }}
      />
      {problem && <ErrorLine>{problem}</ErrorLine>}
    </Sheet>
  );
}

interface DeleteButtonProps extends Pick<DeleteRoomSheetProps, 'room' | 'onDeleted'> {
  typed: string;
  onProblem: (problem: string | undefined) => void;
}

function DeleteButton({ room, typed, onProblem, onDeleted }: DeleteButtonProps) {
  const api = useWorkspaceValue((workspace) => workspace.api);
  const { finish } = useSheet();
  const toast = useToast();
  // Failures go to the sheet's state through onProblem, since the error line belongs beside the
  // field and not in the foot.
  const { busy, run } = useBusy(onProblem);

  const remove = async () => {
    // The request has already started when markLeaving gets its promise along with the room's id.
    // A failure ends the function here: the sheet stays open with the typed name, ready for
    // another try.
    await markLeaving(room.id, api.deleteRoom(room.id, typed.trim()), 'deleted');
    toast.show(`Deleted #${room.name}`);
    // The callback goes through finish and isn't called directly, so that the parent acts after
    // the sheet has closed.
    finish(() => onDeleted?.());
  };

  // The button is disabled until the typed name passes the check, so a press can't send a name
  // that the rule refuses.
  return (
    <Button
      variant="danger"
      size="lg"
      full
      icon="trash-2"
      busy={busy}
      disabled={!confirmsRoomName(typed, room.name)}
      onPress={() => run(remove)}
    >
      Delete room
    </Button>
  );
}

const useStyles = createStyles((c) => ({
  text: { ...type.body, marginBottom: 14, color: c.textBody },
}));
