/*
 * Shows the people of a workspace in a searchable list, with the owner's sheet over it. The typed
 * text passes through `useTypedText` to `listedIds`, whose ids feed the `LongList`, and each
 * `PersonRow` looks up its own person. A row's extra button puts its member in `managed`, which
 * mounts `OwnerActions`; closing the sheet clears it again. Until the workspace is ready, loading
 * rows take the list's place.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { plural } from '#/core/text/format';
import { useTypedText } from '#/core/typedText';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { IconButton } from '#/ui/controls/button';
import { SearchInput } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { LoadingRows } from '#/ui/loadingRows';
import { NavBar } from '#/ui/navBar';
import { goBack, openScreen } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { OwnerActions } from './members/ownerActions';
import { listedIds } from './members/people';
import { PersonRow } from './members/personRow';

/** From so many people on, the list can be searched. */
const MANY = 8;

/** Everybody in the workspace, the reader first. */
export function MembersScreen() {
  const styles = useStyles();
  const { count, owner, name, ready } = useWorkspaceValue((workspace) => ({
    count: workspace.people.length,
    owner: workspace.me.role === 'owner',
    name: workspace.state.workspace.name,
    ready: workspace.state.ready,
  }));
  const [typed, setTyped] = useState('');
  // Holds the member rather than an id, so the sheet keeps the name and role it was opened with
  // while the list goes on changing.
  const [managed, setManaged] = useState<Member>();
  // With 7 people there is no search field, with 8 there is. Below the limit the search counts as
  // empty, or text typed earlier would go on hiding people with no field left to clear it.
  const many = count >= MANY;
  // The field shows `typed`, while the list and its empty hint use `search`, so the hint quotes
  // the words that the list was really searched for.
  const search = useTypedText(typed);
  // Only their ids: news about one of thousands draws one row again, and leaves the list alone.
  const found = useWorkspaceValue(({ people, me }) => listedIds(people, me, many ? search : ''));

  // `extraData` makes the rows follow a change of the reader's role, which can leave the ids as
  // they are. `recycleItems` reuses a row for another id, so state kept inside `PersonRow` could
  // turn up beside the wrong person.
  return (
    <View style={styles.screen}>
      <NavBar
        title="People"
        sub={ready && `${plural(count, 'person', 'people')} in ${name}`}
        onBack={goBack}
        actions={<IconButton icon="user-plus" label="Invite people" onPress={() => openScreen('/invite')} />}
      />
      {many && (
        <View style={styles.search}>
          <SearchInput
            value={typed}
            onChangeText={setTyped}
            autoCapitalize="none"
            autoCorrect={false}
            placeholder="Search by name, what they do or @handle"
            aria-label="Search members"
          />
        </View>
      )}
      {ready ? (
        <LongList
          data={found}
          extraData={owner}
          keyExtractor={(id) => id}
          estimatedItemSize={78}
          recycleItems
          renderItem={({ item, index }) => (
            <PersonRow id={item} divider={index > 0} byOwner={owner} onMore={setManaged} />
          )}
          ListEmptyComponent={<Hint style={styles.nobody}>{`Nobody matches “${search}”.`}</Hint>}
          style={styles.list}
          contentContainerStyle={styles.content}
        />
      ) : (
        <View>
          <LoadingRows label="Loading people" face={40} />
        </View>
      )}
      {managed && <OwnerActions person={managed} onClose={() => setManaged(undefined)} />}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  search: { paddingTop: 12, paddingHorizontal: 16, paddingBottom: 4 },
  list: { flex: 1 },
  content: { paddingTop: 4, paddingBottom: 32 },
  nobody: { paddingHorizontal: 16, paddingTop: 12 },
}));
