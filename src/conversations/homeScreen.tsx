/*
 * Puts the home screen together from a header, a list and a set of sheets. One piece of state says
 * which sheet is open: the header and the list set it, and the sheets both read and change it.
 * Header and list also share one scroll position. A link can open the workspace switcher through
 * the address.
 */
import { router, useIsFocused, useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { useWorkspaceValue } from '#/core/workspace/context';
import { useMarkInteractive } from '#/platform/observe';
import { StatusBarContent } from '#/platform/statusBar';
import { useTheme } from '#/ui/theme';
import { HomeHeader } from './home/homeHeader';
import { HomeList } from './home/homeList';
import { type HomeSheet, HomeSheets } from './home/homeSheets';

/** The workspace at a glance: rooms, messages and agents, live. */
export function HomeScreen() {
  const { c } = useTheme();
  const [sheet, setSheet] = useState<HomeSheet | null>(null);
  const scrollY = useSharedValue(0);
  const focused = useIsFocused();
  useMarkReady();

  const { workspaces } = useLocalSearchParams<{ workspaces?: string }>();
  useEffect(() => {
    // An absent or empty parameter leaves the sheet as it is.
    if (!workspaces) return;
    setSheet('workspaces');
    // Taken off the address, or coming back here would open the switcher again.
    router.replace('/home');
  }, [workspaces]);

  return (
    <View style={{ flex: 1, backgroundColor: c.surfaceRoom }}>
      {focused && <StatusBarContent colour="light" />}
      <HomeHeader scrollY={scrollY} onOpen={setSheet} />
      <HomeList scrollY={scrollY} onOpen={setSheet} />
      <HomeSheets sheet={sheet} onSheet={setSheet} />
    </View>
  );
}

function useMarkReady() {
  // The effect event lets the effect below call the newest callback without depending on it, so
  // only a change of ready runs that effect again.
  const markInteractive = useEffectEvent(useMarkInteractive());
  const ready = useWorkspaceValue(({ state }) => state.ready);
  useEffect(() => {
    if (ready) markInteractive();
  }, [ready]);
}
