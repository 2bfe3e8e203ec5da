/*
 * The usage screen of a workspace, shown only when its server offers the feature. Owners switch
 * between the whole workspace and their own requests; others see just their own. The scope worked
 * out here drives the subtitle, the switch and the view below.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { ScrollView } from '#/platform/scrollView';
import { Segmented } from '#/ui/controls/segmented';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { useTheme } from '#/ui/theme';
import { UsageView } from './usage/usageView';

export function UsageScreen() {
  const offered = useWorkspaceValue((workspace) => serverHas(workspace, 'usage'));
  return offered ? <Usage /> : <NeedsNewerServer feature="usage" icon="chart-column" />;
}

/**
 * Kept apart from the check above, so that none of its hooks run, and no report is loaded, on a
 * server without the feature.
 */
function Usage() {
  const { c } = useTheme();
  const insets = useSafeAreaInsets();
  const name = useWorkspaceValue(({ state }) => state.workspace.name);
  const isOwner = useWorkspaceValue(({ me }) => me.role === 'owner');
  const [chosen, setChosen] = useState<'workspace' | 'mine'>('workspace');
  // The role is applied on every render, so someone who stops being an owner falls back to "mine"
  // whatever was chosen. The scope is also the key of UsageView, so switching resets its range and
  // breakdown and closes an open sheet.
  const scope = isOwner ? chosen : 'mine';
  return (
    <View style={{ flex: 1, backgroundColor: c.surfaceRoom }}>
      <NavBar title="Usage" sub={scope === 'workspace' ? name : 'Your requests'} onBack={goBack} />
      <ScrollView contentContainerStyle={{ paddingBottom: insets.bottom + 32 }}>
        {isOwner && (
          <Segmented
            value={scope}
            options={[
              ['workspace', 'Workspace'],
              ['mine', 'Mine'],
            ]}
            onChange={setChosen}
            style={{ marginTop: 12 }}
          />
        )}
        <UsageView key={scope} scope={scope} />
      </ScrollView>
    </View>
  );
}
