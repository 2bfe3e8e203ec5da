import { useState } from 'react';
import { View } from 'react-native';
import { LongList } from '#/platform/longList';
import { Choice } from '#/ui/controls/choice';
import { SearchInput } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { Sheet, useSheet } from '#/ui/sheet';

export interface PickOption<Value extends string = string> {
  value: Value;
  label: string;
  detail?: string;
  disabled?: boolean;
}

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
  const many = list.options.length > FEW;
  return (
    <Sheet title={title} sub={sub} full={many} scroll={!many} onClose={onClose}>
      {many ? <LongPickList {...list} /> : <ShortPickList {...list} />}
    </Sheet>
  );
}

function ShortPickList<Value extends string>({ options, empty, ...picking }: PickListProps<Value>) {
  if (options.length === 0) return empty ? <Hint>{empty}</Hint> : null;
  return (
    <View role="radiogroup" style={{ gap: 8 }}>
      {options.map((option) => (
        <PickRow key={option.value} option={option} {...picking} />
      ))}
    </View>
  );
}

/** For a workspace's thousands of people too. */
function LongPickList<Value extends string>({ options, empty: _, ...picking }: PickListProps<Value>) {
  const [search, setSearch] = useState('');
  const part = search.trim().toLowerCase();
  const found = part ? options.filter(({ label }) => label.toLowerCase().includes(part)) : options;
  return (
    <View style={{ flex: 1, gap: 12 }}>
      <SearchInput placeholder="Search" autoCorrect={false} value={search} onChangeText={setSearch} />
      <LongList
        data={found}
        extraData={picking.value}
        keyExtractor={({ value }) => value}
        estimatedItemSize={58}
        renderItem={({ item }) => (
          <View style={{ paddingBottom: 8 }}>
            <PickRow option={item} {...picking} />
          </View>
        )}
        showsVerticalScrollIndicator={false}
        style={{ flex: 1 }}
      />
    </View>
  );
}

interface PickRowProps<Value extends string> extends Pick<PickListProps<Value>, 'value' | 'onPick'> {
  option: PickOption<Value>;
}

function PickRow<Value extends string>({ option, value, onPick }: PickRowProps<Value>) {
  const { close } = useSheet();
  return (
    <Choice
      on={option.value === value}
      label={option.label}
      detail={option.detail}
      disabled={option.disabled}
      onPress={() => close(() => onPick(option.value))}
    />
  );
}
