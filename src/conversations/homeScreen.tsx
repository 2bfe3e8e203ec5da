import { router, useIsFocused, useLocalSearchParams } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';
import { serverHost } from '#/core/server/address';
import { serverHas } from '#/core/server/features';
import { useSession } from '#/core/session/context';
import { type ConnectionState, useWorkspaceValue } from '#/core/workspace/context';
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
    if (!workspaces) return;
    setSheet('workspaces');
    // Taken off the address, or coming back here would open the switcher again.
    router.replace('/home');
  }, [workspaces]);

  return (
    <View style={{ flex: 1, backgroundColor: c.surfaceRoom }}>
      {focused && <StatusBarContent colour="light" />}
      <Header scrollY={scrollY} onOpen={setSheet} />
      <HomeList scrollY={scrollY} onOpen={setSheet} />
      <HomeSheets sheet={sheet} onSheet={setSheet} />
    </View>
  );
}

function useMarkReady() {
  const markInteractive = useEffectEvent(useMarkInteractive());
  const ready = useWorkspaceValue(({ state }) => state.ready);
  useEffect(() => {
    if (ready) markInteractive();
  }, [ready]);
}

interface HeaderProps {
  scrollY: SharedValue<number>;
  onOpen: (sheet: HomeSheet) => void;
}

function Header({ scrollY, onOpen }: HeaderProps) {
  const { directory } = useSession();
  const { id, name, logoUrl, server, connection, retryNow, huddles } = useWorkspaceValue((workspace) => ({
    id: workspace.state.workspace.id,
    name: workspace.state.workspace.name,
    logoUrl: workspace.state.workspace.logoUrl,
    server: workspace.account.server,
    connection: workspace.connection,
    retryNow: workspace.retryNow,
    huddles: serverHas(workspace, 'scheduled-huddles') && Boolean(workspace.capabilities.huddles),
  }));
  const elsewhere = directory
    .flatMap(({ workspaces }) => workspaces)
    .reduce((sum, other) => (other.id === id ? sum : sum + other.mentions), 0);

  return (
    <HomeHeader
      scrollY={scrollY}
      name={name}
      logoUrl={logoUrl}
      elsewhere={elsewhere}
      connection={connection}
      connectionLine={connectionLine(connection, server)}
      onWorkspaces={() => onOpen('workspaces')}
      onSearch={() => onOpen('search')}
      onNew={() => onOpen('message')}
      onRetry={retryNow}
      huddles={huddles}
    />
  );
}

function connectionLine(connection: ConnectionState, server: string): string {
  if (connection === 'online') return `Live · ${serverHost(server)}`;
  return connection === 'connecting' ? 'Reconnecting…' : 'Offline · you can read, sending is paused';
}
