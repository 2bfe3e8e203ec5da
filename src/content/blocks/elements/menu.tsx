/*
 * Lets someone pick from a list in a sheet: extra actions, or a menu of options, people or rooms.
 * Each source is turned into plain options for Picker, which draws the button and opens the sheet,
 * where Choices draws the rows. A press goes back through onPick to settle, and the new picks
 * return as props; the only state kept here is whether the sheet is open.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { BlockOption } from '#/core/records/blocks';
import { text } from '#/core/records/check';
import { createFinder } from '#/core/text/finder';
import { useWorkspaceNow, useWorkspaceValue } from '#/core/workspace/context';
import { LongList } from '#/platform/longList';
import { Button } from '#/ui/controls/button';
import { toggled } from '#/ui/controls/choice';
import { Icon } from '#/ui/icon';
import { Done } from '#/ui/pickSheet';
import { Pressable } from '#/ui/pressable';
import { SearchedList } from '#/ui/searchedList';
import { Sheet, useSheet } from '#/ui/sheet';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { peopleIn, stillOffered } from './offered';
import type { ElementProps } from './types';

/**
 * Passing no icon matters: Picker then gives the button its title as the accessibility label while
 * nothing is picked, as "⋯" alone says little when read aloud.
 */
export function Overflow({ element, value, disabled, busy, settle }: ElementProps<'overflow'>) {
  return (
    <Picker
      title="More"
      otherwise="⋯"
      options={element.options}
      picked={value?.value ? [value.value] : []}
      disabled={disabled}
      busy={busy}
      onPick={(option) => settle({ value: option })}
    />
  );
}

export function Menu({ element, value, disabled, busy, settle, roomId }: ElementProps<'menu'>) {
  const { kind, multiple = false, initial, options } = element;
  const workspaceNow = useWorkspaceNow();
  // Any value outweighs the initial choice, even an empty one, so a menu that was cleared stays
  // cleared. A single value becomes a list of one.
  const picked = value ? (value.values ?? (value.value ? [value.value] : [])) : [initial ?? []].flat();
  const placeholder = text(element.placeholder);
  const picker = {
    title: placeholder || 'Choose',
    otherwise: placeholder || 'Choose…',
    icon: 'chevron-down',
    picked,
    disabled,
    busy,
    multiple,
    onPick(option: string) {
      // Picks that stillOffered turns down are dropped before the new one is toggled, or they
      // would be settled again along with it. If a and b are picked, b is gone and c is pressed, a
      // and c remain. The workspace is read at the press, not at the last render.
      const shown = picked.filter((one) => stillOffered(element, one, roomId, workspaceNow()));
      settle(multiple ? { values: toggled(shown, option) } : { value: option });
    },
  } as const;
  if (kind === 'people') return <PeoplePicker {...picker} roomId={roomId} />;
  if (kind === 'rooms') return <RoomPicker {...picker} />;
  return <Picker {...picker} options={options ?? []} />;
}

/**
 * The state may not have the room, so memberIds can be undefined when it reaches peopleIn. Names
 * are only shown; the id is what gets picked, which keeps two people of the same name apart.
 */
function PeoplePicker({ roomId, ...picker }: Omit<PickerProps, 'options'> & { roomId: string }) {
  const people = useWorkspaceValue((workspace) => workspace.people);
  const memberIds = useWorkspaceValue(({ state }) => state.conversations.get(roomId)?.memberIds);
  const options = peopleIn(memberIds, people).map(({ id, displayName }) => ({
    text: displayName,
    value: id,
  }));
  return <Picker {...picker} options={options} />;
}

function RoomPicker(picker: Omit<PickerProps, 'options'>) {
  const rooms = useWorkspaceValue((workspace) => workspace.rooms);
  return <Picker {...picker} options={rooms.map(({ id, name }) => ({ text: `#${name}`, value: id }))} />;
}

interface PickerProps {
  title: string;
  /** What the button says while nothing is picked. */
  otherwise: string;
  icon?: 'chevron-down';
  options: BlockOption[];
  picked: string[];
  disabled: boolean;
  busy: boolean;
  /**
   * Each press then settles by itself and the sheet stays open until it is closed. The button
   * doesn't show as busy meanwhile.
   */
  multiple?: boolean;
  /**
   * Gets the one option that was pressed, even with multiple; the caller works out the new list.
   */
  onPick: (value: string) => void;
}

/** A button that says what is picked, and opens the list to pick from. */
function Picker({ title, otherwise, icon, disabled, busy, ...choices }: PickerProps) {
  const [open, setOpen] = useState(false);
  const { options, picked, multiple } = choices;
  // Names follow the order of the options, not of the picks. A pick without an option adds no
  // name.
  const names = options.filter(({ value }) => picked.includes(value)).map((option) => option.text);
  // Above 40 options the sheet leaves scrolling to the list inside it, which also gets a search.
  const long = options.length > 40;
  return (
    <>
      <Button
        size="sm"
        variant="secondary"
        iconRight={icon}
        disabled={disabled}
        busy={busy && !multiple}
        accessibilityLabel={names.length === 0 && !icon ? title : undefined}
        onPress={() => setOpen(true)}
      >
        {names.join(', ') || otherwise}
      </Button>
      {open && (
        <Sheet
          title={title}
          full={long}
          scroll={!long}
          foot={multiple ? <Done /> : undefined}
          onClose={() => setOpen(false)}
        >
          <Choices {...choices} long={long} />
        </Sheet>
      )}
    </>
  );
}

/**
 * Made once for the module rather than on each render. It searches the text of an option, not its
 * value.
 */
const findOptions = createFinder<BlockOption>(({ text }) => [text]);

type ChoicesProps = Pick<PickerProps, 'options' | 'picked' | 'multiple' | 'onPick'> & { long: boolean };

function Choices({ options, picked, multiple = false, onPick, long }: ChoicesProps) {
  const { close } = useSheet();
  // A single choice is handed to close, so picking also shuts the sheet. With multiple the sheet
  // stays, and the row is ticked when picked changes.
  const draw = ({ text, value }: BlockOption) => (
    <ChoiceRow
      key={value}
      label={text}
      on={picked.includes(value)}
      role={multiple ? 'checkbox' : 'radio'}
      onPress={() => (multiple ? onPick(value) : close(() => onPick(value)))}
    />
  );
  if (!long) return <View>{options.map(draw)}</View>;
  // A tick changes picked but not the items found, so extraData tells the list to draw its rows
  // again.
  return (
    <SearchedList items={options} find={findOptions}>
      {(found) => (
        <LongList
          data={found}
          extraData={picked}
          keyExtractor={({ value }) => value}
          estimatedItemSize={48}
          renderItem={({ item }) => draw(item)}
          style={{ flex: 1 }}
        />
      )}
    </SearchedList>
  );
}

interface ChoiceRowProps {
  label: string;
  on: boolean;
  role: 'checkbox' | 'radio';
  onPress: () => void;
}

function ChoiceRow({ label, on, role, onPress }: ChoiceRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role={role}
      aria-checked={on}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Text style={styles.label}>{label}</Text>
      {on && <Icon name="check" size={18} color={c.textStrong} />}
    </Pressable>
  );
}

/**
 * The least height of a row matches the estimatedItemSize of the long list, so change them
 * together. A label that wraps makes its row taller.
 */
const useStyles = createStyles((c) => ({
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 4,
    borderBottomWidth: 1,
    borderColor: c.lineFaint,
  },
  pressed: { backgroundColor: c.surfaceHover },
  label: {
    fontFamily: fonts.sans,
    fontSize: 15.5,
    lineHeight: 20,
    flex: 1,
    paddingVertical: 12,
    color: c.textStrong,
  },
}));
