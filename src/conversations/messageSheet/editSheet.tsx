import { useState } from 'react';
import type { MessageRecord } from '#/core/records/messages';
import { reasonOf } from '#/core/server/reason';
import { useWorkspaceNow } from '#/core/workspace/context';
import { editToSend } from '#/core/workspace/messages';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { Sheet } from '#/ui/sheet';
import { useToast } from '#/ui/toast';
import { useStillOpen } from '../useStillOpen';

export function EditSheet({ message, onClose }: { message: MessageRecord; onClose: () => void }) {
  const workspaceNow = useWorkspaceNow();
  const toast = useToast();
  const [text, setText] = useState(message.body);
  const [busy, setBusy] = useState(false);
  const stillOpen = useStillOpen();
  const edited = editToSend(message.body, text);

  const save = async () => {
    if (edited === null || busy) return;
    setBusy(true);
    const { api, showMessage } = workspaceNow();
    try {
      await showMessage(api.editMessage(message.id, edited));
      // By now another sheet may be open in its place.
      if (stillOpen()) onClose();
    } catch (error) {
      toast.show(reasonOf(error, "Couldn't save the change."));
      setBusy(false);
    }
  };

  return (
    <Sheet
      full
      title="Edit message"
      onClose={onClose}
      foot={
        <Button size="lg" full busy={busy} disabled={edited === null} onPress={save}>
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
