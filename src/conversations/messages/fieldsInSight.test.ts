/*
 * Runs the hook with the native keyboard and focus calls replaced, then plays keyboard events by
 * hand and counts how often the keyboard is dismissed. Each case names the events, the field in
 * focus after the first of them, and the expected count.
 */
import { renderHook } from '@testing-library/react-native';
import { Keyboard, TextInput } from 'react-native';
import { KeyboardEvents } from 'react-native-keyboard-controller';
import { useFieldsInSight } from './fieldsInSight';

const composer = {};
const fieldOfSheet = {};

test.each([
  ['the back key has hidden it', ['keyboardWillHide', 'keyboardDidHide'], composer, 1],
  // The sheet's window takes the keyboard away. The phone only says so once the keyboard has gone.
  ['a sheet opens', ['keyboardDidHide'], composer, 1],
  ['a field of a sheet was entered while it hid', ['keyboardWillHide', 'keyboardDidHide'], fieldOfSheet, 0],
])('a hidden keyboard ends the writing it was there for: %s', (_, events, writingNow, ended) => {
  const listeners = new Map<string, () => void>();
  // Keeps the hook's handlers by event name, so that the loop below can call them.
  jest.mocked(KeyboardEvents.addListener).mockImplementation((event, listener) => {
    listeners.set(event, listener as () => void);
    return { remove: () => {} } as ReturnType<typeof KeyboardEvents.addListener>;
  });
  const dismiss = jest.spyOn(Keyboard, 'dismiss').mockClear().mockReturnValue();
  const focused = jest.spyOn(TextInput.State, 'currentlyFocusedInput').mockReturnValue(composer as never);
  renderHook(() => useFieldsInSight({ current: null }, undefined));
  // Focus moves only after a handler has run: `keyboardWillHide` still notes the composer, and
  // `keyboardDidHide` then meets `writingNow`.
  for (const event of events) {
    listeners.get(event)?.();
    focused.mockReturnValue(writingNow as never);
  }
  expect(dismiss).toHaveBeenCalledTimes(ended);
});
