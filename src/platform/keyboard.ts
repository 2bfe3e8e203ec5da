import { DeviceEventEmitter, findNodeHandle, type TextInput, UIManager } from 'react-native';
import { KeyboardController, useKeyboardState } from 'react-native-keyboard-controller';

/**
 * Whether the keyboard holds on to the word being typed, and writes it a second time if the app changes it.
 */
export const holdsWords = true;

/** How much of the screen the keyboard takes. One that floats, or belongs to real keys, is open and takes nothing. */
export function useKeyboardHeight(): number {
  return useKeyboardState(({ isVisible, height }) => (isVisible ? height : 0));
}

/**
 * Asks again for a keyboard that didn't come: the phone shows none for a window that isn't in front yet, nor later, as
 * the field has the focus already.
 */
export function askForKeyboard(field: TextInput | null): void {
  if (!field?.isFocused() || KeyboardController.isVisible()) return;
  // `field.focus()` does nothing for a field that has the focus. Taking the focus away first would close a
  // field that is open only while it has it.
  UIManager.dispatchViewManagerCommand(findNodeHandle(field), 'focus', []);
}

/**
 * For whenever the app is drawn from its beginning. Android may make its window anew while the scripts go on: an open
 * keyboard goes with the old window, without a word.
 */
export function forgetKeyboard(): void {
  if (!KeyboardController.isVisible()) return;
  const closed = { ...KeyboardController.state(), height: 0, duration: 0 };
  DeviceEventEmitter.emit('KeyboardController::keyboardDidHide', closed);
}
