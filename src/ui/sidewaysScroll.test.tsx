/*
 * Checks that a touch on a scroller inside a message is answered within the scroller, and that
 * holding it there still triggers the message's `onHold`.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { Holding, LONG_PRESS_MS, Pressable } from './pressable';
import { SidewaysScroll } from './sidewaysScroll';

test('a message leaves what is touched in it to the scroller there, and can be held by it', () => {
  jest.useFakeTimers();
  const onHold = jest.fn();
  render(
    <Pressable testID="message">
      <Holding onHold={onHold}>
        <SidewaysScroll>
          <Text>a long line</Text>
        </SidewaysScroll>
      </Holding>
    </Pressable>,
  );
  // On a phone, the innermost view that answers to a touch gets all of it.
  let answers = screen.getByText('a long line');
  // Climbs from the words to the nearest ancestor that claims the touch, or to the root if none
  // does.
  while (!answers.props.onStartShouldSetResponder?.() && answers.parent) answers = answers.parent;
  expect(answers.props.testID).not.toBe('message');
  fireEvent(answers, 'responderGrant', { persist() {}, nativeEvent: { pageX: 0, pageY: 0 } });
  // No more than the offered hold is given here, so the call must have come through Holding.
  act(() => jest.advanceTimersByTime(LONG_PRESS_MS));
  expect(onHold).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
