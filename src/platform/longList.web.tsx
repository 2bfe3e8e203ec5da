import { SteadyList } from './steadyList';
import type { LongListProps } from './types';

/** Lays the list's parts out as a phone does: in plain blocks the margins of a text would not count. */
const column = { display: 'flex', flexDirection: 'column' } as const;

export function LongList<Item>({
  contentContainerStyle,
  keyboardDismissMode: _,
  holdsField: __,
  ...props
}: LongListProps<Item>) {
  return (
    <SteadyList
      recycleItems={false}
      {...props}
      ListHeaderComponentStyle={column}
      ListFooterComponentStyle={column}
      contentContainerStyle={{ ...column, ...contentContainerStyle }}
    />
  );
}
