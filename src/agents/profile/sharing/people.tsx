/*
 * Edits the map of who may use an agent: the upper list adds and takes out people, the lower one
 * sets what each person with access may do. The map belongs to the parent; a tap copies it,
 * changes one entry and passes the copy to `onChange`, so nothing is saved from here. In a large
 * workspace the upper list shrinks to the people already chosen, and others are found by typing.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { SharePermission } from '#/core/records/agents';
import type { Member } from '#/core/records/workspace';
import { useWorkspaceValue } from '#/core/workspace/context';
import { findMembers } from '#/core/workspace/findMembers';
import { SearchInput } from '#/ui/controls/input';
import { Action, GroupedRow } from '#/ui/controls/lists';
import { Segmented } from '#/ui/controls/segmented';
import { Hint, Label } from '#/ui/controls/text';
import { PersonFace } from '#/ui/faces';
import { GradualRows } from '#/ui/gradualRows';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import type { Agent } from '../draft';
import { Group } from '../sectionKit';
import type { SharingChoices } from './choices';

type Shares = SharingChoices['shares'];

/** With more people than these, the others are looked for by name. */
const MOST_LISTED = 12;

const PERMISSIONS: Record<SharePermission, string> = {
  use: 'Can mention',
  manage: 'Can mention and edit',
};

interface PeopleProps {
  agent: Agent;
  /**
   * The shares as last saved, used only to keep people in the list who were taken out since.
   */
  saved: Shares;
  shares: Shares;
  onChange: (shares: Shares) => void;
}

/** The people who may use the agent, and what each of them may do. */
export function People({ agent, saved, shares, onChange }: PeopleProps) {
  const styles = useStyles();
  const [typed, setTyped] = useState('');
  const everyone = useWorkspaceValue(({ people }) => people);
  // The owner has access regardless and is left out. Both lists are drawn from this one, so a
  // share whose member is not in the workspace is not shown, yet it stays in the map because edits
  // copy the whole map.
  const others = everyone.filter(({ id }) => id !== agent.agent.ownerMemberId);
  // With 12 others all are listed and there is no search field; the 13th brings the field.
  const many = others.length > MOST_LISTED;
  const name = typed.trim().replace(/^@/, '');

  const listed = () => {
    if (!many) return others;
    if (name) return findMembers(others, name, MOST_LISTED);
    // A person who was just taken out stays in the list, to be put back.
    return others.filter(({ id }) => shares.has(id) || saved.has(id));
  };
  const toggle = (id: string) => {
    // A copy, since changing the map in place would alter the parent's state without a new
    // reference for React to notice.
    const next = new Map(shares);
    // `delete` answers whether the person was there: if so they are now out, if not they are added
    // with the lesser permission. Taking out a manager and putting them back therefore leaves them
    // with `use`.
    if (!next.delete(id)) next.set(id, 'use');
    onChange(next);
  };
  const found = listed();
  const sharing = others.filter(({ id }) => shares.has(id));
  return (
    <Group title="People">
      {others.length === 0 && <Hint>Nobody else is in this workspace yet.</Hint>}
      {many && (
        <View style={styles.search}>
          <SearchInput
            placeholder="Find people"
            autoCorrect={false}
            autoCapitalize="none"
            value={typed}
            onChangeText={setTyped}
          />
        </View>
      )}
      {many && name !== '' && found.length === 0 && <Hint>No one called “{typed.trim()}”.</Hint>}
      <View>
        <GradualRows
          items={found}
          keyOf={({ id }) => id}
          draw={(member) => {
            // Undefined means no access, which is also what unticks the row.
            const permission = shares.get(member.id);
            return (
              <GroupedRow first={member.id === found[0]?.id} last={member.id === found.at(-1)?.id}>
                <Action
                  minHeight={56}
                  lead={<PersonFace member={member} size={32} />}
                  label={member.displayName}
                  sub={permission ? PERMISSIONS[permission] : 'No access'}
                  checked={permission !== undefined}
                  onPress={() => toggle(member.id)}
                />
              </GroupedRow>
            );
          }}
        />
      </View>
      {sharing.length > 0 && <Label>What each can do</Label>}
      <GradualRows
        items={sharing}
        keyOf={({ id }) => id}
        draw={(member) => (
          <Permission
            member={member}
            value={shares.get(member.id) ?? 'use'}
            onChange={(permission) => onChange(new Map(shares).set(member.id, permission))}
          />
        )}
      />
    </Group>
  );
}

interface PermissionProps {
  member: Member;
  value: SharePermission;
  onChange: (permission: SharePermission) => void;
}

/**
 * The group carries the person's name, so a screen reader can tell whose permission the segments
 * set.
 */
function Permission({ member: { displayName }, value, onChange }: PermissionProps) {
  const styles = useStyles();
  return (
    <View role="group" aria-label={displayName} style={styles.permission}>
      <Text numberOfLines={1} style={styles.name}>
        {displayName}
      </Text>
      <Segmented
        uneven
        options={[
          ['use', 'Can mention'],
          ['manage', 'Mention and edit'],
        ]}
        value={value}
        onChange={onChange}
        style={styles.segments}
      />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  search: { marginBottom: 10 },
  permission: { gap: 6, marginBottom: 12 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 20, marginHorizontal: 2, color: c.textBody },
  segments: { marginHorizontal: 0 },
}));
