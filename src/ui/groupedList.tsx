import type { ReactNode } from 'react';
import { LongList } from '#/platform/longList';
import type { LongListProps } from '#/platform/types';
import { GroupedRow } from './controls/lists';

type GroupedListProps<Item> = Omit<LongListProps<Item>, 'data' | 'renderItem' | 'children'> & {
  data: readonly Item[];
  renderRow: (item: Item) => ReactNode;
};

/** A long list whose rows stand together as one group. */
export function GroupedList<Item>({ data, extraData, renderRow, ...list }: GroupedListProps<Item>) {
  const last = data.length - 1;
  return (
    <LongList
      {...list}
      data={data}
      // A row is drawn again only when its item or one of these changes: it may no longer be the last row.
      extraData={[last, extraData]}
      renderItem={({ item, index }) => (
        <GroupedRow first={index === 0} last={index === last}>
          {renderRow(item)}
        </GroupedRow>
      )}
    />
  );
}
