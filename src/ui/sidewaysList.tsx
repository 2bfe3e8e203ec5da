import type { LegendListRef } from '@legendapp/list/react-native';
import { type ReactElement, useRef, useState } from 'react';
import { View } from 'react-native';
import { LongList } from '#/platform/longList';
import type { PickOption } from './choices';
import { IconButton } from './controls/button';
import { useGrowth } from './growth';
import { PickSheet } from './pickSheet';

/** The side padding of a sheet. */
const EDGE = 16;
const GAP = 8;

/** With more items than these there is a search: scrolling to one would take long. */
const FEW = 12;

interface SidewaysListProps<Item> {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  /** The list begins at this one. Afterwards it stays where the finger left it. */
  isChosen: (item: Item) => boolean;
  /** Where there may be many: one of them can be looked for by its name. */
  search?: {
    title: string;
    wordsOf: (item: Item) => Pick<PickOption, 'label' | 'detail'>;
    onPick: (item: Item) => void;
  };
  /** What `draw` needs besides the item. */
  extraData: unknown;
  /** The height of every item, for letters of the usual size. */
  height: number;
  width: number;
  draw: (item: Item) => ReactElement;
}

/** A row of a sheet that scrolls sideways out to its edges. There may be thousands of people or versions in it. */
export function SidewaysList<Item>({
  items,
  keyOf,
  isChosen,
  search,
  extraData,
  height: usual,
  width,
  draw,
}: SidewaysListProps<Item>) {
  const list = useRef<LegendListRef>(null);
  const [searching, setSearching] = useState(false);
  const height = Math.ceil(usual * useGrowth());
  const searchable = search && items.length > FEW;
  // If the list were told to begin at an item, it would stay hidden until it got there, and the last items
  // would never come to its edge.
  const goTo = (index: number) => {
    if (index < 0) return;
    // In line with the fields above and below it.
    list.current?.scrollToIndex({ index, animated: false, viewOffset: searchable ? 0 : EDGE - GAP });
  };
  const pick = (key: string) => {
    const index = items.findIndex((item) => keyOf(item) === key);
    const item = items[index];
    if (item === undefined) return;
    search?.onPick(item);
    goTo(index);
  };
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', height, marginHorizontal: -EDGE }}>
      {searchable && (
        <View style={{ paddingLeft: EDGE - GAP }}>
          <IconButton icon="search" label={`Search ${search.title}`} onPress={() => setSearching(true)} />
        </View>
      )}
      <LongList
        ref={list}
        horizontal
        data={items as Item[]}
        extraData={extraData}
        keyExtractor={keyOf}
        renderItem={({ item, index }) => (
          // The space at the end belongs to the last item: a list that scrolls to an item ignores its own
          // padding.
          <View style={{ height, paddingLeft: GAP, paddingRight: index === items.length - 1 ? EDGE : 0 }}>
            {draw(item)}
          </View>
        )}
        estimatedItemSize={width + GAP}
        onLoad={() => goTo(items.findIndex(isChosen))}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={{ paddingLeft: searchable ? 0 : EDGE - GAP }}
        style={{ flex: 1, height }}
      />
      {search && searching && (
        <PickSheet
          title={search.title}
          value={items.filter(isChosen).map(keyOf)[0]}
          options={items.map((item) => ({ ...search.wordsOf(item), value: keyOf(item) }))}
          onPick={pick}
          onClose={() => setSearching(false)}
        />
      )}
    </View>
  );
}
