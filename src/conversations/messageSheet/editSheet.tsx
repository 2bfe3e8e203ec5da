/*
 * Lets a person change the text of a message and sends the change. The form holds the draft under
 * a key made from the message id, and editToSend compares it with the current body to decide
 * whether there is anything to send. Pressing Save passes `save` to `run`, which is given the
 * words for a failure, and the sheet closes after the changed message has been shown.
 */
import type { MessageRecord } from '#/core/records/messages';
import { useWorkspaceNow } from '#/core/workspace/context';
import { editToSend } from '#/core/workspace/messages';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { useForm, useSubmit } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Sheet } from '#/ui/sheet';
import { useStillOpen } from '#/ui/stillOpen';

export function EditSheet({ message, onClose }: { message: MessageRecord; onClose: () => void }) {
  const workspaceNow = useWorkspaceNow();
  // Until the person types, the field follows the message, which may be edited on another phone meanwhile.
  const form = useForm(`message:${message.id}:edit`, { text: message.body }, { edits: true });
  const { text } = form.fields;
  const { busy, run } = useSubmit(form);
  const stillOpen = useStillOpen();
  // Null means that there is nothing to send. It disables the button, and `save` checks it once
  // more before it calls the server.
  const edited = editToSend(message.body, text);

  // Errors aren't caught here, so they reach `run`. Since `onClose` comes after the await, a
  // failed request leaves the sheet and the draft in place.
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
      <FormFields form={form}>
        <Input
          multiline
          autoFocus
          value={text}
          onChangeText={(next) => form.set({ text: next })}
          aria-label="Message text"
          style={{ minHeight: 140 }}
        />
        <Hint>Everyone sees it marked edited.</Hint>
      </FormFields>
    </Sheet>
  );
}
