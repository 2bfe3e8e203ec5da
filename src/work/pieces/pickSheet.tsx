/*
 * Shows options in a sheet and hands back the one picked. A short list becomes a plain radio
 * group, a long one gets a search and a list that scrolls by itself. Both give onPick to the
 * sheet's close as a callback instead of calling it on the press, so closing comes first and the
 * caller can open something else in onPick.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { LongList } from '#/platform/longList';
import { Choice } from '#/ui/controls/choice';
import { SearchInput } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';
import { Choices, type PickOption } from './choices';

interface PickListProps<Value extends string> {
  value: NoInfer<Value> | null | undefined;
  options: readonly PickOption<Value>[];
  /** What to say when there is nothing to pick. */
  empty?: string;
  /** The sheet has gone by then. */
  onPick: (value: Value) => void;
}

interface PickSheetProps<Value extends string> extends PickListProps<Value> {
  title: string;
  sub?: string;
  onClose: () => void;
}

/** With more than these, a search and all the height help. */
const FEW = 8;

/** Picks one of several. */
export function PickSheet<Value extends string>({ title, sub, onClose, ...list }: PickSheetProps<Value>) {
  // Counts all options, not those a search has found, so the sheet keeps its shape while someone
  // types. With 8 it is false, with 9 true. The sheet's own scrolling is off for the long list,
  // which would otherwise sit in a second scroller.
  const many = list.options.length > FEW;
  return (
    <Sheet title={title} sub={sub} full={many} scroll={!many} onClose={onClose}>
      {many ? <LongPickList {...list} /> : <ShortPickList {...list} />}
    </Sheet>
  );
}

/**
 * Both lists are components of their own so that they call useSheet from inside the Sheet that
 * PickSheet renders.
 */
function ShortPickList<Value extends string>({ options, empty, value, onPick }: PickListProps<Value>) {
  const { close } = useSheet();
  // No options is never more than FEW, so this is the one place that has to deal with an empty
  // list.
  if (options.length === 0) return empty ? <Hint>{empty}</Hint> : null;
  return <Choices value={value} options={options} onPick={(picked) => close(() => onPick(picked))} />;
}

/** For a workspace's thousands of people too. */
function LongPickList<Value extends string>({ options, value, onPick }: PickListProps<Value>) {
  const { close } = useSheet();
  const [search, setSearch] = useState('');
  // Trimming makes a search of nothing but spaces count as none. Typing " BEN " looks for "ben"
  // and finds "Ruben" too, as any part of the label will do. Details aren't searched.
  const part = search.trim().toLowerCase();
  const found = part ? options.filter(({ label }) => label.toLowerCase().includes(part)) : options;
  return (
    <View style={{ flex: 1, gap: 12 }}>
      <SearchInput placeholder="Search" autoCorrect={false} value={search} onChangeText={setSearch} />
      <LongList
        data={found}
        extraData={value}
        keyExtractor={(option) => option.value}
        estimatedItemSize={58}
        renderItem={({ item }) => (
          <View style={{ paddingBottom: 8 }}>
            <Choice
              on={item.value === value}
              label={item.label}
              detail={item.detail}
              disabled={item.disabled}
              onPress={() => close(() => onPick(item.value))}
            />
          </View>
        )}
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
      />
    </View>
  );
}
