import { LegendList } from '@legendapp/list/react-native';
import type { LongListProps } from './types';

export function LongList<Item>(props: LongListProps<Item>) {
  return <LegendList {...props} />;
}
