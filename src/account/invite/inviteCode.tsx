/*
 * Shows the workspace's invite code in large type, with one button to copy it and one to share it.
 * Copying takes the bare code, while sharing sends the whole message that invitation builds from
 * the server's address and the workspace. Both run through the same useBusy.
 */
import { Text, View } from 'react-native';
import { serverHost } from '#/core/server/address';
import { useWorkspaceValue } from '#/core/workspace/context';
import { copyText } from '#/platform/clipboard';
import { shareText } from '#/platform/share';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Hint } from '#/ui/controls/text';
import { createStyles } from '#/ui/theme';
import { useToast } from '#/ui/toast';
import { fonts } from '#/ui/tokens';
import { invitation } from './invitations';

/** The workspace's code, and the ways to pass it on. */
export function InviteCode() {
  const styles = useStyles();
  const toast = useToast();
  const workspace = useWorkspaceValue(({ state }) => state.workspace);
  const server = useWorkspaceValue(({ account }) => account.server);
  const { run } = useBusy();
  // A workspace without a code gives '' here, the same default that invitation uses, so the panel
  // and the shared message agree.
  const { inviteCode = '' } = workspace;

  // The toast waits for the clipboard, so a failed copy isn't reported as done.
  const copy = async () => {
    await copyText(inviteCode);
    toast.show('Invite code copied');
  };
  const share = () => shareText({ message: invitation(server, workspace) });

  return (
    <View>
      <View style={styles.panel}>
        <Text selectable style={styles.code}>
          {inviteCode}
        </Text>
      </View>
      <Hint style={styles.hint}>
        {`Teammates create an account on ${serverHost(server)}, then enter this code. Or send them the link.`}
      </Hint>
      <View style={styles.buttons}>
        <Button variant="secondary" icon="copy" onPress={() => run(copy)} style={styles.button}>
          Copy code
        </Button>
        <Button icon="share-2" onPress={() => run(share)} style={styles.button}>
          Share link
        </Button>
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  panel: { padding: 24, borderRadius: 18, backgroundColor: c.hallwayBg },
  code: { fontFamily: fonts.mono, fontSize: 30, letterSpacing: 4, textAlign: 'center', color: '#FFFFFF' },
  hint: { marginTop: 12, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 8, marginTop: 16 },
  // Their width is given: the usual padding would only cut the words on a narrow phone.
  button: { flex: 1, paddingHorizontal: 8 },
}));
