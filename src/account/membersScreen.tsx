import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { LoadingRows } from '#/conversations/messages/loadingRows';
import type { Member } from '#/core/records/workspace';
import { plural } from '#/core/text/format';
import { useTypedText } from '#/core/typedText';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { goBack } from '#/shell/navigation';
import { IconButton } from '#/ui/controls/button';
import { SearchInput } from '#/ui/controls/input';
import { Hint } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { createStyles } from '#/ui/theme';
import { OwnerActions } from './members/ownerActions';
import { searchPeople } from './members/people';
import { PersonRow } from './members/personRow';

/** From so many people on, the list can be searched. */
const MANY = 8;

/** Everybody in the workspace, the reader first. */
export function MembersScreen() {
  const styles = useStyles();
  const { people, me, owner, name, ready } = useWorkspaceValue((workspace) => ({
    people: workspace.people,
    me: workspace.me,
    owner: workspace.me.role === 'owner',
    name: workspace.state.workspace.name,
    ready: workspace.state.ready,
  }));
  const [typed, setTyped] = useState('');
  const [managed, setManaged] = useState<Member>();
  const listed = [me, ...people.filter(({ id }) => id !== me.id)];
  const many = people.length >= MANY;
  const search = useTypedText(typed);
  const found = many ? searchPeople(listed, search, owner) : listed;

  return (
    <View style={styles.screen}>
      <NavBar
        title="People"
        sub={ready && `${plural(people.length, 'person', 'people')} in ${name}`}
        onBack={goBack}
        actions={<IconButton icon="user-plus" label="Invite people" onPress={() => router.push('/invite')} />}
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
          keyExtractor={({ id }) => id}
          estimatedItemSize={78}
          recycleItems
          renderItem={({ item, index }) => (
            <PersonRow person={item} divider={index > 0} byOwner={owner} onMore={setManaged} />
          )}
          ListEmptyComponent={<Hint style={styles.nobody}>{`Nobody matches “${search}”.`}</Hint>}
          style={styles.list}
          contentContainerStyle={styles.content}
        />
      ) : (
        <LoadingRows label="Loading people" face={40} />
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
