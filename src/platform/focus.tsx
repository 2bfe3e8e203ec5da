import { findNodeHandle, type TextInput, UIManager, View, type ViewProps } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';

/** Controls around a text field that leave the focus, and with it the keyboard, where it is. */
export function KeepsFocus(props: ViewProps) {
  return <View {...props} />;
}

/**
 * Asks again for a keyboard that didn't come: the phone shows none for a window that isn't in front yet, nor later, as
 * the field has the focus already.
 */
export function askForKeyboard(field: TextInput | null): void {
  if (!field?.isFocused() || KeyboardController.isVisible()) return;
  // `focus` does nothing then. Leaving the field first would close one that only stays open while it has the focus.
  UIManager.dispatchViewManagerCommand(findNodeHandle(field), 'focus', []);
}
