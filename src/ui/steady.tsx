import { Children, isValidElement, type ReactNode, useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from 'react-native';
import { ON_ITS_WAY_MS } from '#/platform/onItsWay';

/** Whether something has stayed as it is for long enough that a tap is meant for it; `order` says what stands where. */
export function useSettled(order: string, after = ON_ITS_WAY_MS): boolean {
  const [settled, setSettled] = useState<string>();
  useEffect(() => {
    const timer = setTimeout(setSettled, after, order);
    return () => clearTimeout(timer);
  }, [order, after]);
  return settled === order;
}

interface SteadyProps {
  /** The rows in their order, where they aren't the children themselves. */
  order?: string;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/**
 * Goes around rows or buttons that come and go, and decide something with one tap. For a moment after they
 * came or moved they take no tap: it was meant for what stood there before.
 */
export function Steady({ order, style, children }: SteadyProps) {
  // A row also moves up when the one above it gets smaller.
  const area = useRef(0);
  const [shrinks, setShrinks] = useState(0);
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const next = layout.width * layout.height;
    if (next < area.current) setShrinks((count) => count + 1);
    area.current = next;
  };
  const rows = order ?? Children.toArray(children).map((row) => isValidElement(row) && row.key);
  const settled = useSettled(`${shrinks} ${rows}`);
  return (
    <View
      // Otherwise a phone would leave this view out while it takes presses, and move its rows out and in
      // again with each change: the keyboard under a field among them would close.
      collapsable={false}
      onLayout={measure}
      // In a browser, 'auto' would take presses even while another one around it takes none.
      style={[style, !settled && { pointerEvents: 'none' }]}
    >
      {children}
    </View>
  );
}
