/*
 * Tells how GitHub stands in the workspace and lets what it posts be stopped. The status part only
 * reads the settings: it shows either how to connect, worded for the reader's role, or the
 * identity the app acts under and where it is installed. The posting part hands the relay and the
 * wanted state to the GitHub object it is given, whose busy flag blocks the switch meanwhile.
 */
import { Text, View } from 'react-native';
import type { GithubSettings } from '#/core/records/github';
import type { Relay } from '#/core/records/integrations';
import { Card } from '#/ui/controls/card';
import { Label, Strong } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { PostInRooms } from '../postInRooms';
import type { GithubCare } from './useGithub';

interface AppStatusProps {
  settings: GithubSettings;
  /**
   * Changes only the advice shown while GitHub isn't connected.
   */
  owner: boolean;
}

/** Whether the workspace has connected its GitHub App, and where that is installed. */
export function AppStatus({ settings, owner }: AppStatusProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const { verifiedAt, botLogin, appId, installations } = settings;
  // This date alone decides between the two views: without it, the other settings aren't shown,
  // even if they are filled in.
  if (!verifiedAt) {
    return (
      <Text style={styles.outside}>
        {`GitHub isn't connected. ${
          owner
            ? 'Connect it on the desktop: it opens GitHub in your browser, where you allow the app and choose the accounts and repositories it reaches.'
            : 'A workspace owner connects it.'
        }`}
      </Text>
    );
  }
  // A missing or empty bot login falls back to the app's number, as in "app 123". The
  // installations have three cases: absent leaves the line out, an empty list says the app isn't
  // installed anywhere, and otherwise the accounts are named.
  return (
    <Card pad style={styles.card}>
      <View style={styles.head}>
        <Icon name="git-branch" size={20} color={c.textMuted} />
        <Text style={styles.title}>
          Acts as <Strong>{botLogin || `app ${appId}`}</Strong>
        </Text>
        <Text style={styles.connected}>connected</Text>
      </View>
      {installations && (
        <Text style={styles.text}>
          {installations.length > 0
            ? `Installed on ${installations.map(({ account }) => account).join(', ')}`
            : 'Not installed anywhere yet.'}
        </Text>
      )}
      <Text style={styles.text}>
        Rooms follow repositories (/github subscribe), issues become tasks, and agents get GitHub tools when
        it's granted as a connection.
      </Text>
    </Card>
  );
}

interface PostingProps {
  relay: Relay;
  github: GithubCare;
}

/** Lets an owner stop what the app posts. */
export function Posting({ relay, github }: PostingProps) {
  const styles = useStyles();
  // Two rooms give "#dev, #builds". No rooms give an empty text, which counts as false below and
  // picks the sentence on how to follow a repository.
  const rooms = relay.rooms.map(({ name }) => `#${name}`).join(', ');
  // The relay stores whether it is disabled, so the switch shows the opposite, while setPosting is
  // handed the switch's own value: true means posting.
  return (
    <>
      <Label style={styles.label}>Posting in rooms</Label>
      <Card pad style={styles.card}>
        <PostInRooms
          name="GitHub"
          detail={
            <Text>
              As <Strong>{relay.name}</Strong>, tagged relay. Off, nothing is posted; rooms keep following.
            </Text>
          }
          on={!relay.disabled}
          disabled={github.busy}
          onChange={(on) => github.setPosting(relay, on)}
        />
        <Text numberOfLines={8} style={styles.text}>
          {rooms
            ? `Rooms following repositories: ${rooms}`
            : 'No room follows a repository yet: /github subscribe owner/repo in one.'}
        </Text>
      </Card>
    </>
  );
}

/**
 * The text for a missing connection stands outside any card, so it brings its own side margin, the
 * same 18 as the label over the posting card.
 */
const useStyles = createStyles((c) => ({
  label: { marginHorizontal: 18 },
  card: { gap: 10 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  title: { ...type.body, flex: 1, color: c.textBody },
  connected: { ...type.meta, color: c.successText },
  text: { ...type.small, color: c.textMuted },
  outside: { ...type.body, marginHorizontal: 18, color: c.textBody },
}));
