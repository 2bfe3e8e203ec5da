import { Children, isValidElement, type ReactNode, useEffect, useState } from 'react';
import { type StyleProp, View, type ViewStyle } from 'react-native';

/** How long a finger can have been on its way to what stood there before. */
const ON_ITS_WAY = 500;

/**
 * Rows or buttons that come and go, and decide something with one tap. When they have only just come or moved they
 * take none: it was meant for what stood there before.
 */
export function Steady({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  // A row also moves when the one above it changes its height.
  const [layouts, setLayouts] = useState(0);
  const rows = Children.toArray(children).map((row) => isValidElement(row) && row.key);
  const now = `${layouts} ${rows}`;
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
      onLayout={() => setLayouts((count) => count + 1)}
      style={[style, { pointerEvents: settled === now ? 'auto' : 'none' }]}
    >
      {children}
    </View>
  );
}
