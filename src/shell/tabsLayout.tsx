/*
 * Lays out the tabs and feeds the tab bar its badge and its working sign. `TabsLayout` holds only
 * whether the quick ask sheet is open, which the bar's `onAsk` turns on.
 */
import { type BottomTabBarProps, Tabs } from 'expo-router/js-tabs';
import { useState } from 'react';
import { useOptionalInbox } from '#/activity/inbox';
import { useOwnerAsks } from '#/activity/ownerAsks';
import { QuickAskSheet } from '#/agents/quickAskSheet';
import { useWorkspaceValue } from '#/core/workspace/context';
import { CapsuleTabBar } from '#/ui/tabBar';
import { createTabSigns } from './tabSigns';

/** The four main screens, with the tab bar below them. */
export function TabsLayout() {
  const [asking, setAsking] = useState(false);
  return (
    <>
      <Tabs
        screenOptions={{ headerShown: false, sceneStyle: { backgroundColor: 'transparent' } }}
        tabBar={(props) => <WorkspaceTabBar {...props} onAsk={() => setAsking(true)} />}
      >
        <Tabs.Screen name="home" />
        <Tabs.Screen name="activity" />
        <Tabs.Screen name="agents" />
        <Tabs.Screen name="you" />
      </Tabs>
      {asking && <QuickAskSheet onClose={() => setAsking(false)} />}
    </>
  );
}

/** Reads the signs by itself, so that what happens in the workspace doesn't draw the screens again. */
function WorkspaceTabBar(props: BottomTabBarProps & { onAsk: () => void }) {
  const inbox = useOptionalInbox();
  const { waiting } = useOwnerAsks();
  // Passed uncalled, so React calls it once and the same counters serve later renders.
  const [signs] = useState(createTabSigns);
  // Computed even when there is an inbox, since hooks must run in the same order on each render.
  const withoutInbox = useWorkspaceValue(({ state }) => signs.activity(state));
  const working = useWorkspaceValue(({ state }) => signs.working(state));
  // With an inbox badge of 3 and 2 waiting asks the tab shows 5.
  const activity = inbox ? inbox.badge + waiting.length : withoutInbox;
  return <CapsuleTabBar {...props} badges={{ activity }} working={working} />;
}
