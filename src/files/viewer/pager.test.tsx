/*
 * Checks that the pager keeps its page when the window changes its width. The scroll view is
 * replaced by a mock that limits an offset to the old layout and reports it back, as a device
 * would.
 */
import { act, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { useWindowSize } from '#/platform/windowSize';
import { Pager } from './pager';

jest.mock('#/platform/windowSize', () => ({ useWindowSize: jest.fn() }));
/**
 * Both names begin with mock because Jest lifts the jest.mock calls to the top and lets their
 * factories use only such outer variables.
 */
let mockScroll: (to: { x: number }) => void;
let mockTold: (event: object) => void;
jest.mock('#/platform/scrollView', () => ({
  ScrollView({ ref, onScroll }: { ref: React.Ref<object>; onScroll: typeof mockTold }) {
    jest.requireActual('react').useImperativeHandle(ref, () => ({ scrollTo: mockScroll }));
    mockTold = onScroll;
    return null;
  },
}));

const PAGES = Array.from({ length: 30 }, (_, index) => ({ id: `${index}` }));
const onTurn = jest.fn();

function Pages({ width }: { width: number }) {
  jest.mocked(useWindowSize).mockReturnValue({ width, height: 800, scale: 2, fontScale: 1 });
  return <Pager items={PAGES} at={25} onTurn={onTurn} held={false} draw={({ id }) => <Text>{id}</Text>} />;
}

test.each([
  ['on its side', 600, 960],
  ['upright', 960, 600],
])('a tablet that is turned %s stays at its page', (_, before, after) => {
  jest.useFakeTimers();
  // A phone first scrolls and then makes the pages wider.
  let laidOut = before;
  let offset = 0;
  mockScroll = ({ x }) => {
    // Turned from 600 to 960, page 25 lies at 24000, but the old layout ends at 29 * 600 = 17400.
    // The first scroll stops there, and only the one in the next frame arrives.
    offset = Math.min(x, (PAGES.length - 1) * laidOut);
    const contentSize = { width: PAGES.length * laidOut };
    mockTold({ nativeEvent: { contentOffset: { x: offset }, contentSize } });
  };
  render(<Pages width={before} />);
  screen.rerender(<Pages width={after} />);
  laidOut = after;
  // Runs the frame that the pager has asked for, now that the pages have their new width.
  act(() => jest.runOnlyPendingTimers());
  expect(offset).toBe(25 * after);
  // The offset reported with the old layout would be page 18 at the new width; the pager must not
  // take it for a swipe.
  expect(onTurn).not.toHaveBeenCalled();
  jest.useRealTimers();
});
