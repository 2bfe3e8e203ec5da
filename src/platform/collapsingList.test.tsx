/*
 * Checks where the phone's list comes to rest after a scroll. The real list is replaced by one
 * that draws nothing, keeps the handlers it was given and records each scrollToOffset. The tests
 * then play the phone's part by calling those handlers through tell.
 */
import { render } from '@testing-library/react-native';
import type { Ref } from 'react';
import { makeMutable } from 'react-native-reanimated';
import { CollapsingList } from './collapsingList';

let mockEvents: Record<string, (event: object) => void>;
const mockScroll = jest.fn();
jest.mock('@legendapp/list/reanimated', () => ({
  AnimatedLegendList({ ref, ...events }: { ref: Ref<object> } & typeof mockEvents) {
    jest.requireActual('react').useImperativeHandle(ref, () => ({ scrollToOffset: mockScroll }));
    mockEvents = events;
    return null;
  },
}));

const HEADER = 101;

/** What the phone tells of a list that can scroll `far`. */
function tell(event: string, y: number, far = 900, speed = 0) {
  mockEvents[event]?.({
    nativeEvent: {
      contentOffset: { y },
      contentSize: { height: 800 + far },
      layoutMeasurement: { height: 800 },
      velocity: { y: speed },
    },
  });
}

beforeEach(() => {
  mockScroll.mockClear();
  // With a header of 101 the middle is 50.5: 40 rests at 0, 60 at 101, and 101 or more stays where
  // it is.
  const restAt = (y: number) => (y <= 0 || y >= HEADER ? y : y < HEADER / 2 ? 0 : HEADER);
  render(<CollapsingList offset={makeMutable(0)} restAt={restAt} data={[]} renderItem={() => null} />);
});

// At 100.95 the rest is 101, less than one dot away, so nothing moves. With only 70 to scroll, 101
// is cut to 70.
test.each([
  ['goes on from within the header', 60, 900, [HEADER]],
  ['stays on the dot nearest to its place', 100.95, 900, []],
  ['goes no further than to its end', 60, 70, [70]],
  ['stays at its end', 69.7, 70, []],
])('a list that has run out %s', (_, y, far, places) => {
  tell('onMomentumScrollEnd', y, far);
  expect(mockScroll.mock.calls.map(([{ offset }]) => offset)).toEqual(places);
});

test('a list that a finger holds is left to it', () => {
  tell('onScrollBeginDrag', 60);
  tell('onMomentumScrollEnd', 60);
  // A speed of 2 is above the list's limit of 0.3, so letting go doesn't settle it yet; the end of
  // the run at 80 does.
  tell('onScrollEndDrag', 62, 900, 2);
  expect(mockScroll).not.toHaveBeenCalled();
  tell('onMomentumScrollEnd', 80);
  expect(mockScroll).toHaveBeenCalledTimes(1);
});
