/*
 * Checks that forgetKeyboard makes the library's own hook report a closed keyboard, with device
 * events standing in for the phone's.
 */
import { act, renderHook } from '@testing-library/react-native';
import { DeviceEventEmitter } from 'react-native';
import { useKeyboardState } from 'react-native-keyboard-controller';
import { forgetKeyboard } from './keyboard';

// The real module and hook run here, so that emitted events change their state.
jest.mock('react-native-keyboard-controller', () => ({
  ...jest.requireActual('react-native-keyboard-controller/lib/commonjs/module'),
  ...jest.requireActual('react-native-keyboard-controller/lib/commonjs/hooks/useKeyboardState'),
}));
// Tests have no native module, so its listener methods do nothing.
jest.mock('react-native-keyboard-controller/lib/commonjs/specs/NativeKeyboardController', () => ({
  default: { addListener() {}, removeListeners() {} },
}));

test('a keyboard that went with its window counts as closed', () => {
  const { result } = renderHook(() => useKeyboardState(({ isVisible }) => isVisible));
  act(() => DeviceEventEmitter.emit('KeyboardController::keyboardWillShow', { height: 300 }));
  expect(result.current).toBe(true);
  act(forgetKeyboard);
  expect(result.current).toBe(false);
});
