/*
 * Checks that rows keep their place when the head above them grows out of sight, and are pushed
 * down when any of it shows. The test fires the layout and scroll events itself, then compares
 * where the library's anchor stood before and after.
 */
import type { LegendListRef } from '@legendapp/list/react-native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useRef } from 'react';
import { ScrollView, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { LongList } from './longList';
import { useSteadyHead } from './steadyHead';

function List() {
  const list = useRef<LegendListRef>(null);
  return (
    <LongList
      ref={list}
      onMetricsChange={useSteadyHead(list)}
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
  // The size of its top tells the anchor from other views. If none is found, NaN makes the
  // comparison fail instead of passing by chance.
  return tops.find((top): top is number => typeof top === 'number' && top > 1e6) ?? Number.NaN;
}

// The head grows from 200 to 276. At 700 it is wholly out of sight, so the anchor moves by 76; at
// 120 its last 80 points still show, so it stays.
test.each([
  ['out of sight: the rows stay', 700, 76],
  ['in sight: it pushes them down', 0, 0],
  ['partly in sight: it does so too', 120, 0],
])('the head of a list gets taller %s', async (_, offset, moved) => {
  render(<List />);
  const tell = (event: string, of: Parameters<typeof fireEvent>[0], nativeEvent: object) =>
    act(async () => void fireEvent(of, event, { nativeEvent }));
  const measure = (of: Parameters<typeof fireEvent>[0], height: number) =>
    tell('layout', of, { layout: { x: 0, y: 0, width: 400, height } });
  const page = screen.UNSAFE_getByType(ScrollView);
  await measure(page, 800);
  // The hook only remembers this first height, as it has none to compare with.
  await measure(screen.getByTestId('head'), 200);
  await tell('scroll', page, {
    contentOffset: { x: 0, y: offset },
    contentSize: { width: 400, height: 5200 },
    layoutMeasurement: { width: 400, height: 800 },
  });
  const before = anchor();
  await measure(screen.getByTestId('head'), 276);
  expect(anchor() - before).toBe(moved);
});
