import { useEffect, useState } from 'react';
import { Text, View } from 'react-native';
import type { AppContext } from '#/content/cards/appContext';
import type { AppLaunch } from '#/core/records/integrations';
import { onAppEvent } from '#/core/workspace/buses';
import { useWorkspaceValue } from '#/core/workspace/context';
import { openAddress } from '#/platform/browser';
import { randomKey } from '#/platform/random';
import { isWebAddress } from '#/platform/safeAddress';
import { WebFrame } from '#/platform/webView';
import { Button } from '#/ui/controls/button';
import { useSettled } from '#/ui/steady';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useAppsApi } from '../apps';
import { isAppPage } from './address';
import { type Bridge, createBridge, type Surroundings } from './bridge';
import { Opening, Panel } from './panels';
import { appTheme } from './theme';

export interface AppPageProps {
  appId: string;
  title: string;
  launch: AppLaunch;
  /** The message that the app was opened from. */
  context?: AppContext;
  /** The page wants one of its records shown. */
  onOpenRecord?: (entity: string, id: string) => void;
  /** The page didn't load. */
  onFail: () => void;
}

/** The page of a launched app, which stays in the app's own folder. */
export function AppPage(props: AppPageProps) {
  const { title, launch } = props;
  const styles = useStyles();
  const [ready, setReady] = useState(false);
  const [refused, setRefused] = useState<string>();
  const settled = useSettled(`${ready} ${refused}`);
  const bridge = useBridge(props, () => setReady(true));

  if (refused !== undefined) return <Refused address={refused} back={() => setRefused(undefined)} />;

  const mayOpen = (address: string) => {
    if (isAppPage(address, launch.url)) return true;
    if (isWebAddress(address)) {
      bridge.reset();
      setRefused(address);
    }
    return false;
  };
  return (
    <View
      // Otherwise a phone would load the page anew when it begins to take touches.
      collapsable={false}
      // The second half of the double tap that brought the page was never meant for it. But a page that is still
      // loading can be used: one of its pictures may never come.
      style={[styles.page, { pointerEvents: settled ? 'auto' : 'none' }]}
    >
      <WebFrame
        ref={(frame) => bridge.connect(frame)}
        scripts
        source={{ uri: launch.url }}
        title={title}
        onNavigate={mayOpen}
        onLoadStart={bridge.reset}
        onLoadEnd={() => setReady(true)}
        onFail={props.onFail}
        onMessage={bridge.hear}
        style={styles.page}
      />
      {!ready && <Opening title={title} />}
    </View>
  );
}

function useBridge(
  { appId, title, launch, context, onOpenRecord }: AppPageProps,
  onStarted: () => void,
): Bridge {
  const api = useAppsApi();
  const { c, dark } = useTheme();
  const place = useWorkspaceValue(({ account, me }) => ({ apiBase: account.server, me }));
  const { id, displayName: name, handle } = place.me;
  const viewer = { id, name, handle };
  const now: Surroundings = {
    app: { id: appId, name: title },
    launch,
    apiBase: place.apiBase,
    viewer,
    theme: appTheme(c, dark),
    context,
  };

  const [bridge] = useState(() =>
    createBridge(now, {
      token: api.token,
      newSession: () => randomKey(16),
      onStarted,
      onOpenRecord,
    }),
  );

  useEffect(() => bridge.update(now));
  useEffect(() => onAppEvent(bridge.tellEvent), [bridge]);
  return bridge;
}

/** More than there is room for. A page can make an address so long that measuring it would hold up everything. */
const MOST_SHOWN = 1000;

/** Another site has no business with the app's data, but the person may want to read it. */
function Refused({ address, back }: { address: string; back: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Panel icon="shield-alert" colour={c.warningText}>
      <Text role="heading" style={styles.heading}>
        This app tried to open another page
      </Text>
      <Text numberOfLines={8} style={styles.words}>
        {`Pages outside the app can't use its data, so Wickloft kept it where it is. ${address.slice(0, MOST_SHOWN)}`}
      </Text>
      <Button variant="secondary" onPress={back} style={styles.button}>
        Back to the app
      </Button>
      <Button variant="ghost" icon="external-link" onPress={() => openAddress(address)} style={styles.button}>
        Open in the browser
      </Button>
    </Panel>
  );
}

const useStyles = createStyles((c) => ({
  page: { flex: 1, backgroundColor: c.surfaceRoom },
  heading: { ...type.bodyLg, fontWeight: '600', textAlign: 'center', color: c.textStrong },
  words: { ...type.small, textAlign: 'center', color: c.textMuted },
  button: { alignSelf: 'center' },
}));
