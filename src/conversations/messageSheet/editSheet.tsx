import { useState } from 'react';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceNow } from '#/core/workspace/context';
import { editToSend } from '#/core/workspace/messages';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { Sheet } from '#/ui/sheet';
import { useStillOpen } from '../useStillOpen';

export function EditSheet({ message, onClose }: { message: MessageRecord; onClose: () => void }) {
  const workspaceNow = useWorkspaceNow();
  const [text, setText] = useState(message.body);
  const { busy, run } = useBusy();
  const stillOpen = useStillOpen();
  const edited = editToSend(message.body, text);

  const save = async () => {
    if (edited === null) return;
    const { api, showMessage } = workspaceNow();
    await showMessage(api.editMessage(message.id, edited));
    // By now another sheet may be open in its place.
    if (stillOpen()) onClose();
  };

  return (
    <Sheet
      full
      title="Edit message"
      onClose={onClose}
      foot={
        <Button
          size="lg"
          full
          busy={busy}
          disabled={edited === null}
          onPress={() => run(save, "Couldn't save the change.")}
        >
          Save
        </Button>
      }
    >
      <Input
        multiline
        autoFocus
        value={text}
        onChangeText={setText}
        aria-label="Message text"
        style={{ minHeight: 140 }}
      />
      <Hint>Everyone sees it marked edited.</Hint>
    </Sheet>
  );
}
