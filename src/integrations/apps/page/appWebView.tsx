import { useState } from 'react';
import { View } from 'react-native';
import type { Loaded } from '#/core/loaded';
import type { AppLaunch } from '#/core/records/integrations';
import { Button } from '#/ui/controls/button';
import { Hint } from '#/ui/controls/text';
import { useTheme } from '#/ui/theme';
import { AppPage, type AppPageProps } from './appPage';
import { Opening, Panel } from './panels';

interface AppWebViewProps extends Omit<AppPageProps, 'launch' | 'onFail'> {
  opening: Loaded<AppLaunch>;
}

/** The app at work, or what keeps it from that. */
export function AppWebView({ opening, ...app }: AppWebViewProps) {
  const { c } = useTheme();
  const { value: launch, error, loading, reload } = opening;
  /** The launch whose page didn't load. Its address may not hold any more, so the next try launches anew. */
  const [failed, setFailed] = useState<AppLaunch>();
  if (launch && launch !== failed) {
    return <AppPage key={launch.url} launch={launch} onFail={() => setFailed(launch)} {...app} />;
  }
  if (loading) {
    return (
      <View style={{ flex: 1 }}>
        <Opening title={app.title} />
      </View>
    );
  }
  return (
    <Panel icon="circle-alert" colour={c.textFaint}>
      <Hint style={{ textAlign: 'center' }}>{error ?? "The app's page didn't load."}</Hint>
      <Button variant="secondary" icon="refresh-cw" onPress={reload} style={{ alignSelf: 'center' }}>
        Try again
      </Button>
    </Panel>
  );
}
