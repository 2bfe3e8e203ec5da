import { Fragment, type ReactNode, useState } from 'react';
import { View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import type { Finder } from '#/core/text/finder';
import { useTypedText } from '#/core/typedText';
import { findMembers } from '#/core/workspace/findMembers';
import { SearchInput } from './controls/input';
import { Hint } from './controls/text';

interface SearchedListProps<Item> {
  items: readonly Item[];
  find: Finder<Item>;
  placeholder?: string;
  /** The words before the search when nothing was found: "No one called". */
  none?: string;
  /** Draws those that were found in a list that fills the rest. */
  children: (found: readonly Item[]) => ReactNode;
}

/** A list to pick from, of thousands too, with a search above it. For a sheet as high as the screen. */
export function SearchedList<Item>({
  items,
  find,
  placeholder = 'Search',
  none = 'Nothing matches',
  children,
}: SearchedListProps<Item>) {
  const [typed, setTyped] = useState('');
  const search = useTypedText(typed).trim();
  const found = search ? find(items, search.replace(/^[@#]/, '')) : items;
  return (
    <View style={{ flex: 1, gap: 12 }}>
      <SearchInput
        aria-label={placeholder}
        placeholder={placeholder}
        autoCorrect={false}
        autoCapitalize="none"
        value={typed}
        onChangeText={setTyped}
      />
      {search !== '' && found.length === 0 && <Hint>{`${none} “${search}”.`}</Hint>}
      {/* The key shows the results of each new search from the top. */}
      <Fragment key={search}>{children(found)}</Fragment>
    </View>
  );
}

interface SearchedPeopleProps {
  people: readonly Member[];
  children: (found: readonly Member[]) => ReactNode;
}

export function SearchedPeople({ people, children }: SearchedPeopleProps) {
  return (
    <SearchedList items={people} find={findMembers} placeholder="Find people" none="No one called">
      {children}
    </SearchedList>
  );
}
