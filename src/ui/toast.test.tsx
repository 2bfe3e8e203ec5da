/*
 * Checks which toasts share the screen, how long they stay, and whether the screen or a sheet
 * shows them. Time is faked, so a toast leaves only when a test moves the clock or taps it.
 */
import { act, fireEvent, renderHook, screen, within } from '@testing-library/react-native';
import { View } from 'react-native';
import { ToastOverSheet, ToastProvider, useToast } from './toast';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const pass = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));

/**
 * Taking the current value once is enough, because the provider keeps the same functions for as
 * long as it is mounted.
 */
const start = () => renderHook(useToast, { wrapper: ToastProvider }).result.current;

test("somebody else's message leaves the way to undo alone, and each stays for its own time", () => {
  const toast = start();
  const undo = jest.fn();
  act(() => toast.show('Done', { action: { label: 'Undo', onPress: undo }, duration: 5000 }));
  act(() => toast.show('Lunch?', { title: 'Ben' }));
  act(() => toast.show('Now!', { title: 'Ben' }));
  // Both notices have a title and so stand at the top, where the newer replaces the older.
  expect(screen.queryByText('Lunch?')).toBeNull();
  // Past the 2600 ms that a toast stays by default, but short of the 5000 given to 'Done'.
  pass(3000);
  expect(screen.queryByText('Now!')).toBeNull();

  act(() => toast.show('Where are you?', { title: 'Ben' }));
  fireEvent.press(screen.getByText('Undo'));
  expect(undo).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('Done')).toBeNull();
  // Undo hides only the toast at the bottom, where it stands itself.
  expect(screen.getByText('Where are you?')).toBeTruthy();
});

test('a notice uncovers the header when it is tapped', () => {
  const toast = start();
  act(() => toast.show('Ask whoever runs it.', { title: 'The server needs an update', duration: 15_000 }));
  // The notice has no onPress, yet a toast at the top can always be tapped away.
  fireEvent.press(screen.getByText('The server needs an update'));
  expect(screen.queryByText('The server needs an update')).toBeNull();
});

test('a sheet takes over what was said, but not what would cover its field', () => {
  const toast = renderHook(useToast, {
    wrapper: ({ children }) => (
      <ToastProvider>
        {children}
        <View testID="sheet">
          <ToastOverSheet />
        </View>
      </ToastProvider>
    ),
  }).result.current;
  const inSheet = within(screen.getByTestId('sheet'));
  act(() => toast.show('Done: Varnish', { belowSheets: true }));
  expect(screen.getByText('Done: Varnish')).toBeTruthy();
  expect(inSheet.queryByText('Done: Varnish')).toBeNull();
  act(() => toast.fail('Not today.'));
  expect(inSheet.getByText('Not today.')).toBeTruthy();
  // Exactly one copy: the sheet shows it in place of the screen, not as well.
  expect(screen.getAllByText('Not today.')).toHaveLength(1);
});
