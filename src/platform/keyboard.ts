import { DeviceEventEmitter } from 'react-native';
import { KeyboardController } from 'react-native-keyboard-controller';

/**
 * For whenever the app is drawn from its beginning. When the phone's font size or language changes, Android makes the
 * window anew while the scripts go on: an open keyboard goes with the old window, without a word.
 */
export function forgetKeyboard(): void {
  if (!KeyboardController.isVisible()) return;
  const closed = { ...KeyboardController.state(), height: 0, duration: 0 };
  DeviceEventEmitter.emit('KeyboardController::keyboardDidHide', closed);
}
