import type { LegendListRef } from '@legendapp/list/react-native';
import { AnimatedLegendList } from '@legendapp/list/reanimated';
import { useRef } from 'react';
import type { CollapsingListProps } from './types';

/** Slower than this, the list stays where the finger leaves it; faster, it runs on. */
const STILL = 0.3;

/** A long list under a header that follows it. */
export function CollapsingList<Item>({ offset, restAt, ...props }: CollapsingListProps<Item>) {
  const list = useRef<LegendListRef>(null);
  const settle = (y: number) => {
    const rest = restAt(y);
    if (rest !== y) void list.current?.scrollToOffset({ offset: rest, animated: true });
  };
  return (
    <AnimatedLegendList
      {...props}
      ref={list}
      sharedValues={{ scrollOffset: offset }}
      onScrollEndDrag={({ nativeEvent: { velocity, contentOffset } }) => {
        if (Math.abs(velocity?.y ?? 0) < STILL) settle(contentOffset.y);
      }}
      onMomentumScrollEnd={({ nativeEvent }) => settle(nativeEvent.contentOffset.y)}
    />
  );
}
