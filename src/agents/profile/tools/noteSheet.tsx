/*
 * Opens a full sheet in which a person writes the note for one tool. The text lives in a form as
 * it is typed, and the two buttons in the foot hand either that text or undefined to the caller,
 * then clear the form and close the sheet.
 */
import { View } from 'react-native';
import type { AgentTool } from '#/core/records/agentSetup';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';
import { useForm } from '#/ui/form';
import { FormFields } from '#/ui/formFields';
import { Sheet, useSheet } from '#/ui/sheet';

interface NoteSheetProps {
  agentId: string;
  tool: AgentTool;
  note: string;
  /** Takes the new note, or undefined for the catalog's own. */
  onChange: (note: string | undefined) => void;
  onClose: () => void;
}

/** When and how the agent should use one of its tools. */
export function NoteSheet({ agentId, tool: { id, label }, note, onChange, onClose }: NoteSheetProps) {
  // The key names both the agent and the tool, so drafts for two tools don't mix.
  const form = useForm(`agent:${agentId}:note:${id}`, { text: note });
  const { text } = form.fields;
  // Clears the draft after the note is handed over. Closing the sheet without a button of the foot
  // doesn't come through here.
  const take = (next: string | undefined) => {
    onChange(next);
    form.clear();
  };
  return (
    <Sheet
      full
      title={label}
      sub="When and how to use it. This goes into its instructions."
      foot={<Foot text={text} onChange={take} />}
      onClose={onClose}
    >
      <FormFields form={form}>
        <Input
          multiline
          autoFocus
          aria-label={`Note for ${label}`}
          value={text}
          onChangeText={(next) => form.set({ text: next })}
          style={{ minHeight: 140 }}
        />
      </FormFields>
    </Sheet>
  );
}

function Foot({ text, onChange }: { text: string } & Pick<NoteSheetProps, 'onChange'>) {
  const { close } = useSheet();
  // An emptied field passes an empty string, which is a different value from the undefined of the
  // default button.
  const keep = (note: string | undefined) => {
    onChange(note);
    close();
  };
  return (
    <View style={{ flexDirection: 'row', justifyContent: 'flex-end', gap: 8 }}>
      <Button variant="ghost" onPress={() => keep(undefined)}>
        Use the default
      </Button>
      <Button onPress={() => keep(text)}>Keep this note</Button>
    </View>
  );
}
