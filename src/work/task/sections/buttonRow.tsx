import type { ReactNode } from 'react';
import { View } from 'react-native';

/** Small buttons side by side, and below each other where they don't fit. */
export function ButtonRow({ children }: { children: ReactNode }) {
  return <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>{children}</View>;
}
