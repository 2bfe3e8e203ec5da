/*
 * Shows the profile of the relay whose id is in the route, with a button that opens a conversation
 * with it if it takes direct messages. The outer component settles whether there is a relay to
 * show, a reason why not, or still a wait. The profile is mounted only with a relay in hand, so
 * its own hooks can rely on one.
 */
import { useLocalSearchParams } from 'expo-router';
import { Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { RelayProfile } from '#/core/records/integrations';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { ScrollView } from '#/platform/scrollView';
import { useBusy } from '#/ui/busy';
import { Button } from '#/ui/controls/button';
import { Spinner } from '#/ui/controls/marks';
import { Hint } from '#/ui/controls/text';
import { RelayFace } from '#/ui/faces';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { aboutOf, originOf } from './relays/about';
import { messageRelay, useRelayProfile } from './relays/profiles';

/** Who a relay is, and the way to write to it. */
export function RelayScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  const styles = useStyles();
  const workspace = useWorkspaceValue(({ state }) => state.workspace.name);
  const { relay, gone, error } = useRelayProfile(id);
  // Being gone comes before an error, as it explains more. With neither, and no relay yet, the
  // answer is still on its way and the spinner shows. A relay that is there wins over both.
  const missing = gone ? `This relay is turned off, or isn't in ${workspace} anymore.` : error;
  return (
    <View style={styles.screen}>
      <NavBar onBack={goBack} />
      {relay ? (
        <Profile relay={relay} />
      ) : (
        <View style={styles.centre}>
          {missing ? <Hint style={styles.centred}>{missing}</Hint> : <Spinner size={18} />}
        </View>
      )}
    </View>
  );
}

function Profile({ relay }: { relay: RelayProfile }) {
  const { id, name, handle, kind, takesDms } = relay;
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // Gives a function rather than a value, so the workspace is read when the button is pressed.
  // Conversations that arrived since the last render are then taken into account.
  const workspaceNow = useWorkspaceNow();
  // May be empty, in which case its line is left out.
  const origin = useWorkspaceValue((workspace) => originOf(relay, workspace));
  const { busy, run } = useBusy();
  // Handed to run uncalled, so that run can start it, keep the button busy until the conversation
  // is open, and has words for a failure.
  const open = () => messageRelay(workspaceNow(), id);
  return (
    <ScrollView contentContainerStyle={[styles.profile, { paddingBottom: insets.bottom + 24 }]}>
      <RelayFace kind={kind} size={96} />
      <Text role="heading" style={styles.name}>
        {name}
      </Text>
      <Text style={styles.handle}>{`@${handle} · relay`}</Text>
      <Text style={styles.about}>{aboutOf(relay)}</Text>
      {origin && <Text style={styles.handle}>{origin}</Text>}
      {takesDms && (
        <View style={styles.message}>
          <Button full icon="message-circle" busy={busy} onPress={() => run(open, "Couldn't open it.")}>
            {`Message ${name}`}
          </Button>
          <Hint style={styles.centred}>
            What you write to a relay goes to it, and to whoever runs it. It answers in your conversation.
          </Hint>
        </View>
      )}
    </ScrollView>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  centre: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 32 },
  centred: { textAlign: 'center' },
  profile: { alignItems: 'center', gap: 8, paddingTop: 28, paddingHorizontal: 24 },
  name: { ...serif(30, 1.15, -0.02), marginTop: 8, textAlign: 'center', color: c.textStrong },
  handle: { ...type.meta, textAlign: 'center', color: c.textFaint },
  about: { ...type.body, marginTop: 4, textAlign: 'center', color: c.textBody },
  message: { alignSelf: 'stretch', marginTop: 16 },
}));
