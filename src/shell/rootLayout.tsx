/*
 * Builds the root of the app: the providers, the navigation stack and the work that belongs to no
 * single screen. Root nests the providers, and Frame stands inside them because it reads the
 * theme, the session and the toasts. Frame reacts to changes in the session and in the update's
 * state, with toasts, the splash screen and the update sheet. Four calls run when the module is
 * loaded, before any component renders.
 */
import { Stack } from 'expo-router';
import { useEffect, useRef } from 'react';
import { StyleSheet } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { KeyboardProvider } from 'react-native-keyboard-controller';
import { useOnChange } from '#/core/onChange';
import { startTelemetry, withCrashReports } from '#/core/reports/telemetry';
import { serverHost } from '#/core/server/address';
import { callAfter } from '#/core/server/request';
import { type LeftPlace, useSession } from '#/core/session/context';
import { SessionProvider } from '#/core/session/provider';
import { useApkUpdateChecks } from '#/core/updates/checks';
import { offerUpdateSheet, openUpdateSheet, useApkUpdate } from '#/core/updates/store';
import { deleteLeftovers } from '#/platform/files';
import { firstFrame } from '#/platform/frame';
import { forgetKeyboard } from '#/platform/keyboard';
import { withTraces } from '#/platform/observe';
import { SafeEdges } from '#/platform/safeEdges';
import { hideSplash, holdSplash } from '#/platform/splash';
import { StatusBarContent } from '#/platform/statusBar';
import { restartInOtherZone } from '#/platform/zoneChange';
import { useScreensFollowed } from '#/ui/navigation';
import { noteTouch } from '#/ui/pressable';
import { ThemeProvider, useTheme } from '#/ui/theme';
import { ToastProvider, useToast } from '#/ui/toast';
import { CrashScreen } from './crash/crashScreen';
import { usePushFarewell } from './push/farewell';
import { useUpdateReady } from './updates/updateReady';
import { UpdateSheet } from './updates/updateSheet';

// Held here and not in an effect, because an effect would run only after the first render. Frame
// lets go of it once the session is no longer loading.
holdSplash();
deleteLeftovers();
startTelemetry();
callAfter(firstFrame);

/**
 * The order matters to Frame: moved outside the session, theme or toast provider, it would lose
 * what its hooks read.
 */
function Root() {
  return (
    <CrashScreen>
      <GestureHandlerRootView onTouchStart={noteTouch} style={styles.window}>
        <KeyboardProvider>
          <SafeEdges>
            <ThemeProvider>
              <SessionProvider>
                <ToastProvider>
                  <Frame />
                </ToastProvider>
              </SessionProvider>
            </ThemeProvider>
          </SafeEdges>
        </KeyboardProvider>
      </GestureHandlerRootView>
    </CrashScreen>
  );
}

function Frame() {
  const { c, dark } = useTheme();
  const { status, account, left } = useSession();
  const toast = useToast();
  const loading = status === 'loading';
  // Holds the function that toast.show returns, so that the toast about signing in again can be
  // taken down early. It stays undefined until such a toast has been shown.
  const hideWayBack = useRef<() => void>(undefined);

  useOnChange(left, () => {
    if (!left) return;
    // `next` is there only after a sign-out from a server. For a lost workspace it is undefined,
    // join turns that into an empty text, and trim removes the space that is left at the end.
    const [what, next] = whyLeft(left);
    const look = { icon: 'triangle-alert', duration: 8000 } as const;
    // With a title the toast stands at the top. Further down it would cover the button to sign in with.
    if (next && !account) hideWayBack.current = toast.show(next, { ...look, title: what });
    else toast.show([what, next].join(' ').trim(), look);
  });
  // That toast covers the workspace's name, and has no use once somebody has signed in.
  useOnChange(account, () => account && hideWayBack.current?.());

  // React gets these two functions as the effects themselves, so a function that one of them
  // returns would run as its cleanup. The empty lists keep them to the mount.
  useEffect(forgetKeyboard, []);
  useEffect(restartInOtherZone, []);
  useScreensFollowed();
  usePushFarewell();
  useUpdateReady();
  useApkUpdateChecks();
  const update = useApkUpdate();
  // Runs for each new value of `update`. An available release is handed over with the offer, a
  // failed installation opens the sheet without one, and other phases do nothing.
  useEffect(() => {
    if (update.phase === 'available') offerUpdateSheet(update.release);
    if (update.phase === 'notInstalled') openUpdateSheet();
  }, [update]);

  // Any status other than "loading" will do, so the splash also goes when nobody is signed in.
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
      <UpdateSheet />
    </>
  );
}

/** Tells people why they suddenly see another team's workspace, or the sign-in. */
function whyLeft({ server, workspace }: LeftPlace): [what: string, next?: string] {
  // Undefined and null differ here: undefined means that the whole server was left, while null is
  // a workspace without a known name and reads as "that workspace".
  if (workspace === undefined) {
    return [`${serverHost(server)} signed you out.`, 'Sign in there again to go back.'];
  }
  return [`You were removed from ${workspace ?? 'that workspace'}, or it was deleted.`];
}

/**
 * withCrashReports wraps Root first, and withTraces wraps the result.
 */
export const RootLayout = withTraces(withCrashReports(Root));

const styles = StyleSheet.create({ window: { flex: 1 } });
