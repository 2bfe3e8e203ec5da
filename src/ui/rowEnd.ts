import { useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView } from 'react-native';

/**
 * For a `ScrollView` that goes sideways and whose content can get shorter. A phone would stay where the last of it
 * was, before an empty row:
 *
 *     <ScrollView horizontal {...useRowEnd()}>
 */
export function useRowEnd() {
  const row = useRef<ScrollView>(null);
  const last = useRef({ offset: 0, width: 0 });
  return {
    ref: row,
    // Each of them is told, the last one too.
    scrollEventThrottle: 16,
    onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
      last.current.offset = nativeEvent.contentOffset.x;
    },
    onContentSizeChange: (width: number) => {
      // Told to, it goes no further than its content.
      if (width < last.current.width) row.current?.scrollTo({ x: last.current.offset, animated: false });
      last.current.width = width;
    },
  };
}
