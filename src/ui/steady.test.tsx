/*
 * Checks that rows in Steady ignore a press right after a row comes in above them, and take
 * presses again after a wait, whether they are its children or lie deeper.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text, View } from 'react-native';
import { Pressable } from './pressable';
import { Steady } from './steady';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const onForget = jest.fn();
const row = (id: string) => (
  <Pressable key={id} onPress={() => onForget(id)}>
    <Text>{id}</Text>
  </Pressable>
);

test.each([
  ['children', (ids: string[]) => <Steady>{ids.map(row)}</Steady>],
  [
    'rows further inside',
    (ids: string[]) => (
      <Steady order={ids.join()}>
        <View>{ids.map(row)}</View>
      </Steady>
    ),
  ],
])('%s take no tap that was meant for what stood there', (_, draw) => {
  // Both cases share this mock, so counts would otherwise carry over.
  onForget.mockClear();
  const { rerender } = render(draw(['b', 'c']));
  const wait = () => act(() => jest.advanceTimersByTime(500));
  const press = () => fireEvent.press(screen.getByText('b'));
  wait();
  press();
  expect(onForget).toHaveBeenCalledTimes(1);
  rerender(draw(['a', 'b', 'c']));
  // No time has passed since 'b' moved to second place, so the count stays at 1.
  press();
  expect(onForget).toHaveBeenCalledTimes(1);
  wait();
  press();
  expect(onForget).toHaveBeenCalledTimes(2);
});
