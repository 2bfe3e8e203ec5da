import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Holding, LONG_PRESS_MS, PressableText } from './pressable';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const at = (pageX: number, pageY: number) => ({ nativeEvent: { pageX, pageY } });

test.each([
  ['a tap presses it', 100, at(2, 2), ['pressed']],
  ['holding it is for the message, and no tap', LONG_PRESS_MS, at(2, 2), ['held']],
  ['a finger that strays scrolls', LONG_PRESS_MS, at(2, 40), ['pressed']],
])('words inside a message: %s', (_, duration, strayed, expected) => {
  const events: string[] = [];
  render(
    <Holding onHold={() => events.push('held')}>
      <PressableText onPress={() => events.push('pressed')}>the handbook</PressableText>
    </Holding>,
  );
  const words = screen.getByText('the handbook');
  fireEvent(words, 'responderGrant', at(0, 0));
  fireEvent(words, 'responderMove', strayed);
  act(() => jest.advanceTimersByTime(duration));
  fireEvent(words, 'responderRelease', strayed);
  fireEvent.press(words);
  expect(events).toEqual(expected);
});
