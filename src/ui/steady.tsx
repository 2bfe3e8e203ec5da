import { Children, isValidElement, type ReactNode, useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from 'react-native';

/** How long a finger can have been on its way to what stood there before. */
const ON_ITS_WAY = 500;

/**
 * Rows or buttons that come and go, and decide something with one tap. When they have only just come or moved they
 * take none: it was meant for what stood there before.
 */
export function Steady({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  // A row also moves up when the one above it gets smaller.
  const area = useRef(0);
  const [shrinks, setShrinks] = useState(0);
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const next = layout.width * layout.height;
    if (next < area.current) setShrinks((count) => count + 1);
    area.current = next;
  };
  const rows = Children.toArray(children).map((row) => isValidElement(row) && row.key);
  const now = `${shrinks} ${rows}`;
  const [settled, setSettled] = useState<string>();
  useEffect(() => {
    const timer = setTimeout(() => setSettled(now), ON_ITS_WAY);
    return () => clearTimeout(timer);
  }, [now]);
  return (
    <View
      // A phone would leave it out while it takes presses, and move its rows out and in again with each change: the
      // keyboard under a field among them would close.
      collapsable={false}
      onLayout={measure}
      style={[style, { pointerEvents: settled === now ? 'auto' : 'none' }]}
    >
      {children}
    </View>
  );
}
