/*
 * Shows who is coming to a meeting as one summary line, which unfolds into a group of chips for
 * each answer. `groupsOf` supplies the groups, and from them come the counts, the faces and the
 * chips, so these agree with each other. What is unfolded is kept by the caller in a single list
 * of strings, and presses only ask for one of them to be added or taken out.
 */
import { Text, View } from 'react-native';
import type { Meeting } from '#/core/records/meetings';
import { lowerFirst } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { Avatar } from '#/ui/controls/avatar';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { FaceRow } from './faceRow';
import { type Guest, type GuestGroup, groupsOf } from './groups';

interface GuestGroupsProps {
  meeting: Meeting;
  /** The meetings whose guests are shown, and the longer groups that are shown whole. */
  unfolded: readonly string[];
  /** Adds one of them, or takes it out. */
  onUnfold: (guests: string) => void;
}

/** Who is coming to a meeting, in one line that unfolds. */
export function GuestGroups({ meeting, unfolded: all, onUnfold }: GuestGroupsProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const names = useWorkspaceValue(({ me, displayName }) => ({ me, displayName }));
  // That list holds two kinds of keys: the bare meeting id for the line, and the id with an
  // answer, such as "m1 yes", for a long group.
  const unfolded = all.includes(meeting.id);

  const groups = groupsOf(meeting, names);
  // Three who go and one who may come give "3 going · 1 maybe". The host and guests without an
  // account are counted too.
  const summary = groups.map(({ guests, word }) => `${guests.length} ${word}`).join(' · ');
  // Only guests with a member id can have a face in the row, so its "+" count may be lower than
  // the summary's total. The pairs keep the order of the groups, which puts those who are going
  // first.
  const members = groups.flatMap(({ guests }) =>
    guests.flatMap(({ memberId, response }) => (memberId ? [[memberId, response] as const] : [])),
  );
  // Built once for both states, so the same line that unfolds the groups also folds them.
  const line = (
    <Pressable
      role="button"
      aria-expanded={unfolded}
      aria-label={`${summary}. ${unfolded ? 'Hide' : 'Show'} everyone`}
      hitSlop={6}
      onPress={() => onUnfold(meeting.id)}
      style={styles.line}
    >
      <FaceRow ids={members.map(([id]) => id)} size={20} marks={new Map(members)} />
      <Text numberOfLines={1} style={styles.summary}>
        {summary}
      </Text>
      <Icon name={unfolded ? 'chevron-up' : 'chevron-down'} size={14} color={c.textFaint} />
    </Pressable>
  );
  if (!unfolded) return line;

  return (
    <View role="group" aria-label="Who's coming" style={styles.groups}>
      {line}
      {groups.map((group) => {
        // Folding the line reports the meeting id alone. A group's own key is left as it is, and
        // the group opens whole again if the caller still holds it.
        const whole = `${meeting.id} ${group.response}`;
        return (
          <Group
            key={group.response}
            group={group}
            opened={all.includes(whole)}
            onOpen={() => onUnfold(whole)}
          />
        );
      })}
    </View>
  );
}

/** A longer group ends in a chip that opens it. */
const MOST_CHIPS = 12;

function Group({ group, opened, onOpen }: { group: GuestGroup; opened: boolean; onOpen: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { label, icon, colour, guests } = group;
  // Up to 12 guests are all shown. With 13, 11 are shown and the chip says "+2 more", so the chips
  // number 12 at most until the group is opened, and the last one never stands for a single guest.
  const shown = opened || guests.length <= MOST_CHIPS ? guests : guests.slice(0, MOST_CHIPS - 1);
  return (
    <View style={styles.group}>
      <View accessible style={styles.head}>
        <Icon name={icon} size={12} color={c[colour]} />
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.faint}>{guests.length}</Text>
      </View>
      <View style={styles.chips}>
        {shown.map((guest) => (
          <GuestChip key={guest.key} guest={guest} group={group} />
        ))}
        {shown.length < guests.length && (
          <Pressable
            role="button"
            onPress={onOpen}
            style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
          >
            <Text style={styles.more}>+{guests.length - shown.length} more</Text>
          </Pressable>
        )}
      </View>
    </View>
  );
}

/**
 * Read out as one element, for example "Ana, hosting, going", because the group's heading is not
 * part of the chip.
 */
function GuestChip({ guest, group }: { guest: Guest; group: GuestGroup }) {
  const styles = useStyles();
  const { memberId, name, host } = guest;
  // The avatar takes the member's full name, as `name` may be just "You" or a first name. A member
  // who can't be found gets "?", and a guest without an account is drawn from the address.
  const person = useWorkspaceValue(({ member }) => member(memberId));
  return (
    <View
      accessible
      role="img"
      aria-label={`${name}${host ? ', hosting' : ''}, ${lowerFirst(group.label)}`}
      style={[styles.chip, styles.person]}
    >
      <Avatar
        name={memberId ? person?.displayName || '?' : name}
        handle={person?.handle}
        photo={person?.photoUrl}
        size={20}
      />
      <Text numberOfLines={1} style={[styles.name, group.response === 'no' && styles.absent]}>
        {name}
      </Text>
      {host && <Text style={styles.faint}>host</Text>}
    </View>
  );
}

/**
 * `person` comes after `chip` in the style list, so its smaller left padding wins and the avatar
 * sits close to the edge. A long address is held by `maxWidth` and shortened, as `name` may
 * shrink.
 */
const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  summary: { ...type.small, flexShrink: 1, color: c.textMuted },
  groups: { gap: 12 },
  group: { gap: 6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  label: { ...type.small, fontWeight: '600', color: c.textBody },
  faint: { ...type.small, color: c.textFaint },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    minHeight: 28,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    borderRadius: radius.pill,
    backgroundColor: c.surfaceSunken,
  },
  pressed: { backgroundColor: c.surfaceSelected },
  person: { paddingLeft: 4 },
  name: { ...type.small, flexShrink: 1, color: c.textBody },
  absent: { color: c.textMuted },
  more: { ...type.small, fontWeight: '600', color: c.textMuted },
}));
