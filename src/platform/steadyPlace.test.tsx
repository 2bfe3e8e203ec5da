/*
 * Checks that a list stays where it is being read, in two ways. While its screen shows, a change
 * of the head's height moves the library's anchor; while another screen covers it, the change is
 * saved up and made good by one scroll on return. `scrolled` brings each test to its starting
 * place.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { LongList } from './longList';
import { useScreenFocused } from './screenFocused';

jest.mock('./screenFocused', () => ({ useScreenFocused: jest.fn() }));

const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo');

function List() {
  return (
    <LongList
      data={Array.from({ length: 100 }, (_, index) => index)}
      keyExtractor={String}
      estimatedItemSize={50}
      renderItem={({ item }) => <Text>{item}</Text>}
      ListHeaderComponent={<View testID="head" />}
    />
  );
}

/** The phone scrolls by as much as this view of the library's moves. */
function anchor(): number {
  const tops = screen
    .UNSAFE_getAllByType(View)
    .map(({ props }) => StyleSheet.flatten<ViewStyle>(props.style)?.top);
  return tops.find((top): top is number => typeof top === 'number' && top > 1e6) ?? Number.NaN;
}

const tell = (event: string, of: Parameters<typeof fireEvent>[0], nativeEvent: object) =>
  act(async () => void fireEvent(of, event, { nativeEvent }));
const measure = (of: Parameters<typeof fireEvent>[0], height: number) =>
  tell('layout', of, { layout: { x: 0, y: 0, width: 400, height } });

/**
 * The head is measured before the scroll, so that the hook knows its old height when the test
 * changes it.
 */
async function scrolled(offset: number, head: number) {
  jest.mocked(useScreenFocused).mockReturnValue(true);
  render(<List />);
  const page = screen.UNSAFE_getByType(ScrollView);
  await measure(page, 800);
  await measure(screen.getByTestId('head'), head);
  await tell('scroll', page, {
    contentOffset: { x: 0, y: offset },
    contentSize: { width: 400, height: 5000 + head },
    layoutMeasurement: { width: 400, height: 800 },
  });
}

// In the last row the content shrinks from 5200 to 5124, so the furthest offset is 5124 - 800 =
// 4324. From 4380 the phone goes back 56 by itself, which leaves -20 of the -76 to the anchor.
// From 4400 it goes back all 76.
test.each([
  ['gets taller out of sight: the rows stay', 200, 700, 76, 76],
  ['comes out of sight: they do so too', 0, 700, 76, 76],
  ['gets taller in sight: it pushes them down', 200, 0, 76, 0],
  ['gets taller partly in sight: it does so too', 200, 120, 76, 0],
  ['comes in sight: it does so too', 0, 0, 76, 0],
  ['gets smaller while the end shows, and the phone itself goes back to that', 200, 4400, -76, 0],
  ['gets smaller near the end, and the phone itself goes back a part of the way', 200, 4380, -76, -20],
])('the head of a list %s', async (_, head, offset, grown, moved) => {
  await scrolled(offset, head);
  const before = anchor();
  await measure(screen.getByTestId('head'), head + grown);
  expect(anchor() - before).toBe(moved);
});

test('a list below another screen, where the phone moves nothing, is found where it was being read', async () => {
  await scrolled(700, 200);
  const show = (shown: boolean) => {
    // The mock announces no change, so the list has to be drawn again to ask it.
    jest.mocked(useScreenFocused).mockReturnValue(shown);
    screen.rerender(<List />);
  };
  show(false);
  await measure(screen.getByTestId('head'), 276);
  // Only scrolls after the return may count.
  scrollTo.mockClear();
  show(true);
  // The list scrolls in an animation frame after the return, so this waits a little longer than
  // one.
  await act(() => new Promise<void>((resolve) => setTimeout(resolve, 50)));
  // The 76 points missed while covered are added to the old offset of 700.
  expect(scrollTo).toHaveBeenCalledWith({ y: 776, animated: false });
});
