import { useState } from 'react';
import { View } from 'react-native';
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
  /** The text and what it was before. Until something is typed the box follows the record. */
  const [edit, setEdit] = useState<{ from: string; text: string }>();
  const from = edit?.from ?? todo.notes;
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
      <SheetSubmit
        label="Done"
        // An untouched text would cover what somebody else wrote meanwhile.
        work={async () => edit && ops.save({ notes: edit.text })}
      />
    </View>
  );
}
