/*
 * Drives sheets and toasts on fake time: how a sheet closes, by hand or because another screen
 * covers its own, how far a field must scroll to clear the keyboard, and where a toast is drawn.
 * Time moves only through `pass`, so the waits have to outlast the animations or stop inside them
 * on purpose. `createScreen` stands in for the navigation that a sheet listens to.
 */
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { NavigationContext } from 'expo-router/react-navigation';
import { Modal, Text } from 'react-native';
import { revealBy } from './revealer';
import { Sheet, useSheet } from './sheet';
import { ToastProvider, useToast } from './toast';

// Sheet reads the safe area insets, which would throw here, as no provider is drawn around it.
jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const pass = (milliseconds: number) => act(() => jest.advanceTimersByTime(milliseconds));

function Entry({ label, then }: { label: string; then: () => void }) {
  const { close } = useSheet();
  return <Text onPress={() => close(then)}>{label}</Text>;
}

test('a sheet closes once: it slides away, tells its caller, then does what waited for that', () => {
  const events: string[] = [];
  const note = (event: string) => () => events.push(event);
  render(
    <Sheet title="Agent" onClose={note('closed')}>
      <Entry label="Profile" then={note('profile')} />
      <Entry label="Settings" then={note('settings')} />
    </Sheet>,
  );
  pass(400);

  fireEvent.press(screen.getByText('Profile'));
  fireEvent.press(screen.getByText('Settings'));
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  fireEvent(screen.UNSAFE_getByType(Modal), 'requestClose');
  // The way out takes 220 ms, so at 150 nothing may have been called yet. Four attempts to close
  // were made by then, and only the first, with its `then`, counts.
  pass(150);
  expect(events).toEqual([]);
  pass(500);
  expect(events).toEqual(['closed', 'profile']);
});

/** The screen of a sheet, and the way to open another one over it. */
function createScreen() {
  let focused = true;
  const heard = new Set<() => void>();
  const navigation = {
    isFocused: () => focused,
    addListener(_: string, listener: () => void) {
      heard.add(listener);
      return () => heard.delete(listener);
    },
  };
  const cover = () =>
    act(() => {
      // Changes before the listeners run, so that one asking `isFocused` when called gets the new
      // answer. The name of the event is ignored: whoever listens is told.
      focused = false;
      for (const listener of heard) listener();
    });
  return { navigation: navigation as never, cover };
}

test.each([
  ['a sheet leaves', false],
  ['a recorder stays', true],
])('%s once another screen has come over its own', (_, stays) => {
  const { navigation, cover } = createScreen();
  const onClose = jest.fn();
  render(
    <NavigationContext value={navigation}>
      <Sheet title="Agent" stays={stays} onClose={onClose} />
    </NavigationContext>,
  );
  pass(1000);
  // Resting on a focused screen closes nothing; it takes the change of focus.
  expect(onClose).not.toHaveBeenCalled();
  cover();
  pass(1000);
  expect(onClose).toHaveBeenCalledTimes(stays ? 0 : 1);
});

test('outside a sheet, what follows comes at once', () => {
  const then = jest.fn();
  render(<Entry label="Profile" then={then} />);
  fireEvent.press(screen.getByText('Profile'));
  expect(then).toHaveBeenCalledTimes(1);
});

// The frame spans 100 to 500. A field at 480 ends at 528, which is 28 too low, and 44 leaves 16
// clear below it. One at 80 is 20 too high, and -28 leaves 8 clear above.
test.each([
  ['in view', { top: 200, height: 48 }, 0],
  ['under the keyboard', { top: 480, height: 48 }, 44],
  ['just above the edge', { top: 440, height: 48 }, 4],
  ['scrolled out above', { top: 80, height: 48 }, -28],
])('a field %s', (_, field, expected) => {
  expect(revealBy(field, { top: 100, height: 400 })).toBe(expected);
});

function Show({ text, duration }: { text: string; duration?: number }) {
  const toast = useToast();
  return <Text onPress={() => toast.show(text, { duration })}>{`Show ${text}`}</Text>;
}

test('a new toast replaces the shown one and stays its own full time', () => {
  render(
    <ToastProvider>
      <Show text="first" />
      <Show text="second" />
    </ToastProvider>,
  );
  fireEvent.press(screen.getByText('Show first'));
  pass(2000);
  fireEvent.press(screen.getByText('Show second'));
  expect(screen.queryByText('first')).toBeNull();
  // By now 4500 ms have passed since the first toast. Had its timer outlived it, the second would
  // have been taken down early.
  pass(2500);
  screen.getByText('second');
  pass(200);
  expect(screen.queryByText('second')).toBeNull();
});

test('a toast stands in the topmost sheet, and below once that has gone', () => {
  // One number for each open sheet, the lower one first: how often the toast's words are found in
  // it.
  const where = () =>
    screen.UNSAFE_queryAllByType(Modal).map((sheet) => within(sheet).queryAllByText('Refused').length);
  const app = (sheets: number) => (
    <ToastProvider>
      <Show text="Refused" duration={10_000} />
      {sheets > 0 && <Sheet title="Lower" onClose={() => {}} />}
      {sheets > 1 && <Sheet title="Upper" onClose={() => {}} />}
    </ToastProvider>
  );
  render(app(2));
  fireEvent.press(screen.getByText('Show Refused'));
  expect(where()).toEqual([0, 1]);
  screen.rerender(app(1));
  expect(where()).toEqual([1]);
  // With no sheet left `where` would be empty, so the toast is looked for on the whole screen.
  screen.rerender(app(0));
  screen.getByText('Refused');
});

test('a toast is seen on the screen that covers a recorder, whose window the phone takes away meanwhile', () => {
  const { navigation, cover } = createScreen();
  render(
    <ToastProvider>
      <Show text="Refused" />
      <NavigationContext value={navigation}>
        <Sheet title="Voice clip" stays onClose={() => {}} />
      </NavigationContext>
    </ToastProvider>,
  );
  cover();
  fireEvent.press(screen.getByText('Show Refused'));
  screen.getByText('Refused');
  // The recorder is still mounted because it `stays`, so its Modal can be found, but the toast
  // must be drawn outside it.
  expect(within(screen.UNSAFE_getByType(Modal)).queryByText('Refused')).toBeNull();
});
