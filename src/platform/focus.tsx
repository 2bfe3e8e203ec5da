import { type TextInput, View, type ViewProps } from 'react-native';

/** Controls around a text field that leave the focus, and with it the keyboard, where it is. */
export function KeepsFocus(props: ViewProps) {
  return <View {...props} />;
}

/** Moves the focus into a field, to go on behind the text that it opened with. */
export function focusAtEnd(field: TextInput | null): void {
  // The phone puts the cursor there by itself.
  field?.focus();
}
