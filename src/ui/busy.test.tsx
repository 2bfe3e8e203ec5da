/*
 * Drives a button inside a real sheet and toast provider through a failed try, a successful one
 * and a press during closing, counting how often the work starts. Timers are fake, so the sheet
 * stays in its closing state between the steps.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { useBusy } from './busy';
import { Sheet, useSheet } from './sheet';
import { ToastProvider } from './toast';

jest.mock(
  'react-native-safe-area-context',
  () => require('react-native-safe-area-context/jest/mock').default,
);

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

function Save({ save }: { save: () => Promise<void> }) {
  const { close } = useSheet();
  const { busy, run } = useBusy();
  return <Text onPress={() => run(() => save().then(() => close()))}>{busy ? 'Saving' : 'Save'}</Text>;
}

test('work begins once, can be tried again after a failure, and not while its sheet closes', async () => {
  const save = jest.fn(async () => {});
  render(
    <ToastProvider>
      <Sheet onClose={() => {}}>
        <Save save={save} />
      </Sheet>
    </ToastProvider>,
  );
  const press = () => fireEvent.press(screen.getByText(/^Sav/));
  // Both presses share one act, so the second arrives before "Saving" is drawn.
  const twice = () =>
    act(async () => {
      press();
      press();
    });

  // Only the first call fails; later ones resolve and go on to close the sheet.
  save.mockRejectedValueOnce(new Error('The harbour is closed.'));
  await twice();
  expect(save).toHaveBeenCalledTimes(1);
  expect(screen.getByText('The harbour is closed.')).toBeTruthy();

  await twice();
  expect(screen.getByText('Saving')).toBeTruthy();
  await twice();
  // One failed call and one that succeeded: the last two presses added none.
  expect(save).toHaveBeenCalledTimes(2);
});
