import type { LegendListMetrics, LegendListRef } from '@legendapp/list/react-native';
import { type RefObject, useRef } from 'react';

/**
 * Keeps a list's rows under the finger when what stands above the first of them gets taller or smaller out of sight.
 * The library itself does that in browsers only. Answers the list's `onMetricsChange`. `above` is the list's padding.
 */
export function useSteadyHead(list: RefObject<LegendListRef | null>, above = 0) {
  const size = useRef(0);
  return ({ headerSize }: LegendListMetrics) => {
    const before = size.current;
    size.current = headerSize;
    // One that comes or goes as a whole belongs to another list, which begins at its top.
    if (before === 0 || headerSize === 0 || !list.current) return;
    if (list.current.getState().scroll < above + before) return;
    list.current.setVisibleContentAnchorOffset((offset) => offset + headerSize - before);
  };
}
