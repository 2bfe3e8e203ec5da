import { useEffect, useState } from 'react';
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceNow } from '#/core/workspace/context';
import { editToSend } from '#/core/workspace/messages';
import { draftScope } from '#/core/written/draftScope';
import { readDraft, writeDraft } from '#/core/written/stored';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { Sheet } from '#/ui/sheet';
import { useStillOpen } from '#/ui/stillOpen';

export function EditSheet({ message, onClose }: { message: MessageRecord; onClose: () => void }) {
  const workspaceNow = useWorkspaceNow();
  // An edit that the server refused is there again, once: whoever closes it without saving has given it up.
  const scope = draftScope(workspaceNow(), `edit:${message.id}`);
  const [typed, setTyped] = useState(() => readDraft(scope) || null);
  useEffect(() => writeDraft(scope, ''), [scope]);
  const { busy, run } = useBusy();
  const stillOpen = useStillOpen();
  // Until something is typed it follows the message, which may be edited on another phone meanwhile.
  const text = typed ?? message.body;
  const edited = editToSend(message.body, text);

  const save = async () => {
    if (edited === null) return;
    const { api, showMessage } = workspaceNow();
    writeDraft(scope, text);
    await showMessage(api.editMessage(message.id, edited));
    writeDraft(scope, '');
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
        onChangeText={setTyped}
        aria-label="Message text"
        style={{ minHeight: 140 }}
      />
      <Hint>Everyone sees it marked edited.</Hint>
    </Sheet>
  );
}
