/*
 * Puts the whole GitHub screen into one long list: the app's status and the person's own login are
 * its header, the people an owner looks after are its rows, and a note or hint is its footer. A
 * single useGithub call feeds all of them, so they share the loaded data and the busy flag.
 * Whether the server supports signing in decides the rest: it picks the sign-in panel or the field
 * for naming a login, the form of the rows, and which links are listed.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { GithubLink } from '#/core/records/github';
import { serverHas } from '#/core/server/features';
import { useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Note } from '#/ui/controls/card';
import { GroupedRow } from '#/ui/controls/lists';
import { Spinner } from '#/ui/controls/marks';
import { ErrorLine, Hint, Label } from '#/ui/controls/text';
import { NavBar } from '#/ui/navBar';
import { goBack } from '#/ui/navigation';
import { NeedsNewerServer } from '#/ui/newerServer';
import { usePull } from '#/ui/pull';
import { createStyles } from '#/ui/theme';
import { AppStatus, Posting } from './github/appStatus';
import { Claim } from './github/claim';
import { ConnectPanel } from './github/connectPanel';
import { ClaimedLogin, ConnectedPerson } from './github/personLink';
import { type GithubCare, useGithub } from './github/useGithub';

export function GithubScreen() {
  const offered = useWorkspaceValue((workspace) => serverHas(workspace, 'github'));
  // The content is a component of its own, so its hooks, and the requests they start, don't run on
  // a server without the feature.
  return offered ? <Github /> : <NeedsNewerServer feature="github" icon="git-branch" />;
}

/** The workspace's GitHub app, and whose login there is whose. */
function Github() {
  const styles = useStyles();
  const insets = useSafeAreaInsets();
  // Called once here and passed down. A second call further down would have its own busy flag, and
  // two changes could then run at once.
  const github = useGithub();
  const refreshControl = usePull(github.reload);
  const role = useRole();
  // Empty while waiting, so no rows appear under the spinner before the header is there.
  const people = github.waiting ? [] : peopleFor(github, role);
  // Chosen once for the whole list. Both take the same props, and the capital letter lets JSX
  // treat the variable as a component.
  const Person = role.canSignIn ? ConnectedPerson : ClaimedLogin;
  return (
    <View style={styles.screen}>
      <NavBar title="GitHub" sub="The workspace's app, and who's who" onBack={goBack} />
      <LongList
        holdsField
        data={people}
        // The last row has an edge of its own, so rows depend on how many there are.
        extraData={[people.length, github.busy]}
        keyExtractor={({ login }) => login}
        estimatedItemSize={62}
        renderItem={({ item, index }) => (
          <View style={styles.person}>
            <GroupedRow first={index === 0} last={index === people.length - 1}>
              <Person link={item} github={github} />
            </GroupedRow>
          </View>
        )}
        ListHeaderComponent={
          github.waiting ? (
            <View style={styles.waiting}>
              <Spinner size={16} />
            </View>
          ) : (
            <Overview github={github} {...role} />
          )
        }
        ListFooterComponent={<Footer github={github} owner={role.owner} />}
        refreshControl={refreshControl}
        style={styles.list}
        contentContainerStyle={{ paddingBottom: insets.bottom + 24 }}
      />
    </View>
  );
}

/**
 * Derived from the hook below, so a field added there is known to the header and to peopleFor.
 */
type Role = ReturnType<typeof useRole>;

function useRole() {
  return useWorkspaceValue((workspace) => ({
    meId: workspace.me.id,
    owner: workspace.me.role === 'owner',
    /** On older servers people name their login, and an owner confirms it. */
    canSignIn: serverHas(workspace, 'github-connect'),
  }));
}

/** The logins that an owner looks after. */
function peopleFor({ settings, links }: GithubCare, { meId, owner, canSignIn }: Role): GithubLink[] {
  // Others than owners get no rows, and neither does an app that isn't verified yet. Links that
  // failed to load give an empty list too, and the header shows their error.
  if (!owner || !settings.value?.verifiedAt || !links.value) return [];
  // With sign-in the owner's own link stays in the list, so the rows match the "connected" count
  // above them.
  if (canSignIn) return links.value;
  // The owner's own confirmed login is left out, as the claim card above already shows it. While
  // merely claimed it stays, because this row has the button that confirms it. With meId "a", a
  // confirmed link of "a" goes, while a claimed one of "a" and a confirmed one of "b" stay.
  return links.value.filter(({ memberId, status }) => memberId !== meId || status === 'claimed');
}

function Overview({ github, meId, owner, canSignIn }: Role & { github: GithubCare }) {
  const styles = useStyles();
  // Everybody in the workspace, linked or not, as the total for the connected count.
  const count = useWorkspaceValue(({ people }) => people.length);
  const { value: settings, error } = github.settings;
  const { value: links, error: noLinks } = github.links;
  // Undefined both before the links are loaded and when the person has none. The panels are drawn
  // only once links is there, so for them it means no link.
  const mine = links?.find(({ memberId }) => memberId === meId);
  // Links without a sign-in don't count: with 5 links, 3 of them signed in, and 8 people, the
  // label reads "People · 3 of 8 connected".
  const connected = links?.filter(({ signedInAt }) => signedInAt).length;
  return (
    <View>
      <Label style={styles.label}>The app</Label>
      {settings ? (
        <AppStatus settings={settings} owner={owner} />
      ) : (
        <ErrorLine style={styles.line}>{error}</ErrorLine>
      )}
      {settings?.verifiedAt && (
        <>
          {github.relay && <Posting relay={github.relay} github={github} />}
          {!links && <ErrorLine style={styles.line}>{noLinks}</ErrorLine>}
          {links && !canSignIn && <Claim mine={mine} github={github} />}
          {links && canSignIn && (
            <ConnectPanel mine={mine} ready={Boolean(settings.signIn)} owner={owner} github={github} />
          )}
          {links && canSignIn && owner && (
            <Label style={styles.label}>{`People · ${connected} of ${count} connected`}</Label>
          )}
          {links && !canSignIn && owner && <View style={styles.gap} />}
        </>
      )}
    </View>
  );
}

/**
 * Owners get the note about the desktop in every state, even while loading, since it depends on
 * nothing that is loaded.
 */
function Footer({ github: { waiting, settings }, owner }: { github: GithubCare; owner: boolean }) {
  const styles = useStyles();
  if (owner) {
    return (
      <Note icon="laptop" style={styles.note}>
        Connecting the app, setting it up by hand and choosing which repositories become tasks are on the
        desktop.
      </Note>
    );
  }
  // The hint is for an app known to be unverified. While settings are loading or after they failed
  // that isn't known, so nothing is said.
  if (waiting || !settings.value || settings.value.verifiedAt) return null;
  return (
    <View style={styles.line}>
      <Hint>You can link your login once it's connected.</Hint>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  list: { flex: 1 },
  waiting: { alignItems: 'center', paddingVertical: 24 },
  label: { marginHorizontal: 18 },
  line: { marginHorizontal: 16 },
  person: { marginHorizontal: 16 },
  gap: { height: 12 },
  note: { marginTop: 16, marginHorizontal: 16 },
}));
