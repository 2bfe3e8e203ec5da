/*
 * Checks when a scroller goes back to its end after its content got shorter: a row in any case, a
 * page only below another screen. Layout and scroll events are fired by hand, since nothing is
 * really laid out here.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { NavigationContext } from 'expo-router/react-navigation';
import { ScrollView as PlainScrollView } from 'react-native';
import { ScrollView } from './scrollView';

const scrollTo = jest.spyOn(PlainScrollView.prototype, 'scrollTo');

beforeEach(() => {
  jest.useFakeTimers();
  scrollTo.mockClear();
});
afterEach(() => jest.useRealTimers());

test.each([
  ['a row that shows', true, true, true],
  ['a row below another screen', true, false, true],
  // The phone itself scrolls back here. If we did so too, we would stop a person who is scrolling.
  ['a page that shows', false, true, false],
  ['a page below another screen', false, false, true],
])('%s, which has lost its last part', (_, horizontal, shown, returns) => {
  render(
    <NavigationContext value={{ isFocused: () => shown } as never}>
      <ScrollView testID="scroller" horizontal={horizontal} />
    </NavigationContext>,
  );
  const scroller = screen.getByTestId('scroller');
  const grow = (length: number) => {
    fireEvent(scroller, 'contentSizeChange', ...(horizontal ? [length, 150] : [390, length]));
    // The size is compared with the last scroll event only in the next animation frame, which the
    // fake timers have to run.
    act(() => jest.runOnlyPendingTimers());
  };
  grow(850);
  const [contentOffset, layoutMeasurement] = horizontal
    ? [
        { x: 458, y: 0 },
        { width: 390, height: 150 },
      ]
    : [
        { x: 0, y: 458 },
        { width: 390, height: 390 },
      ];
  // The far edge is at 458 + 390 = 848. Lengths of 1130 and 850 still hold it, so nothing scrolls;
  // 570 doesn't.
  fireEvent.scroll(scroller, { nativeEvent: { contentOffset, layoutMeasurement } });
  grow(1130);
  grow(850);
  expect(scrollTo).not.toHaveBeenCalled();
  grow(570);
  expect(scrollTo.mock.calls).toEqual(returns ? [[{ ...contentOffset, animated: false }]] : []);
});
