import { useState } from 'react';
import { View } from 'react-native';
import type { FormName } from '#/core/written/formNames';
import { Input } from '#/ui/controls/input';
import { Hint, Label } from '#/ui/controls/text';
import { useEditing } from '#/ui/editing';

interface NamesFieldProps {
  keep: FormName;
  title: string;
  /** What a screen reader calls it. */
  label: string;
  placeholder: string;
  hint: string;
  names: readonly string[];
  /** Answers the names that the server has then. */
  onSave: (typed: string) => Promise<readonly string[]>;
}

/** A list of names with commas between them, saved when it is left. */
export function NamesField({ keep, title, label, placeholder, hint, names, onSave }: NamesFieldProps) {
  const [saved, setSaved] = useState<{ typed: string; names: readonly string[] }>();
  const { text, type, settle } = useEditing({
    keep,
    // It stays as it was typed for as long as nobody else changes it.
    value: saved && String(saved.names) === String(names) ? saved.typed : names.join(', '),
    onSave: async (typed) => setSaved({ typed, names: await onSave(typed) }),
  });
  return (
    <View>
      <Label>{title}</Label>
      <Input
        value={text}
        onChangeText={type}
        onBlur={settle}
        onSubmitEditing={settle}
        returnKeyType="done"
        placeholder={placeholder}
        aria-label={label}
        autoCapitalize="none"
        autoCorrect={false}
      />
      <Hint>{hint}</Hint>
    </View>
  );
}
