import type { MouseEvent } from 'react';
import { View, type ViewProps } from 'react-native';

export function KeepsFocus(props: ViewProps) {
  const hold = { onMouseDown: (event: MouseEvent) => event.preventDefault() };
  return <View {...props} {...hold} />;
}
