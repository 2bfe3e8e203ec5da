/*
 * Shows the apps that a member can open, with a search once there are enough of them. `AppsScreen`
 * first asks whether the server has apps at all, and only then mounts `Apps`, which loads them.
 * The loaded list and the typed search go through `shownApps` on each render, so no filtered copy
 * is kept in state.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { SearchInput } from '#/ui/controls/input';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { useShortPull } from '#/ui/pull';
import { Nothing, NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';
import { AppRow } from './apps/appRow';
import { useApps } from './apps/apps';
import { shownApps } from './apps/shownApps';

/** With fewer, all are in view. */
const WORTH_SEARCHING = 5;

export function AppsScreen() {
  const hasApps = useWorkspaceValue((workspace) => serverHas(workspace, 'apps'));
  // The choice is made outside `Apps` so that its hooks, `useApps` among them, don't run for a
  // server without the feature.
  return hasApps ? <Apps /> : <NeedsNewerServer feature="apps" icon="app-window" />;
}

/** Every app that the member can open. */
function Apps() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { apps, error, refresh } = useApps();
  const [search, setSearch] = useState('');
  const refreshControl = useShortPull(refresh);
  // Also decides whether `search` counts. If five apps become four while something is typed, the
  // field disappears and all four are shown, instead of being filtered by a text that nobody can
  // see or clear.
  const searchable = apps !== undefined && apps.length >= WORTH_SEARCHING;

  // An empty list has three meanings: no apps and no error shows the invitation, a search without
  // hits leaves the space blank, and anything else counts as not loaded.
  return (
    <View style={styles.screen}>
      <NavBar title="Apps" sub={apps && `${apps.length} you can open`} onBack={goBack} />
      {searchable && (
        <View style={styles.search}>
          <SearchInput
            value={search}
            onChangeText={setSearch}
            placeholder="Search apps"
            aria-label="Search apps"
            autoCorrect={false}
          />
        </View>
      )}
      <LongList
        data={shownApps(apps ?? [], searchable ? search : '')}
        keyExtractor={({ id }) => id}
        estimatedItemSize={88}
        renderItem={({ item }) => <AppRow app={item} />}
        ListEmptyComponent={
          apps?.length === 0 && error === undefined ? (
            <Nothing
              icon="app-window"
              title="No apps yet"
              text="Ask an agent in a conversation to build a dashboard or tracker. It shows up here, and in that conversation."
            />
          ) : apps?.length ? undefined : (
            <NotLoaded error={error} />
          )
        }
        refreshControl={refreshControl}
        keyboardDismissMode="on-drag"
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  search: { paddingTop: 12, paddingBottom: 8, paddingHorizontal: 16 },
  list: { flex: 1 },
}));
