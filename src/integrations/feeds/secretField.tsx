/*
 * Keeps a secret while it is typed, hands it trimmed to `onSave`, and clears the field when the
 * parent calls back.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '#/ui/controls/button';
import { Input } from '#/ui/controls/input';

interface SecretFieldProps {
  label: string;
  placeholder: string;
  busy: boolean;
  /** Calls `done` once the server has it. */
  onSave: (secret: string, done: () => void) => void;
}

/** Takes a secret that is never shown again. */
export function SecretField({ label, placeholder, busy, onSave }: SecretFieldProps) {
  // Kept untrimmed, because `empty` compares it with what the field held when Save was pressed:
  // save "abc", type on to "abcd", and "abcd" stays.
  const [typed, setTyped] = useState('');
  // Spaces pasted around a secret are dropped, and spaces alone leave Save disabled.
  const secret = typed.trim();
  // What was typed meanwhile stays.
  const empty = () => setTyped((now) => (now === typed ? '' : now));
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: 10 }}>
      <Input
        secureTextEntry
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="off"
        value={typed}
        onChangeText={setTyped}
        placeholder={placeholder}
        aria-label={label}
        style={{ flex: 1 }}
      />
      <Button
        size="sm"
        disabled={busy || !secret}
        onPress={() => onSave(secret, empty)}
        style={{ alignSelf: 'center' }}
      >
        Save
      </Button>
    </View>
  );
}
