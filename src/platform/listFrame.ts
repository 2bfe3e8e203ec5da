import type { LegendListRef } from '@legendapp/list/react-native';
import type { ScrollView, View } from 'react-native';

/** What the rows of a list are seen through. */
export function listFrame(list: LegendListRef | null): Pick<View, 'measureInWindow'> | undefined {
  return (list?.getNativeScrollRef() as ScrollView | undefined)?.getNativeScrollRef?.() ?? undefined;
}
