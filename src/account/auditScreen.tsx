/*
 * Shows the audit trail as a long list, with the pause card in its header for owners. AuditScreen
 * asks first whether the server offers the trail, and mounts Audit only then, so the loading hooks
 * don't run against a server without it. The trail and the pause state are loaded apart from each
 * other: a pull renews both, while a flip of the switch puts the server's answer in place and
 * renews the trail alone.
 */
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLoaded } from '#/core/loaded';
import type { WorkspacePause } from '#/core/records/account';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { AuditRow } from './audit/auditRow';
import { useAuditTrail } from './audit/auditTrail';
import { PauseBlock } from './audit/pauseBlock';

export function AuditScreen() {
  const offered = useWorkspaceValue((workspace) => serverHas(workspace, 'audit'));
  return offered ? <Audit /> : <NeedsNewerServer feature="audit" icon="shield-check" />;
}

function Audit() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { api, owner, pausable } = useWorkspaceValue((now) => ({
    api: now.api,
    owner: now.me.role === 'owner',
    pausable: serverHas(now, 'pause'),
  }));
  const { entries, more, error, reload, loadOlder } = useAuditTrail();
  // The key is a name only for an owner on a server that can pause, and null for everyone else.
  // The header draws the card once there is a value, so it also stays away until the state has
  // come.
  const pause = useLoaded(owner && pausable ? 'pause' : null, () => api.pauseState());
  const refreshControl = usePull(() => Promise.all([reload(), pause.reload()]));
  // The button for older entries has a busy state of its own, so a pull or the first load doesn't
  // make it look busy.
  const older = useBusy();

  // The answer is shown directly, without asking for the pause state a second time. PauseBlock
  // draws from this value, so leaving the call out would keep its switch where it was.
  const showPause = (state: WorkspacePause) => {
    pause.show(state);
    // Pausing is an entry of the list too.
    reload();
  };

  // The header tells the cases apart by whether entries exist. While they are undefined, the
  // spinner shows unless there is an error, and the hint stays hidden because undefined isn't 0.
  // An empty loaded list shows the hint. An error is drawn above entries that are already there
  // and doesn't replace them.
  return (
    <View style={styles.screen}>
      <NavBar
        title="Audit and pause"
        sub={owner ? 'The whole workspace' : 'What you did, and your own'}
        onBack={goBack}
      />
      <LongList
        data={entries ?? []}
        keyExtractor={({ id }) => id}
        estimatedItemSize={64}
        recycleItems
        renderItem={({ item, index }) => <AuditRow entry={item} divider={index > 0} />}
        ListHeaderComponent={
          <View style={styles.head}>
            <Text style={styles.intro}>
              {owner
                ? 'Who approved, shared, paused or took back what, in the whole workspace.'
                : "What you did, your requests, your agents' and your projects'."}{' '}
              Never what anyone asked or what an agent read.
            </Text>
            {owner && pause.value && <PauseBlock pause={pause.value} onChanged={showPause} />}
            <Label>Audit trail</Label>
            {error !== undefined && <ErrorLine style={styles.error}>{error}</ErrorLine>}
            {!entries && error === undefined && <Spinner size={16} />}
            {entries?.length === 0 && <Hint style={styles.nothing}>Nothing recorded yet.</Hint>}
          </View>
        }
        ListFooterComponent={
          more ? (
            <View style={styles.older}>
              <Button full variant="secondary" busy={older.busy} onPress={() => older.run(loadOlder)}>
                Older
              </Button>
            </View>
          ) : undefined
        }
        refreshControl={refreshControl}
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  list: { flex: 1 },
  head: { paddingTop: 14, paddingHorizontal: 16 },
  intro: { ...type.small, marginHorizontal: 2, color: c.textMuted },
  error: { marginTop: 0, marginBottom: 8 },
  nothing: { marginTop: 0 },
  older: { marginTop: 12, marginHorizontal: 16 },
}));
