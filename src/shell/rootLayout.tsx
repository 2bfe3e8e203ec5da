import { Stack } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { KeyboardProvider } from 'react-native-keyboard-controller';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { useSession } from '#/core/session/context';
import { SessionProvider } from '#/core/session/provider';
import { withTraces } from '#/platform/observe';
import { hideSplash, holdSplash } from '#/platform/splash';
import { StatusBarContent } from '#/platform/statusBar';
import { ThemeProvider, useTheme } from '#/ui/theme';

holdSplash();

function Root() {
  return (
    <GestureHandlerRootView style={styles.window}>
      <KeyboardProvider>
        <SafeAreaProvider>
          <ThemeProvider>
            <SessionProvider>
              <Frame />
            </SessionProvider>
          </ThemeProvider>
        </SafeAreaProvider>
      </KeyboardProvider>
    </GestureHandlerRootView>
  );
}

function Frame() {
  const { c, dark } = useTheme();
  const { status } = useSession();
  const loading = status === 'loading';

  useEffect(() => {
    if (!loading) hideSplash();
  }, [loading]);

  return (
    <>
      <StatusBarContent colour={dark ? 'light' : 'dark'} />
      <Stack
        screenOptions={{
          headerShown: false,
          contentStyle: { backgroundColor: c.surfaceRoom },
          animation: 'slide_from_right',
        }}
      >
        <Stack.Screen name="index" />
        <Stack.Screen name="(auth)" options={{ animation: 'fade' }} />
        <Stack.Screen name="(app)" options={{ animation: 'fade' }} />
        <Stack.Screen name="onboarding" options={{ animation: 'fade', gestureEnabled: false }} />
      </Stack>
    </>
  );
}

export const RootLayout = withTraces(Root);

const styles = StyleSheet.create({ window: { flex: 1 } });
