/*
 * Fills the screen while the session has no usable record. The session's `status` picks the view:
 * loading shows only the spinner, an error shows its reason with the buttons, and any other status
 * shows the spinner with the buttons. Trying again goes to the session's `retry`, signing out
 * through `useSignOut`.
 */
import { ActivityIndicator, Text, View } from 'react-native';
import { useSignOut } from '#/account/signOut';
import { useSession } from '#/core/session/context';
import { StatusBarContent } from '#/platform/statusBar';
import { useBackAction } from '#/ui/backAction';
import { Button } from '#/ui/controls/button';
import { createStyles, DarkColours, useTheme } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { useWayBack } from './wayBack';

/** Stands in until the person's own record is there, with a way out when it doesn't come. */
export function WaitingScreen() {
  const { c } = useTheme();
  const styles = useStyles();
  const { status, error, retry } = useSession();
  const { signingOut, askToSignOut } = useSignOut();
  const wayBack = useWayBack();
  // The back action is taken over only when there is a way back; otherwise the first argument is
  // false. The optional call is still needed, because the check in that argument doesn't narrow
  // the type inside the callback.
  useBackAction(wayBack !== undefined, () => wayBack?.());
  return (
    <View style={styles.page}>
      <StatusBarContent colour="light" />
      {status === 'error' ? (
        <>
          <Text role="heading" style={styles.title}>
            Can't reach your server.
          </Text>
          <Text style={styles.reason}>{error}</Text>
        </>
      ) : (
        <ActivityIndicator color={c.hallwayTextMuted} aria-label="Loading" />
      )}
      {/* A record that came without a member or a workspace would otherwise keep the person here for good. */}
      {status !== 'loading' && (
        <>
          <Button variant="agent" onPress={retry} style={styles.button}>
            Try again
          </Button>
          <DarkColours>
            <Button variant="ghost" busy={signingOut} onPress={askToSignOut} style={styles.button}>
              Sign out
            </Button>
          </DarkColours>
        </>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  page: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    padding: 32,
    backgroundColor: c.hallwayBg,
  },
  title: { ...serif(26), color: '#FFFFFF', textAlign: 'center' },
  reason: { ...type.small, color: c.hallwayTextMuted, textAlign: 'center', marginBottom: 8 },
  button: { alignSelf: 'center' },
}));
