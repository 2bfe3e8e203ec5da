/*
 * Lays out the account screen: a fixed title above a scrolling column of sections, with the
 * buttons for adding a server and signing out at the end. The sections take no props and fetch
 * what they show themselves. The screen itself holds only the sign-out state and the space for the
 * tab bar.
 */
import { View } from 'react-native';
import { ScrollView } from '#/platform/scrollView';
import { Button } from '#/ui/controls/button';
import { LargeTitle } from '#/ui/navBar';
import { openScreen } from '#/ui/navigation';
import { useTabBarClearance } from '#/ui/tabBar';
import { createStyles } from '#/ui/theme';
import { useSignOut } from './signOut';
import { DeviceSection } from './you/deviceSection';
import { Identity } from './you/identity';
import { NotificationsSection } from './you/notificationsSection';
import { PreferencesSection } from './you/preferencesSection';
import { WorkspaceSection } from './you/workspaceSection';

/** The person's account, their workspace and this phone. */
export function YouScreen() {
  const styles = useStyles();
  const { signingOut, askToSignOut } = useSignOut();
  // Merged in after the static content style, so the last button can be scrolled clear of the tab
  // bar.
  const paddingBottom = useTabBarClearance();
  return (
    <View style={styles.screen}>
      <LargeTitle title="You" />
      <ScrollView contentContainerStyle={[styles.content, { paddingBottom }]}>
        <Identity />
        <WorkspaceSection />
        <NotificationsSection />
        <PreferencesSection />
        <DeviceSection />
        <View style={styles.buttons}>
          <Button variant="secondary" full icon="server" onPress={() => openScreen('/server?add=1')}>
            Use another server
          </Button>
          <Button variant="danger" full icon="log-out" busy={signingOut} onPress={askToSignOut}>
            Sign out
          </Button>
        </View>
      </ScrollView>
    </View>
  );
}

/**
 * The content style sets no side padding, so the buttons bring their own margin.
 */
const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  content: { gap: 20, paddingTop: 4 },
  buttons: { gap: 10, marginHorizontal: 16 },
}));
