/*
 * Passes the browser's scroll position on to the shared offset, and moves the list to its resting
 * place once the browser says that scrolling has ended.
 */
import type { LegendListRef } from '@legendapp/list/react-native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { SteadyList } from './steadyList';
import type { CollapsingListProps } from './types';

export function CollapsingList<Item>({ offset, restAt, ...props }: CollapsingListProps<Item>) {
  const list = useRef<LegendListRef>(null);
  const settle = useEffectEvent((y: number) => {
    const rest = restAt(y);
    // This scroll ends in a scrollend of its own, so restAt must give back a resting place
    // unchanged.
    if (rest !== y) void list.current?.scrollToOffset({ offset: rest, animated: true });
  });
  useEffect(() => {
    const scroller = list.current?.getScrollableNode() as HTMLElement | undefined;
    const rested = () => scroller && settle(scroller.scrollTop);
    scroller?.addEventListener('scrollend', rested);
    return () => scroller?.removeEventListener('scrollend', rested);
  }, []);
  return (
    <SteadyList
      {...props}
      ref={list}
      onScroll={({ nativeEvent }) => offset.set(nativeEvent.contentOffset.y)}
    />
  );
}
