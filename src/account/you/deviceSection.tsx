/*
 * Shows the server this app is connected to, with a dot for the connection, then the app's own
 * version and the row for updates. The app's line is put together once, when the module loads,
 * because nothing in it depends on the workspace. The server's line follows the workspace as it
 * changes.
 */
import { Text, View } from 'react-native';
import { PLATFORM_NAME } from '#/core/build';
import { serverHost } from '#/core/server/address';
import { useWorkspaceValue } from '#/core/workspace/context';
import { appVersion, nativeBuild } from '#/platform/device';
import { KeyValues } from '#/ui/controls/card';
import { Dot } from '#/ui/controls/marks';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { Section } from './section';
import { UpdatesRow } from './updatesRow';

/**
 * With version 1.2, build 34 and the platform iOS this gives "Wickloft 1.2 · build 34 · iOS".
 * Without version and build it is "Wickloft · iOS": trim takes off the space left behind by the
 * version, and filter drops the empty part before the dots are put in.
 */
const APP = [`Wickloft ${appVersion ?? ''}`.trim(), nativeBuild && `build ${nativeBuild}`, PLATFORM_NAME]
  .filter(Boolean)
  .join(' · ');

/** Which server this phone talks to, and with which app. */
export function DeviceSection() {
  const styles = useStyles();
  return (
    <Section title="This device">
      <View style={styles.facts}>
        <KeyValues
          rows={[
            ['Server', <Server key="server" />],
            ['App', APP],
          ]}
        />
      </View>
      <UpdatesRow />
    </Section>
  );
}

/**
 * A component of its own, so that a change of connection draws only this line again and not the
 * whole section.
 */
function Server() {
  const styles = useStyles();
  const server = useWorkspaceValue(({ account }) => account.server);
  // Any state of the connection other than 'online' shows the dot as off.
  const online = useWorkspaceValue(({ connection }) => connection === 'online');
  return (
    <View style={styles.server}>
      <Dot status={online ? 'on' : 'off'} />
      <Text numberOfLines={1} style={styles.address}>
        {serverHost(server)}
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  facts: { paddingVertical: 14, paddingHorizontal: 16 },
  server: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  address: { flexShrink: 1, fontFamily: fonts.sans, fontSize: 14, color: c.textBody },
}));
