import type { LegendListRef } from '@legendapp/list/react-native';
import type { ScrollView, View } from 'react-native';

/** The view that frames a list: rows show only inside it. */
export function listFrame(list: LegendListRef | null): Pick<View, 'measureInWindow'> | undefined {
  return (list?.getNativeScrollRef() as ScrollView | undefined)?.getNativeScrollRef?.() ?? undefined;
}
