/*
 * Offers what the person can do about their own GitHub sign-in, which depends on three things:
 * whether the workspace's app is ready, whether a link exists, and whether that link has a sign-in
 * behind it. Connecting, reconnecting and letting buttons act as the person all take the same
 * path, github.connect(false), while github.connect(true) asks to be identified only. Nothing is
 * kept here: each action ends in a reload, and the new link then arrives through mine and changes
 * the buttons.
 */
import { Text, View } from 'react-native';
import type { GithubLink } from '#/core/records/github';
import { Button } from '#/ui/controls/button';
import { Card } from '#/ui/controls/card';
import { Hint, Label } from '#/ui/controls/text';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import type { GithubCare } from './useGithub';

interface ConnectPanelProps {
  /** The person's own login, if it is known. */
  mine: GithubLink | undefined;
  /** The workspace's app lets people sign in. */
  ready: boolean;
  /**
   * Chooses the wording of the setup hint: an owner reads where to finish the setup, others that
   * an owner has to do it.
   */
  owner: boolean;
  github: GithubCare;
}

/** Signs the person in with GitHub, so that updates name them and buttons may act as them. */
export function ConnectPanel({ mine, ready, owner, github }: ConnectPanelProps) {
  const styles = useStyles();
  // Shared by everything that uses the same github object, so confirming somebody or turning the
  // posting switch disables these buttons too.
  const { busy } = github;
  // A link can exist without a sign-in, when an owner confirmed the login earlier, so mine alone
  // doesn't tell. Such a person sees "Reconnect" and can connect either way or disconnect. When
  // the app isn't ready, only "Disconnect" is left, and without a link the row of buttons is gone
  // altogether.
  const signedIn = Boolean(mine?.signedInAt);
  return (
    <>
      <Label style={styles.label}>Your GitHub</Label>
      <Card pad style={styles.card}>
        <Text style={styles.title}>
          {mine ? `@${mine.login}` : 'Not connected'}
          {mine && (
            <Text style={[styles.state, signedIn ? styles.good : styles.warning]}>
              {signedIn ? '  Connected' : '  Reconnect'}
            </Text>
          )}
        </Text>
        <Text style={styles.text}>{explanation(mine)}</Text>
        {!ready && (
          <Hint style={styles.hint}>
            {owner
              ? "The workspace's GitHub App needs one more step before people can connect: finish it on the desktop, in Settings › Workspace › GitHub."
              : "Connecting isn't ready yet: a workspace owner finishes setting up GitHub."}
          </Hint>
        )}
        {(ready || mine) && (
          <View style={styles.buttons}>
            {ready && !signedIn && (
              <Button size="sm" disabled={busy} onPress={() => github.connect(false)}>
                {mine ? 'Reconnect' : 'Connect GitHub'}
              </Button>
            )}
            {ready && signedIn && !mine?.actsAsSelf && (
              <Button size="sm" variant="secondary" disabled={busy} onPress={() => github.connect(false)}>
                Let buttons act as me
              </Button>
            )}
            {ready && signedIn && mine?.actsAsSelf && (
              <Button size="sm" variant="ghost" disabled={busy} onPress={github.stopActing}>
                Stop acting as me
              </Button>
            )}
            {mine && (
              <Button size="sm" variant="ghost" disabled={busy} onPress={github.disconnect}>
                Disconnect
              </Button>
            )}
          </View>
        )}
        {ready && !signedIn && (
          <Pressable
            role="button"
            disabled={busy}
            hitSlop={10}
            onPress={() => github.connect(true)}
            style={({ pressed }) => [styles.only, (pressed || busy) && styles.dimmed]}
          >
            <Text style={styles.link}>Connect to be identified only</Text>
          </Pressable>
        )}
      </Card>
    </>
  );
}

/**
 * Goes from no link, to a link without a sign-in, to a full one. The order matters, since each
 * later step relies on the earlier ones having returned.
 */
function explanation(mine: GithubLink | undefined): string {
  if (!mine) {
    return 'Connect once, so GitHub updates name you and tell you what concerns you, and their buttons act as you on GitHub.';
  }
  // Tested before actsAsSelf, so a link without a sign-in is asked to connect whatever that field
  // says.
  if (!mine.signedInAt) {
    return 'A workspace owner confirmed this login before connecting existed. Connect to keep it, and to let buttons act as you.';
  }
  // The first sentence holds for everyone signed in. Only the second depends on actsAsSelf: the
  // buttons use either the person's own permissions or the workspace's app.
  return `GitHub updates name you and tell you what concerns you. ${
    mine.actsAsSelf
      ? 'Their buttons act as you on GitHub, with your own permissions.'
      : "Their buttons act as the workspace's app."
  }`;
}

const useStyles = createStyles((c) => ({
  label: { marginHorizontal: 18 },
  card: { gap: 10 },
  title: { fontFamily: fonts.sans, fontSize: 16, lineHeight: 21, fontWeight: '600', color: c.textStrong },
  state: { ...type.small },
  good: { color: c.successText },
  warning: { color: c.warningText },
  text: { ...type.small, color: c.textMuted },
  hint: { marginTop: 0, marginHorizontal: 0 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  only: { alignSelf: 'flex-start' },
  dimmed: { opacity: 0.5 },
  link: { ...type.small, color: c.textLink, textDecorationLine: 'underline' },
}));
