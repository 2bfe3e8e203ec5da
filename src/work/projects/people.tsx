/*
 * Draws a project's people, one line each, and tells those who can't change the project who
 * maintains it. `MemberLine` decides whether a line ends in controls or in a plain word for the
 * role, depending on who is looking and whom the line is about. The controls don't change a role
 * themselves: they pass the member's id to `onPick`, which has the role chosen elsewhere. Removing
 * somebody goes from the question straight to the api and on to `change`.
 */
import { Text, View } from 'react-native';
import type { Project } from '#/core/records/work';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { type Change, RemoveButton } from './changes';
import { PersonLine, roleWord } from './inside';
import type { Picking } from './pickers';
import { Note, TrailWord } from './projectPage';

/**
 * `members` may be absent from a project, so undefined is stripped before the type of one entry is
 * taken.
 */
type ProjectMember = NonNullable<Project['members']>[number];

/** Tells members who can't change the project whom to ask. */
export function Maintainer({ members }: { members: ProjectMember[] }) {
  // With several maintainers, the first in the list's order is the one named.
  const first = members.find(({ role }) => role === 'maintainer');
  // Without a maintainer in the list, or without a name for them, this is undefined and the note
  // falls back to "A maintainer".
  const name = useWorkspaceValue(({ member }) => member(first?.memberId)?.displayName);
  return (
    <Note>
      {name || 'A maintainer'} maintains this project. Maintainers add people, agents, rooms and repositories.
    </Note>
  );
}

interface MemberLineProps {
  member: ProjectMember;
  project: Project;
  change: Change;
  onPick: (picking: Picking) => void;
}

export function MemberLine({ member, project, change, onPick }: MemberLineProps) {
  const isMe = useWorkspaceValue(({ me }) => me.id === member.memberId);
  // Maintainers get no controls on their own line, so they can't change their own role or remove
  // themselves here. A maintainer sees "You" with their role as a word, and a button for the role
  // on the other lines.
  const maintained = project.myRole === 'maintainer' && !isMe;
  return (
    <PersonLine
      memberId={member.memberId}
      name={isMe ? 'You' : undefined}
      trail={
        maintained ? (
          <MemberControls member={member} project={project} change={change} onPick={onPick} />
        ) : (
          <TrailWord>{roleWord(member.role)}</TrailWord>
        )
      }
    />
  );
}

function MemberControls({ member: { memberId, role }, project, change, onPick }: MemberLineProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const api = useWorkspaceValue((workspace) => workspace.api);
  // The member list holds ids, and an id may no longer lead to somebody in the workspace. The line
  // keeps its controls then, so such a member can still be removed.
  const name = useWorkspaceValue(({ member }) => member(memberId)?.displayName) || 'Someone who left';
  return (
    <View style={styles.controls}>
      <Pressable
        role="button"
        aria-label={`${name}'s role: ${roleWord(role)}`}
        onPress={() => onPick({ kind: 'role', memberId })}
        style={({ pressed }) => [styles.role, pressed && styles.pressed]}
      >
        <Text style={styles.roleWord}>{roleWord(role)}</Text>
        <Icon name="chevron-down" size={14} color={c.textMuted} />
      </Pressable>
      <RemoveButton
        label={`Remove ${name} from the project`}
        question={{
          title: `Remove ${name}?`,
          message: "They lose access to what's inside it.",
          yes: 'Remove',
        }}
        onRemove={() => change(api.removeProjectMember(project.id, memberId))}
      />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  controls: { flexDirection: 'row', alignItems: 'center' },
  role: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    paddingHorizontal: 8,
    borderRadius: 10,
  },
  pressed: { backgroundColor: c.surfaceHover },
  roleWord: { ...type.small, color: c.textMuted },
}));
