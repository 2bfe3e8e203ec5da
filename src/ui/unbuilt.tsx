/*
 * Shows the given name in the middle of an otherwise empty screen, with a way back where the tabs
 * don't surround it.
 */
import { router, useSegments } from 'expo-router';
import { Text, View } from 'react-native';
import { NavBar } from './navBar';
import { useTheme } from './theme';
import { type } from './tokens';

/** Stands where a screen's route is already reachable but the screen isn't written yet. */
export function Unbuilt({ name }: { name: string }) {
  const { c } = useTheme();
  // A route under `(tabs)` gets no bar. Elsewhere the bar leads to `/home` when there is no
  // history to go back to.
  const segments: string[] = useSegments();
  return (
    <View style={{ flex: 1, backgroundColor: c.surfaceRoom }}>
      {!segments.includes('(tabs)') && (
        <NavBar onBack={() => (router.canGoBack() ? router.back() : router.replace('/home'))} />
      )}
      <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
        <Text style={[type.body, { color: c.textMuted }]}>{name}</Text>
      </View>
    </View>
  );
}
