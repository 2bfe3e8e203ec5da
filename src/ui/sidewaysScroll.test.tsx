import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Holding, LONG_PRESS_MS, Pressable } from './pressable';
import { SidewaysScroll, TapContext } from './sidewaysScroll';

test('a message leaves what is touched in it to the scroller there, and can be held and tapped by it', () => {
  jest.useFakeTimers();
  const onHold = jest.fn();
  const onTap = jest.fn();
  render(
    <Pressable testID="message">
      <Holding onHold={onHold}>
        <TapContext value={onTap}>
          <SidewaysScroll>
            <Text>a long line</Text>
          </SidewaysScroll>
        </TapContext>
      </Holding>
    </Pressable>,
  );
  // Whoever answers first to a touch, from the inside out, gets all of it on a phone.
  let answers = screen.getByText('a long line');
  while (!answers.props.onStartShouldSetResponder?.() && answers.parent) answers = answers.parent;
  expect(answers.props.testID).not.toBe('message');
  fireEvent(answers, 'responderGrant', { persist() {}, nativeEvent: { pageX: 0, pageY: 0 } });
  act(() => jest.advanceTimersByTime(LONG_PRESS_MS));
  expect(onHold).toHaveBeenCalledTimes(1);
  fireEvent.press(screen.getByText('a long line'));
  expect(onTap).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
