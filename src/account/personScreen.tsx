/*
 * Shows one person's profile, found by the id in the route. `PersonScreen` looks the member up and
 * decides between the profile, a hint that they are gone and a loading state. `Person` then draws
 * the head, a button, the about text and the details, followed by the agents the reader may use.
 * It follows the workspace, so a change to the member redraws the open screen.
 */
import { useLocalSearchParams } from 'expo-router';
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { ScrollView } from '#/platform/scrollView';
import { Button } from '#/ui/controls/button';
import { Card } from '#/ui/controls/card';
import { Hint, Label } from '#/ui/controls/text';
import { PersonFace } from '#/ui/faces';
import { NavBar } from '#/ui/navBar';
import { goBack, openScreen } from '#/ui/navigation';
import { NotLoaded } from '#/ui/standIns';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { Details } from './person/details';
import { MessageButton } from './person/messageButton';
import { PersonAgents } from './person/personAgents';
import { StatusChip } from './person/statusChip';

export function PersonScreen() {
  const styles = useStyles();
  const { id } = useLocalSearchParams<{ id: string }>();
  const member = useWorkspaceValue((workspace) => workspace.member(id));
  const workspace = useWorkspaceValue(({ state }) => state.workspace.name);
  // Until the workspace has loaded nobody is known, which says nothing about this person.
  const ready = useWorkspaceValue(({ state }) => state.ready);
  // A member who is found is drawn even before `ready`; only a missing one has to wait for it, or
  // "isn't in" would be said too early. The `key` builds the profile anew for another id, so state
  // such as a busy message button isn't carried over to the next person.
  return (
    <View style={styles.screen}>
      <NavBar onBack={goBack} />
      {member?.kind === 'human' ? (
        <Person key={id} person={member} />
      ) : ready ? (
        <Hint style={styles.gone}>{`This person isn't in ${workspace} anymore.`}</Hint>
      ) : (
        <NotLoaded error={undefined} />
      )}
    </View>
  );
}

/**
 * Split off so that it always has a member to work with, which spares its hooks and fields the
 * undefined case.
 */
function Person({ person }: { person: Member }) {
  const styles = useStyles();
  // Decides which button is shown: readers edit their own profile and write to everybody else.
  const own = useWorkspaceValue(({ me }) => me.id === person.id);
  const { displayName, handle, pronouns, role, title, about } = person;
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <View style={styles.head}>
        <PersonFace member={person} size={96} />
        <Text role="heading" style={styles.name}>
          {displayName}
        </Text>
        <Text style={styles.handle}>
          {[`@${handle}`, pronouns, role === 'owner' && 'workspace owner'].filter(Boolean).join(' · ')}
        </Text>
        {title ? <Text style={styles.title}>{title}</Text> : null}
        <StatusChip person={person} />
      </View>
      {own ? (
        <Button full variant="secondary" icon="pencil" onPress={() => openScreen('/profile')}>
          Edit your profile
        </Button>
      ) : (
        <MessageButton person={person} />
      )}
      {about ? (
        <>
          <Label>About</Label>
          <Card pad style={styles.card}>
            <Text style={styles.about}>{about}</Text>
          </Card>
        </>
      ) : null}
      <Label>Details</Label>
      <Details person={person} />
      <PersonAgents person={person} />
    </ScrollView>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  gone: { padding: 24, textAlign: 'center' },
  content: { padding: 16, paddingBottom: 48 },
  head: { alignItems: 'center', gap: 6, marginBottom: 20 },
  name: { ...serif(30), marginTop: 8, textAlign: 'center', color: c.textStrong },
  handle: { ...type.meta, textAlign: 'center', color: c.textFaint },
  title: { ...type.small, fontSize: 15, lineHeight: 20, textAlign: 'center', color: c.textBody },
  card: { marginHorizontal: 0 },
  about: { ...serif(16, 1.45, 0), color: c.textBody },
}));
