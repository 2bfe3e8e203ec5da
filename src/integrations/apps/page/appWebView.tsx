import { View } from 'react-native';
import type { Loaded } from '#/core/loaded';
import type { AppLaunch } from '#/core/records/integrations';
import { Button } from '#/ui/controls/button';
import { Hint } from '#/ui/controls/text';
import { useTheme } from '#/ui/theme';
import { AppPage, type AppPageProps } from './appPage';
import { Opening, Panel } from './panels';

interface AppWebViewProps extends Omit<AppPageProps, 'launch'> {
  opening: Loaded<AppLaunch>;
}

/** The app at work, or what keeps it from that. */
export function AppWebView({ opening, ...app }: AppWebViewProps) {
  const { c } = useTheme();
  const { value: launch, error, loading, reload } = opening;
  if (launch) return <AppPage key={launch.url} launch={launch} {...app} />;
  if (error === undefined || loading) {
    return (
      <View style={{ flex: 1 }}>
        <Opening title={app.title} />
      </View>
    );
  }
  return (
    <Panel icon="circle-alert" colour={c.textFaint}>
      <Hint style={{ textAlign: 'center' }}>{error}</Hint>
      <Button variant="secondary" icon="refresh-cw" onPress={reload} style={{ alignSelf: 'center' }}>
        Try again
      </Button>
    </Panel>
  );
}
