/*
 * Lets the user search the workspace and invite people to a meeting. The search text, the ranking
 * and the invited ids all live in `form`, so this code keeps no state of its own. Ranked people go
 * first into a lazy sequence, `findMembers` takes from it what matches, and the result becomes
 * rows. Chips above the rows show who is invited and take them out again.
 */
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { findMembers } from '#/core/workspace/findMembers';
import { SearchInput } from '#/ui/controls/input';
import { Hint, Label } from '#/ui/controls/text';
import { ChipRow } from '#/ui/filterChip';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';
import { PersonRow } from '../../guests/personRow';
import type { MeetingForm } from '../useMeetingForm';

/** A longer list would push what follows too far down. Others are found by their name. */
const MOST = 20;

/** Invites people, those first whom this person huddles with. */
export function People({ form }: { form: MeetingForm }) {
  const styles = useStyles();
  // `invite` serves both the rows and the chips, for adding and for removing, so it has to work as
  // a toggle on the id.
  const { place, invited, invite, ranking, search, setSearch } = form;
  const { people, me, member } = useWorkspaceValue(({ people, me, member }) => ({ people, me, member }));
  // Spaces alone count as no search, for the label and the hints too. The input still shows
  // `search` as it was typed.
  const typed = search.trim();
  // Ids that no longer lead to a member fall out here, because `flatMap` flattens the empty array
  // to nothing. Members of another kind than human are then dropped as well.
  const known = ranking.flatMap((id) => member(id) ?? []).filter(({ kind }) => kind === 'human');
  // One more than is shown is asked for: a 21st result proves that there are others, and brings up
  // the hint, without counting them all.
  const found = findMembers(inOrder(people, known, me), typed, MOST + 1);

  return (
    <>
      <SearchInput
        aria-label="Search people"
        placeholder="Search people"
        autoCorrect={false}
        autoCapitalize="none"
        value={search}
        onChangeText={setSearch}
      />
      <View style={styles.invited}>{invited.length > 0 && <Chips ids={invited} onRemove={invite} />}</View>
      {!typed && known.length > 0 && <Label>You huddle with</Label>}
      <View style={styles.rows}>
        {found.slice(0, MOST).map((person) => (
          <PersonRow
            key={person.id}
            person={person}
            on={invited.includes(person.id)}
            note={
              place && !place.conversation.memberIds.includes(person.id)
                ? `Not in ${place.name}: joins as a guest`
                : undefined
            }
            onPress={() => invite(person.id)}
          />
        ))}
      </View>
      {found.length === 0 && (
        <Hint>{typed ? 'Nobody matches.' : 'Nobody else is in this workspace yet.'}</Hint>
      )}
      {found.length > MOST && <Hint>{typed ? 'Type more to find others.' : 'Search to find others.'}</Hint>}
    </>
  );
}

/** A generator: only as many people are gone through as are needed. */
function* inOrder(people: Member[], first: Member[], me: Member): Iterable<Member> {
  // `first` is yielded unchecked, so it must hold nobody twice, nor `me`. The set keeps those
  // people, and `me`, from coming again out of `people`.
  const placed = new Set([me.id, ...first.map(({ id }) => id)]);
  yield* first;
  for (const person of people) if (!placed.has(person.id)) yield person;
}

function Chips({ ids, onRemove }: { ids: string[]; onRemove: (id: string) => void }) {
  const styles = useStyles();
  return (
    <ChipRow style={styles.row}>
      {ids.map((id) => (
        <Chip key={id} id={id} onPress={() => onRemove(id)} />
      ))}
    </ChipRow>
  );
}

/**
 * Shows the first name only, but is announced with the full one. The 32 points of height and the
 * slop of 6 above and below make 44 to tap.
 */
function Chip({ id, onPress }: { id: string; onPress: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  const name = useWorkspaceValue(({ displayName }) => displayName(id));
  return (
    <Pressable
      role="button"
      aria-label={`Remove ${name}`}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, pressed && styles.pressed]}
    >
      <Text numberOfLines={1} style={styles.name}>
        {firstName(name)}
      </Text>
      <Icon name="x" size={13} color={c.textMuted} />
    </Pressable>
  );
}

/** The margin of the screen around the chips. */
const EDGE = 16;

/**
 * `invited` and `chip` share the minimum height of 32 and must change together, or the reserved
 * space no longer fits a chip. The negative margin of `row` cancels the screen's margin, so the
 * chips can scroll up to its edges.
 */
const useStyles = createStyles((c) => ({
  // Kept free from the start: the people below would move with the first one, and the next tap hit another.
  invited: { minHeight: 32, marginTop: 12 },
  row: { marginHorizontal: -EDGE },
  chip: {
    minHeight: 32,
    maxWidth: 220,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: radius.pill,
    backgroundColor: c.surfaceSunken,
  },
  pressed: { backgroundColor: c.surfaceSelected },
  name: { ...type.small, flexShrink: 1, fontWeight: '600', color: c.textBody },
  rows: { gap: 2, marginTop: 8, marginHorizontal: -8 },
}));
