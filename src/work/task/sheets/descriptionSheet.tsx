/*
 * Lets the member edit the notes of the task from the task context, in a sheet that holds a form.
 * The form starts from the task's notes and can ask the server for the latest ones. Submitting
 * sends the text through ops.save, unless it equals what the task says by then.
 */
import { useWorkspaceValue } from '#/core/workspace/context';
import { Input } from '#/ui/controls/input';
import { useForm } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Sheet } from '#/ui/sheet';
import { SheetSubmit } from '../../pieces/sheetSubmit';
import { useTask } from '../taskContext';

export function DescriptionSheet({ onClose }: { onClose: () => void }) {
  return (
    <Sheet full title="Description" sub="Markdown works: # headings, - lists, **bold**" onClose={onClose}>
      <DescriptionForm />
    </Sheet>
  );
}

function DescriptionForm() {
  const { todo, ops } = useTask();
  const api = useWorkspaceValue((workspace) => workspace.api);
  const form = useForm(
    `task:${todo.id}:description`,
    { notes: todo.notes },
    {
      edits: true,
      // Fetches the task anew and answers with a function that gives its notes in the shape of the
      // form's fields.
      latest: async () => {
        const { todo: now } = await ops.detailed(api.todoDetail(todo.id));
        return () => ({ notes: now.notes });
      },
    },
  );
  // An untouched text has to follow the task when that changes, since the save compares the two:
  // left at the old words, it would count as an edit.
  const { notes } = form.fields;
  // An unchanged text isn't sent: it would overwrite what somebody else wrote meanwhile.
  const save = async () => notes !== todo.notes && ops.save({ notes });
  return (
    <FormFields form={form} gap={16}>
      <Input
        autoFocus
        multiline
        maxLength={20_000}
        aria-label="Description"
        placeholder="Write it up: what this is, and what whoever does it should know."
        value={notes}
        onChangeText={(text) => form.set({ notes: text })}
        style={{ minHeight: 220, maxHeight: 340 }}
      />
      <SheetSubmit form={form} label="Done" work={save} />
    </FormFields>
  );
}
