import { RefreshControl } from 'react-native';
import type { RefreshProps } from './types';

/** Pull to refresh: `<ScrollView refreshControl={<Refresh refreshing={…} onRefresh={…} />}>`. */
export function Refresh({ colour, ...props }: RefreshProps) {
  return <RefreshControl {...props} colors={colour ? [colour] : undefined} tintColor={colour} />;
}
