import type { MouseEvent } from 'react';
import { type TextInput, View, type ViewProps } from 'react-native';

export function KeepsFocus(props: ViewProps) {
  const hold = { onMouseDown: (event: MouseEvent) => event.preventDefault() };
  return <View {...props} {...hold} />;
}

export function focusAtEnd(field: TextInput | null): void {
  const element = field as HTMLInputElement | null;
  if (!element) return;
  // Fields for e-mail addresses tell nothing of their cursor, and refuse to have it moved.
  if (element.selectionStart !== null) element.setSelectionRange(element.value.length, element.value.length);
  element.focus();
}
