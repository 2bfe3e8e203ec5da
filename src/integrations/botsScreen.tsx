/*
 * Lists the relays a member manages and, under a heading, others they can message. The outer
 * component decides whether the member gets the list, a refusal or a notice about the server. The
 * inner one merges two sources, the managed relays from useRelayCare and the profiles, into one
 * array of entries whose kind picks the row to draw. The same care object goes to the rows and to
 * the introduction, so they work from one state.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { Relay, RelayProfile } from '#/core/records/integrations';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Note } from '#/ui/controls/card';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { MessageableRelay } from './relays/messageableRelay';
import { useRelayProfiles } from './relays/profiles';
import { RelayPanel } from './relays/relayPanel';
import { type RelayCare, useRelayCare } from './relays/useRelayCare';

export function BotsScreen() {
  const styles = useStyles();
  // An owner needs just 'bots' on the server; other members need 'relay-dms' as well.
  const { offered, allowed } = useWorkspaceValue((workspace) => ({
    offered: serverHas(workspace, 'bots'),
    allowed: workspace.me.role === 'owner' || serverHas(workspace, 'relay-dms'),
  }));
  // This comes before the role matters: without 'bots', an owner gets the notice too.
  if (!offered) return <NeedsNewerServer feature="bots" icon="bot" />;
  return (
    <View style={styles.screen}>
      <NavBar title="Relays" sub="Your other tools, in your rooms" onBack={goBack} />
      {allowed ? (
        <Relays />
      ) : (
        <Hint style={styles.refusal}>Only workspace owners see and change relays.</Hint>
      )}
    </View>
  );
}

/** The relays that the member manages, and below them others that take direct messages. */
type Entry =
  { kind: 'relay'; relay: Relay } | { kind: 'heading' } | { kind: 'profile'; profile: RelayProfile };

function Relays() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  const care = useRelayCare();
  const talking = useRelayProfiles().filter(({ takesDms }) => takesDms);
  // A relay that the member manages is left out here, so it doesn't appear twice. With a and c
  // managed, and a and b taking messages, the list is a, c, heading, b. While care.relays is
  // missing nothing is left out, so a managed relay can stand in the lower part until the list
  // arrives.
  const others = talking.filter(({ id }) => !care.relays?.some((relay) => relay.id === id));
  const refreshControl = usePull(care.reload);
  // The heading goes in only when a profile follows it.
  const entries: Entry[] = [
    ...(care.relays ?? []).map((relay): Entry => ({ kind: 'relay', relay })),
    ...(others.length > 0 ? [{ kind: 'heading' } as const] : []),
    ...others.map((profile): Entry => ({ kind: 'profile', profile })),
  ];
  return (
    <LongList
      data={entries}
      extraData={care}
      keyExtractor={keyOf}
      getItemType={({ kind }) => kind}
      estimatedItemSize={220}
      renderItem={({ item }) => {
        if (item.kind === 'heading') return <MessageHeading />;
        if (item.kind === 'profile') return <MessageableRelay profile={item.profile} care={care} />;
        // Whether a managed relay takes messages is read from the profiles, matched by id. One
        // without a matching profile counts as not taking them.
        const takesDms = talking.some(({ id }) => id === item.relay.id);
        return <RelayPanel relay={item.relay} care={care} takesDms={takesDms} />;
      }}
      ListHeaderComponent={<Introduction care={care} />}
      ListFooterComponent={
        <Note icon="laptop" style={styles.desktop}>
          Making a bot, its tokens and webhook URLs are on the desktop: a token is shown once, when it's made.
        </Note>
      }
      refreshControl={refreshControl}
      style={styles.list}
      contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
    />
  );
}

/**
 * The prefix keeps a profile's key apart from that of a relay with the same id, so an entry that
 * moves from the lower part to the upper counts as a new row. The heading occurs at most once, so
 * its kind is enough.
 */
function keyOf(entry: Entry): string {
  if (entry.kind === 'relay') return entry.relay.id;
  return entry.kind === 'profile' ? `message ${entry.profile.id}` : entry.kind;
}

const WITHOUT_DMS =
  "Bots post into rooms for your tools: builds, deploys, alerts. A bot posts only where you add it, can't message anyone directly, and never starts an agent.";
const WITH_DMS =
  "Relays connect your tools and scripts to your rooms: builds, deploys, alerts, your own automations. A relay posts where it's added and in direct messages people open with it, and never starts an agent.";

/** What relays are, and what stands in place of them while there are none. */
function Introduction({ care: { relays, error } }: { care: RelayCare }) {
  const styles = useStyles();
  const words = useWorkspaceValue((workspace) => {
    // Without 'relay-dms' only owners get as far as this, as BotsScreen refuses everyone else.
    // That is why this text needn't say whose relays are listed.
    if (!serverHas(workspace, 'relay-dms')) return WITHOUT_DMS;
    return workspace.me.role === 'owner'
      ? WITH_DMS
      : `${WITH_DMS} You see the ones you made; owners see every one.`;
  });
  // An error is shown even above relays that have loaded, and takes the place of the spinner,
  // which turns only while there are neither relays nor an error. "No relays yet" needs a loaded,
  // empty list; a missing one doesn't count.
  return (
    <View style={styles.introduction}>
      <Hint style={styles.words}>{words}</Hint>
      {relays?.length === 0 && (
        <Hint style={styles.words}>
          No relays yet. Make one for each tool that should post here, on the desktop.
        </Hint>
      )}
      {error ? <ErrorLine>{error}</ErrorLine> : !relays && <Spinner size={16} />}
    </View>
  );
}

function MessageHeading() {
  const styles = useStyles();
  return (
    <View style={styles.heading}>
      <Label style={styles.label}>Relays you can message</Label>
      <Hint style={styles.words}>
        What you write to a relay goes to it, and to whoever runs it. It answers in your conversation.
      </Hint>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  refusal: { margin: 16 },
  list: { flex: 1 },
  introduction: { gap: 14, paddingTop: 14, paddingHorizontal: 16 },
  words: { marginTop: 0 },
  heading: { paddingTop: 24, paddingBottom: 6, paddingHorizontal: 16 },
  label: { marginTop: 0, marginBottom: 4 },
  desktop: { marginTop: 24, marginHorizontal: 16 },
}));
