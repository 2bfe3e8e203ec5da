import { View } from 'react-native';
import type { ArrowKeysProps } from './types';

/** A group of buttons that arrow keys move through. The phone finds the way among them by itself. */
export function ArrowKeys({ style, children }: ArrowKeysProps) {
  return <View style={style}>{children}</View>;
}
