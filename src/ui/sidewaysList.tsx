import { type ReactElement, useState } from 'react';
import { View } from 'react-native';
import { LongList } from '#/platform/longList';
import { useWindowSize } from '#/platform/windowSize';

/** A sheet's own. */
const EDGE = 16;
const GAP = 8;

interface SidewaysListProps<Item> {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  /** The list begins at this one. Afterwards it stays where the finger left it. */
  isChosen: (item: Item) => boolean;
  /** What `draw` needs besides the item. */
  extraData: unknown;
  /** Of every item, for letters of the usual size. */
  height: number;
  width: number;
  draw: (item: Item) => ReactElement;
}

/** A row of a sheet that scrolls sideways out to its edges. There may be thousands of people or versions in it. */
export function SidewaysList<Item>({
  items,
  keyOf,
  isChosen,
  extraData,
  height: usual,
  width,
  draw,
}: SidewaysListProps<Item>) {
  const [start] = useState(() => items.findIndex(isChosen));
  const { fontScale } = useWindowSize();
  const height = Math.ceil(usual * Math.max(1, fontScale));
  return (
    <View style={{ height, marginHorizontal: -EDGE }}>
      <LongList
        horizontal
        data={items as Item[]}
        extraData={extraData}
        keyExtractor={keyOf}
        renderItem={({ item }) => <View style={{ height, paddingRight: GAP }}>{draw(item)}</View>}
        estimatedItemSize={width + GAP}
        initialScrollIndex={start > 0 ? { index: start, viewOffset: EDGE } : undefined}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={{ paddingLeft: EDGE, paddingRight: EDGE - GAP }}
        style={{ height }}
      />
    </View>
  );
}
