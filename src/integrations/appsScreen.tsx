import { useState } from 'react';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { goBack } from '#/shell/navigation';
import { SearchInput } from '#/ui/controls/input';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { NavBar } from '#/ui/navBar';
import { NeedsNewerServer } from '#/ui/newerServer';
import { useShortPull } from '#/ui/pull';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { AppRow } from './apps/appRow';
import { useApps } from './apps/apps';
import { shownApps } from './apps/shownApps';

/** With fewer, all are in view. */
const WORTH_SEARCHING = 5;

export function AppsScreen() {
  const hasApps = useWorkspaceValue((workspace) => serverHas(workspace, 'apps'));
  return hasApps ? <Apps /> : <NeedsNewerServer feature="apps" icon="app-window" />;
}

/** Every app that the member can open. */
function Apps() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { apps, error, refresh } = useApps();
  const [search, setSearch] = useState('');
  const refreshControl = useShortPull(refresh);
  const searchable = apps !== undefined && apps.length >= WORTH_SEARCHING;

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
        ListEmptyComponent={apps?.length ? undefined : <Nothing loaded={apps !== undefined} error={error} />}
        refreshControl={refreshControl}
        keyboardDismissMode="on-drag"
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
    </View>
  );
}

/** What stands in place of the apps: nothing was built yet, or nobody knows. */
function Nothing({ loaded, error }: { loaded: boolean; error: string | undefined }) {
  const { c } = useTheme();
  const styles = useStyles();
  if (error !== undefined) return <Hint style={[styles.nothing, styles.hint]}>{error}</Hint>;
  return (
    <View style={styles.nothing}>
      {loaded ? (
        <>
          <Icon name="app-window" size={28} color={c.textFaint} />
          <Text role="heading" style={styles.heading}>
            No apps yet
          </Text>
          <Hint style={styles.hint}>
            Ask an agent in a conversation to build a dashboard or tracker. It shows up here, and in that
            conversation.
          </Hint>
        </>
      ) : (
        <Spinner size={18} />
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  search: { paddingTop: 12, paddingBottom: 8, paddingHorizontal: 16 },
  list: { flex: 1 },
  nothing: { alignItems: 'center', gap: 8, marginTop: 0, paddingVertical: 56, paddingHorizontal: 32 },
  heading: { ...type.bodyLg, fontWeight: '600', color: c.textStrong },
  hint: { marginTop: 0, textAlign: 'center' },
}));
