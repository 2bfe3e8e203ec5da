/*
 * Shows people and agents as one searchable list with checkboxes, under whatever the caller places
 * on top. The caller owns the selection and the list's ref, while the picker keeps the search text
 * and a measured height. Both groups are filtered and flattened into a single array of labels and
 * members, which the list renders row by row. Rows and the chips of those already chosen report
 * through the same `onToggle`, and the changed `selected` comes back as a prop.
 */
import type { LegendListRef } from '@legendapp/list/react-native';
import { type ReactElement, type ReactNode, type RefObject, useState } from 'react';
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { firstName } from '#/core/text/format';
import { useWorkspaceValue } from '#/core/workspace/context';
import { findMembers } from '#/core/workspace/findMembers';
import { LongList } from '#/platform/longList';
import { Avatar } from '#/ui/controls/avatar';
import { Check } from '#/ui/controls/choice';
import { SearchInput } from '#/ui/controls/input';
import { GroupedRow } from '#/ui/controls/lists';
import { Hint, Label } from '#/ui/controls/text';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, radius, type } from '#/ui/tokens';
import { ownerLabel } from '../rules';

interface MemberPickerProps {
  /**
   * Made by the caller, so that it can scroll the list too, for example back to a field in
   * `children`.
   */
  list: RefObject<LegendListRef | null>;
  people: Member[];
  agents: Member[];
  /**
   * May hold ids that are in neither list, such as agents that are not on offer at the moment.
   * They show up nowhere here.
   */
  selected: readonly string[];
  onToggle: (id: string) => void;
  /** Stands below everyone. */
  note: ReactElement;
  /** Stands above and scrolls with the list. */
  children?: ReactNode;
}

/**
 * One row of the list. `first` and `last` tell `GroupedRow` where its group begins and ends.
 */
type Entry = { key: string } & (
  | { kind: 'label'; text: string }
  | { kind: 'member'; member: Member; first: boolean; last: boolean }
);

/** Picks people and agents. It scrolls by itself: a workspace may have thousands. */
export function MemberPicker({
  list,
  people,
  agents,
  selected,
  onToggle,
  note,
  children,
}: MemberPickerProps) {
  const [typed, setTyped] = useState('');
  // Height of `children`, 0 until it has been laid out. Scrolling this far puts the content below
  // it at the top: the chips, if there are any, and the search field.
  const [above, setAbove] = useState(0);

  const filter = typed.trim().replace(/^@/, '');
  // A group in which nobody is found loses its label too, so `entries` is empty exactly when there
  // is nobody to show.
  const entries = [
    ...group('People', findMembers(people, filter)),
    ...group('Agents', findMembers(agents, filter)),
  ];
  // Taken from the full lists and not from the found ones, so the chips stay while a search hides
  // their rows. They follow the order of the lists, people first, not the order of picking.
  const chosen = [...people, ...agents].filter(({ id }) => selected.includes(id));

  return (
    <LongList
      ref={list}
      data={entries}
      extraData={selected}
      keyExtractor={({ key }) => key}
      getItemType={({ kind }) => kind}
      estimatedItemSize={56}
      recycleItems
      renderItem={({ item }) =>
        item.kind === 'label' ? (
          <Label>{item.text}</Label>
        ) : (
          <GroupedRow first={item.first} last={item.last}>
            <MemberRow member={item.member} on={selected.includes(item.member.id)} onToggle={onToggle} />
          </GroupedRow>
        )
      }
      ListHeaderComponent={
        <>
          <View onLayout={({ nativeEvent }) => setAbove(nativeEvent.layout.height)}>{children}</View>
          {chosen.length > 0 && <Chosen members={chosen} onRemove={onToggle} />}
          <SearchInput
            value={typed}
            onChangeText={setTyped}
            // The field scrolls to the top, where the keyboard leaves room for the people found.
            onFocus={() => void list.current?.scrollToOffset({ offset: above, animated: true })}
            placeholder={agents.length > 0 ? 'Find people or agents' : 'Find people'}
            autoCorrect={false}
            autoCapitalize="none"
          />
          {entries.length === 0 && (
            <Hint>
              {filter ? `No one called “${typed.trim()}”.` : 'Nobody else is in this workspace yet.'}
            </Hint>
          )}
        </>
      }
      ListFooterComponent={note}
      showsVerticalScrollIndicator={false}
      style={{ flex: 1 }}
      contentContainerStyle={{ paddingBottom: 12 }}
    />
  );
}

/**
 * For ana and ben it gives the label, ana with `first` and ben with `last`. A single member has
 * both.
 */
function group(title: string, members: Member[]): Entry[] {
  if (members.length === 0) return [];
  // The title serves as the label's key in the same list as the member ids, so the two groups need
  // different titles.
  return [
    { kind: 'label', key: title, text: title },
    ...members.map(
      (member, index): Entry => ({
        kind: 'member',
        key: member.id,
        member,
        first: index === 0,
        last: index === members.length - 1,
      }),
    ),
  ];
}

interface MemberRowProps {
  member: Member;
  on: boolean;
  onToggle: (id: string) => void;
}

/**
 * Pressing anywhere on the row toggles the member. The row as a whole is the checkbox for screen
 * readers, named by the display name.
 */
function MemberRow({ member, on, onToggle }: MemberRowProps) {
  const styles = useStyles();
  // `owner` is false for a person, which leaves just the handle on the second line. An agent gets
  // "yours" or "Ben's" after it.
  const { online, owner } = useWorkspaceValue((workspace) => ({
    online: workspace.agentOnline(member.id),
    owner: member.kind === 'agent' && ownerLabel(member, workspace),
  }));
  const { id, displayName, handle, kind, photoUrl } = member;
  return (
    <Pressable
      role="checkbox"
      aria-label={displayName}
      aria-checked={on}
      onPress={() => onToggle(id)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Avatar name={displayName} handle={handle} kind={kind} photo={photoUrl} offline={!online} size={32} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {displayName}
        </Text>
        <Text numberOfLines={1} style={styles.meta}>
          @{handle}
          {owner ? ` · ${owner}` : ''}
        </Text>
      </View>
      <Check on={on} />
    </Pressable>
  );
}

/**
 * Everyone here is selected, so the toggle passed as `onRemove` takes them out. The chips are 30
 * high, and `hitSlop` makes that 38 for a finger.
 */
function Chosen({ members, onRemove }: { members: Member[]; onRemove: (id: string) => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.chips}>
      {members.map(({ id, displayName, handle, kind, photoUrl }) => (
        <Pressable
          key={id}
          role="button"
          aria-label={`Take out ${displayName}`}
          hitSlop={4}
          onPress={() => onRemove(id)}
          style={[styles.chip, kind === 'agent' && styles.agentChip]}
        >
          <Avatar name={displayName} handle={handle} kind={kind} photo={photoUrl} size={20} />
          <Text style={styles.chipText}>{firstName(displayName)}</Text>
          <Icon name="x" size={13} color={c.textMuted} />
        </Pressable>
      ))}
    </View>
  );
}

/**
 * A row's minimum height of 56 matches the list's `estimatedItemSize`. Change them together, or
 * the list's estimate is off.
 */
const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56, paddingHorizontal: 14 },
  pressed: { backgroundColor: c.surfaceHover },
  words: { flex: 1, gap: 2 },
  name: { fontFamily: fonts.sans, fontSize: 15, lineHeight: 19, fontWeight: '600', color: c.textStrong },
  meta: { ...type.meta, color: c.textFaint },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginBottom: 10 },
  chip: {
    height: 30,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingLeft: 5,
    paddingRight: 9,
    borderWidth: 1,
    borderColor: c.line,
    borderRadius: radius.pill,
    backgroundColor: c.surfaceRaised,
  },
  agentChip: { borderColor: c.agentLine, backgroundColor: c.agentWash },
  chipText: { fontFamily: fonts.sans, fontSize: 13.5, fontWeight: '500', color: c.textBody },
}));
