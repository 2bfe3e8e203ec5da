import { NavigationContext } from 'expo-router/react-navigation';
import { type RefAttributes, use, useImperativeHandle, useRef } from 'react';
import type { NativeScrollEvent, NativeSyntheticEvent, ScrollView, ScrollViewProps } from 'react-native';

/**
 * Scrolls a page or a row back to its end when its content got shorter. A phone does so only for a page, and
 * only while it shows: a row, or a page below another screen, would go on showing an empty place.
 */
export function useScrollEnd<Scroller extends ScrollView>({
  ref,
  horizontal,
  pagingEnabled,
  onScroll,
  onContentSizeChange,
}: ScrollViewProps & RefAttributes<Scroller>) {
  const scroller = useRef<Scroller>(null);
  useImperativeHandle(ref, () => scroller.current as Scroller, []);
  const left = useRef<NativeScrollEvent>(null);
  // We ask whether the screen shows only when it matters. Otherwise the many rows of a conversation would be
  // drawn again for each screen that comes and goes.
  const screen = use(NavigationContext);
  return {
    ref: scroller,
    onScroll(event: NativeSyntheticEvent<NativeScrollEvent>) {
      left.current = event.nativeEvent;
      onScroll?.(event);
    },
    onContentSizeChange(width: number, height: number) {
      onContentSizeChange?.(width, height);
      // The component that draws pages side by side goes to the right one itself.
      if (pagingEnabled || (!horizontal && screen?.isFocused() !== false)) return;
      // The phone itself may have the new size only with the next frame.
      requestAnimationFrame(() => {
        if (!left.current) return;
        const { contentOffset, layoutMeasurement: box } = left.current;
        const { x, y } = contentOffset;
        // Even when told to stay where it is, the phone goes no further than the end of the content.
        if (horizontal ? x + box.width > width : y + box.height > height) {
          scroller.current?.scrollTo({ x, y, animated: false });
        }
      });
    },
  };
}
