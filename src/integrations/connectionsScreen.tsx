import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLoaded } from '#/core/loaded';
import type { Connection, ConnectionsOverview } from '#/core/records/integrations';
import { serverHas } from '#/core/server/features';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Note } from '#/ui/controls/card';
import { Label } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { usePull } from '#/ui/pull';
import { Nothing, NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';
import { useConnectionsApi } from './connections/api';
import { Ask } from './connections/ask';
import { CardEnd, CardStart } from './connections/connectionCard';
import { type Entry, entriesOf } from './connections/entries';
import { Grant } from './connections/grant';
import { GrantSheet } from './connections/grantSheet';
import { useChanges } from './connections/useChanges';

export function ConnectionsScreen() {
  // Decided before the inner component mounts, so a server that doesn't offer connections isn't
  // asked for them.
  const offered = useWorkspaceValue((workspace) => serverHas(workspace, 'connections'));
  return offered ? <Connections /> : <NeedsNewerServer feature="connections" icon="plug-zap" />;
}

/** What agents can be given beyond their computers. */
function Connections() {
  const styles = useStyles();
  // A loaded overview takes precedence: the error is used only while there is no value to show.
  const { value: overview, error, reload } = useLoaded('connections', useConnectionsApi().overview);
  // Without an overview this would already give the wording for members who can't manage, so the
  // nav bar gets it only once there is one.
  const sub = overview?.canManage ? 'Set up once, granted to agents' : 'What your agents have';
  return (
    <View style={styles.screen}>
      <NavBar title="Connections" sub={overview && sub} onBack={goBack} />
      {overview ? <Overview overview={overview} reload={reload} /> : <NotLoaded error={error} />}
    </View>
  );
}

interface OverviewProps {
  overview: ConnectionsOverview;
  reload: () => Promise<void>;
}

function Overview({ overview, reload }: OverviewProps) {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const refreshControl = usePull(reload);
  // Called once for the whole list, so all rows share one busy set and each looks up its own id in
  // it.
  const { busy, decide, toggle, revoke, askToRemove } = useChanges(reload);
  // The connection as it was when its grant button was pressed. The sheet gets the record with the
  // same id from the newest overview, so its candidates follow a reload, and falls back to this
  // copy if the connection has disappeared.
  const [granting, setGranting] = useState<Connection>();
  const { canManage, connections, rooms } = overview;

  // For ask, start, grant and end the entry's id is the same partId that useChanges marks as busy.
  // Changing how a part is named on one side only would leave its controls without their busy
  // state.
  const draw = (entry: Entry) => {
    switch (entry.kind) {
      case 'asks':
        return <Label style={styles.label}>{`${plural(entry.count, 'ask')} waiting for you`}</Label>;
      case 'ask':
        return <Ask request={entry.request} busy={busy.has(entry.id)} onDecide={decide} />;
      case 'none':
        return (
          <Nothing
            icon="plug-zap"
            text={
              canManage
                ? "No connections yet. Add one on the desktop: it asks for the service's keys."
                : 'None of your agents has a workspace connection.'
            }
          />
        );
      case 'start':
        return (
          <CardStart
            connection={entry.connection}
            canManage={canManage}
            busy={busy.has(entry.id)}
            onToggle={toggle}
          />
        );
      case 'grant':
        // Leaving the handler out is what hides the button from members who can't manage.
        return (
          <Grant
            connection={entry.connection}
            grant={entry.grant}
            busy={busy.has(entry.id)}
            onRevoke={canManage ? revoke : undefined}
          />
        );
      // Start and end have ids of their own, such as c1/start and c1/end, so switching a
      // connection doesn't show its remove button as busy.
      case 'end':
        return (
          <CardEnd
            connection={entry.connection}
            canManage={canManage}
            busy={busy.has(entry.id)}
            onGrant={setGranting}
            onRemove={askToRemove}
          />
        );
      // Added by entriesOf as the last entry, and only for members who can manage.
      case 'note':
        return (
          <Note icon="laptop" style={styles.note}>
            Adding or editing a connection is on the desktop: it asks for keys, which are saved and never
            shown again.
          </Note>
        );
    }
  };
  // Rows use busy and canManage besides their own entry, which is why the list gets both as
  // extraData.
  return (
    <>
      <LongList
        data={entriesOf(overview)}
        extraData={[busy, canManage]}
        keyExtractor={({ id }) => id}
        getItemType={({ kind }) => kind}
        estimatedItemSize={60}
        renderItem={({ item }) => draw(item)}
        refreshControl={refreshControl}
        style={styles.list}
        contentContainerStyle={{ paddingTop: 16, paddingBottom: insets.bottom + 24 }}
      />
      {granting && (
        <GrantSheet
          connection={connections.find(({ id }) => id === granting.id) ?? granting}
          rooms={rooms}
          onGranted={reload}
          onClose={() => setGranting(undefined)}
        />
      )}
    </>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  list: { flex: 1 },
  label: { marginTop: 0, marginBottom: 12, marginHorizontal: 18 },
  note: { marginHorizontal: 16 },
}));
