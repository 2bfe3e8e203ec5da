import { View } from 'react-native';
import { createFinder } from '#/core/text/finder';
import { LongList } from '#/platform/longList';
import { Choices, isPicked, type Picked, type PickOption } from './choices';
import { Button } from './controls/button';
import { Choice } from './controls/choice';
import { Hint } from './controls/text';
import { SearchedList } from './searchedList';
import { Sheet, useSheet } from './sheet';

interface PickListProps<Value extends string> {
  value: Picked<NoInfer<Value>>;
  options: readonly PickOption<Value>[];
  /** What to say when there is nothing to pick. */
  empty?: string;
  /**
   * Called once the sheet has gone. Where several can be picked, the sheet stays until the person is done.
   */
  onPick: (value: Value) => void;
}

interface PickSheetProps<Value extends string> extends PickListProps<Value> {
  title: string;
  sub?: string;
  onClose: () => void;
}

/** With more than these, a search and all the height help. */
const FEW = 8;

const findOptions = createFinder<PickOption>(({ label, detail }) => [label, detail]);

/** Picks among what there is: a few choices, or a workspace's thousands of people. */
export function PickSheet<Value extends string>({ title, sub, onClose, ...list }: PickSheetProps<Value>) {
  const many = list.options.length > FEW;
  return (
    <Sheet
      title={title}
      sub={sub}
      full={many}
      scroll={!many}
      foot={Array.isArray(list.value) ? <Done /> : undefined}
      onClose={onClose}
    >
      <PickList {...list} many={many} />
    </Sheet>
  );
}

function PickList<Value extends string>({
  options,
  empty,
  value,
  onPick,
  many,
}: PickListProps<Value> & { many: boolean }) {
  const { close } = useSheet();
  const several = Array.isArray(value);
  const pick = (picked: Value) => (several ? onPick(picked) : close(() => onPick(picked)));
  if (options.length === 0) return empty ? <Hint>{empty}</Hint> : null;
  if (!many) return <Choices value={value} options={options} onPick={pick} />;
  return (
    <SearchedList items={options} find={findOptions}>
      {(found) => (
        <LongList
          data={found as PickOption<Value>[]}
          extraData={value}
          keyExtractor={(option) => option.value}
          estimatedItemSize={58}
          renderItem={({ item: { value: id, ...words } }) => (
            <View style={{ paddingBottom: 8 }}>
              <Choice {...words} checkbox={several} on={isPicked(value, id)} onPress={() => pick(id)} />
            </View>
          )}
          showsVerticalScrollIndicator={false}
          style={{ flex: 1 }}
        />
      )}
    </SearchedList>
  );
}

/** Ends a sheet in which several can be picked. */
export function Done() {
  const { close } = useSheet();
  return (
    <Button full onPress={() => close()}>
      Done
    </Button>
  );
}
