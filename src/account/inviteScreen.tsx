/*
 * Shows the ways to invite people above a list of everyone in the workspace. The ways differ: the
 * code is there for every member, a new code for owners, and mail only where the server can send
 * it. The list holds ids alone, and each row looks up its own person, so a changed name or role is
 * read by the row.
 */
import { View } from 'react-native';
import { memoized } from '#/core/memoized';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Action } from '#/ui/controls/lists';
import { Badge } from '#/ui/controls/marks';
import { Label } from '#/ui/controls/text';
import { PersonFace } from '#/ui/faces';
import { GroupedList } from '#/ui/groupedList';
import { NavBar } from '#/ui/navBar';
import { goBack, openScreen } from '#/ui/navigation';
import { createStyles } from '#/ui/theme';
import { InviteByMail } from './invite/inviteByMail';
import { InviteCode } from './invite/inviteCode';
import { NewCode } from './invite/newCode';

/** How others come into the workspace, and who is there already. */
export function InviteScreen() {
  const styles = useStyles();
  const { name, ready, mail, owner } = useWorkspaceValue((workspace) => ({
    name: workspace.state.workspace.name,
    ready: workspace.state.ready,
    mail: workspace.capabilities.mail,
    owner: workspace.me.role === 'owner',
  }));
  // News about one of thousands draws one row again, and leaves the list alone.
  const people = useWorkspaceValue((workspace) => idsOf(workspace.people));

  // The heading gives the number of people only once the workspace is ready, so a list that is
  // still loading isn't counted as the whole.
  return (
    <View style={styles.screen}>
      <NavBar title="Invite people" sub={name} onBack={goBack} />
      <GroupedList
        holdsField
        data={people}
        keyExtractor={(id) => id}
        estimatedItemSize={59}
        recycleItems
        renderRow={(id) => <PersonEntry id={id} />}
        ListHeaderComponent={
          <View>
            <InviteCode />
            {owner && <NewCode />}
            {mail && <InviteByMail />}
            <Label>{ready ? `People · ${people.length}` : 'People'}</Label>
          </View>
        }
        style={styles.list}
        contentContainerStyle={styles.content}
      />
    </View>
  );
}

/**
 * A plain map returns a new array on each call, so without the memo the selector above would give
 * a different value every time it ran.
 */
const idsOf = memoized((people: Member[]) => people.map(({ id }) => id));

function PersonEntry({ id }: { id: string }) {
  const person = useWorkspaceValue(({ member }) => member(id));
  // An id whose member can't be found draws an empty row and doesn't fail on the fields below.
  if (!person) return null;

  // A person without a role is labelled 'member'. Only owners get the neutral badge; the others
  // get an outline.
  const { displayName, handle, role } = person;
  return (
    <Action
      minHeight={58}
      lead={<PersonFace member={person} size={32} />}
      label={displayName}
      sub={`@${handle}`}
      trail={<Badge tone={role === 'owner' ? 'neutral' : 'outline'}>{role ?? 'member'}</Badge>}
      onPress={() => openScreen(`/person/${id}`)}
    />
  );
}

const useStyles = createStyles((c) => ({
  screen: { flex: 1, backgroundColor: c.surfaceRoom },
  list: { flex: 1 },
  content: { padding: 16, paddingBottom: 48 },
}));
