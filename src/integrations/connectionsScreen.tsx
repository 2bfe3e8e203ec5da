import { ScrollView, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useLoaded } from '#/core/loaded';
import type { ConnectionsOverview } from '#/core/records/integrations';
import { serverHas } from '#/core/server/features';
import { plural } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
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
import { ConnectionCard } from './connections/connectionCard';

export function ConnectionsScreen() {
  const offered = useWorkspaceValue((workspace) => serverHas(workspace, 'connections'));
  return offered ? <Connections /> : <NeedsNewerServer feature="connections" icon="plug-zap" />;
}

/** What agents can be given beyond their computers. */
function Connections() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const { value: overview, error, reload } = useLoaded('connections', useConnectionsApi().overview);
  const refreshControl = usePull(reload);
  const sub = overview?.canManage ? 'Set up once, granted to agents' : 'What your agents have';
  return (
    <View style={styles.screen}>
      <NavBar title="Connections" sub={overview && sub} onBack={goBack} />
      <ScrollView
        refreshControl={refreshControl}
        contentContainerStyle={[styles.content, { paddingBottom: insets.bottom + 24 }]}
      >
        {overview ? <Overview {...overview} reload={reload} /> : <NotLoaded error={error} />}
      </ScrollView>
    </View>
  );
}

interface OverviewProps extends ConnectionsOverview {
  reload: () => Promise<void>;
}

function Overview({ canManage, requests, connections, rooms, reload }: OverviewProps) {
  const styles = useStyles();
  return (
    <>
      {requests.length > 0 && (
        <Label style={styles.label}>{`${plural(requests.length, 'ask')} waiting for you`}</Label>
      )}
      {requests.map((request) => (
        <Ask key={request.id} request={request} reload={reload} />
      ))}
      {connections.length === 0 && (
        <Nothing
          icon="plug-zap"
          text={
            canManage
              ? "No connections yet. Add one on the desktop: it asks for the service's keys."
              : 'None of your agents has a workspace connection.'
          }
        />
      )}
      {connections.map((connection) => (
        <ConnectionCard
          key={connection.id}
          connection={connection}
          canManage={canManage}
          rooms={rooms}
          reload={reload}
        />
      ))}
      {canManage && (
        <Note icon="laptop" style={styles.note}>
          Adding or editing a connection is on the desktop: it asks for keys, which are saved and never shown
          again.
        </Note>
      )}
    </>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  content: { gap: 12, paddingTop: 16 },
  label: { marginTop: 0, marginBottom: 0, marginHorizontal: 18 },
  note: { marginHorizontal: 16 },
}));
