import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { draftScope } from '#/core/written/draftScope';
import { readDraft, writeDraft } from '#/core/written/stored';
import { Input } from '#/ui/controls/input';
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
  // A text that the server refused after the sheet was closed is there again, once.
  const scope = useWorkspaceValue((workspace) => draftScope(workspace, `task:${todo.id}:description`));
  /** The text and what it was before. Until something is typed the box follows the record. */
  const [edit, setEdit] = useState(() => {
    const refused = readDraft(scope);
    return refused ? { from: todo.notes, text: refused } : undefined;
  });
  useEffect(() => writeDraft(scope, ''), [scope]);
  const from = edit?.from ?? todo.notes;

  const save = async () => {
    // An untouched text would cover what somebody else wrote meanwhile.
    if (!edit) return;
    writeDraft(scope, edit.text);
    await ops.save({ notes: edit.text });
    writeDraft(scope, '');
  };
  return (
    <View style={{ gap: 16 }}>
      <Input
        autoFocus
        multiline
        maxLength={20_000}
        aria-label="Description"
        placeholder="Write it up: what this is, and what whoever does it should know."
        value={edit?.text ?? todo.notes}
        onChangeText={(text) => setEdit(text === from ? undefined : { from, text })}
        style={{ minHeight: 220, maxHeight: 340 }}
      />
      <SheetSubmit label="Done" work={save} />
    </View>
  );
}
