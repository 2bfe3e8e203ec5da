import { AnimatedLegendList } from '@legendapp/list/reanimated';
import { useRef } from 'react';
import type { NativeScrollEvent } from 'react-native';
import { useSteadyPlace } from './steadyPlace';
import type { CollapsingListProps } from './types';

/** Slower than this, the list stays where the finger leaves it; faster, it runs on. */
const STILL = 0.3;

/** A long list under a header that follows it. */
export function CollapsingList<Item>({ offset, restAt, ...props }: CollapsingListProps<Item>) {
  const held = useRef(false);
  const steady = useSteadyPlace(props);
  const settle = ({ contentOffset: { y }, contentSize, layoutMeasurement }: NativeScrollEvent) => {
    // A short list that is sent beyond its end would stop at the end, and be sent on again and again.
    const rest = Math.min(restAt(y), Math.max(0, contentSize.height - layoutMeasurement.height));
    // The list rests on whole dots of the screen, so it may be a little off.
    if (Math.abs(rest - y) >= 1) void steady.ref.current?.scrollToOffset({ offset: rest, animated: true });
  };
  return (
    <AnimatedLegendList
      {...props}
      {...steady}
      sharedValues={{ scrollOffset: offset }}
      onScrollBeginDrag={() => {
        held.current = true;
      }}
      onScrollEndDrag={({ nativeEvent }) => {
        held.current = false;
        if (Math.abs(nativeEvent.velocity?.y ?? 0) < STILL) settle(nativeEvent);
      }}
      // A finger that stops the running list ends the run too. The list must not slip away under it.
      onMomentumScrollEnd={({ nativeEvent }) => {
        if (!held.current) settle(nativeEvent);
      }}
    />
  );
}
