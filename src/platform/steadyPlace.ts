import type { LegendListMetrics, LegendListProps, LegendListRef } from '@legendapp/list/react-native';
import { type RefAttributes, useEffect, useImperativeHandle, useRef } from 'react';
import { type ScrollView, StyleSheet } from 'react-native';
import { useScreenFocused } from './screenFocused';

type SteadyProps<Item> = RefAttributes<LegendListRef> &
  Pick<LegendListProps<Item>, 'horizontal' | 'ListHeaderComponent' | 'contentContainerStyle'>;

/**
 * Keeps the rows of a list where they are being read: when the head above them changes its height out of sight, which
 * the library itself does in browsers only, and when anything changes below another screen, where the phone doesn't
 * follow the library.
 */
export function useSteadyPlace<Item>({
  ref,
  horizontal,
  ListHeaderComponent,
  contentContainerStyle,
}: SteadyProps<Item>) {
  const list = useRef<LegendListRef>(null);
  useImperativeHandle(ref, () => list.current as LegendListRef, []);
  const { paddingTop } = StyleSheet.flatten(contentContainerStyle) ?? {};
  const hasHead = Boolean(ListHeaderComponent);
  const head = useRef<number>(undefined);
  /** By how much the head has grown while another screen covered the list. */
  const missed = useRef(0);
  const covered = !useScreenFocused();

  useEffect(() => {
    if (!covered || horizontal) return;
    return () => {
      // With the next frame the phone has the list on its screen again.
      requestAnimationFrame(() => {
        const scroller = list.current?.getNativeScrollRef() as ScrollView | undefined;
        const offset = (list.current?.getState().scroll ?? 0) + missed.current;
        missed.current = 0;
        scroller?.scrollTo({ y: offset, animated: false });
      });
    };
  }, [covered, horizontal]);

  return {
    ref: list,
    onMetricsChange({ headerSize }: LegendListMetrics) {
      const before = head.current;
      // When the whole head comes or goes, this is another list, which begins at its top.
      head.current = hasHead ? headerSize : undefined;
      if (before === undefined || !hasHead || !list.current) return;
      const { scroll, scrollLength, contentLength } = list.current.getState();
      const offset = scroll + missed.current;
      if (offset <= 0 || offset < (Number(paddingTop) || 0) + before) return;
      const grown = headerSize - before;
      // If the list now ends before this offset, the phone itself goes back to the end.
      const back = Math.min(0, contentLength - scrollLength - offset);
      if (covered) missed.current += grown;
      else list.current.setVisibleContentAnchorOffset((anchor) => anchor + grown - back);
    },
  };
}
