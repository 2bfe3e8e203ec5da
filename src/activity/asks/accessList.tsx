/*
 * Draws the requested folders, commands and websites as rows to tick, and keeps no state of its
 * own. The selection is a set of lists that run beside those of `access`: a row reads its tick at
 * its own index, and a press hands `onChange` a whole new selection made by `toggled`. The parent
 * must pass that back in before the tick shows.
 */
import { Text, View } from 'react-native';
import type { AccessSet } from '#/core/records/inbox';
import { Check } from '#/ui/controls/choice';
import { Icon, type IconName } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { type AccessSelection, commandOf, toggled } from '../accessRules';

interface AccessListProps {
  access: AccessSet;
  /**
   * `edit` runs parallel to `folders`: with folders a and b, `edit[1]` is about b, even if a is
   * read only and has no such row.
   */
  selection: AccessSelection;
  disabled: boolean;
  onChange: (selection: AccessSelection) => void;
}

/** What is asked for, piece by piece, each to be ticked or not. */
export function AccessList({ access, selection, disabled, onChange }: AccessListProps) {
  const styles = useStyles();
  // An index without an entry counts as unticked. Nothing but the position ties a tick to its
  // item, so reordering `access` under a kept selection would move ticks to other items.
  const tick = (list: keyof AccessSelection, index: number) => ({
    on: Boolean(selection[list][index]),
    disabled,
    onPress: () => onChange(toggled(selection, list, index)),
  });
  // Paths, rules and addresses serve as React keys, so each must occur once within its list. A
  // rule is keyed in full, and only its text goes through `commandOf`.
  return (
    <View role="group" aria-label="What it asks for" style={styles.list}>
      {access.folders.map(({ path, edit }, index) => (
        <View key={path}>
          <CheckRow {...tick('folders', index)} icon="folder-open" text={path} mono />
          <View style={styles.within}>
            {edit ? (
              <CheckRow
                {...tick('edit', index)}
                text="Can change files"
                without={!selection.folders[index]}
              />
            ) : (
              <Text style={styles.readOnly}>Read only</Text>
            )}
          </View>
        </View>
      ))}
      {access.commands.map((rule, index) => (
        <CheckRow
          key={rule}
          {...tick('commands', index)}
          icon="terminal"
          text={commandOf(rule)}
          note="Command"
        />
      ))}
      {access.web.map((address, index) => (
        <CheckRow key={address} {...tick('web', index)} icon="link" text={address} note="Website" />
      ))}
    </View>
  );
}

interface CheckRowProps {
  on: boolean;
  disabled: boolean;
  /** The folder that this choice belongs to isn't ticked. */
  without?: boolean;
  icon?: IconName;
  text: string;
  mono?: boolean;
  note?: string;
  onPress: () => void;
}

/**
 * Either flag locks the row, but they look different: `disabled` alone gives opacity 0.7, and
 * `without` gives 0.4, which also wins when both hold because it comes last in the style list.
 */
function CheckRow({ on, disabled, without, icon, text, mono, note, onPress }: CheckRowProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="checkbox"
      aria-checked={on}
      disabled={disabled || without}
      onPress={onPress}
      style={[styles.row, disabled && styles.settled, without && styles.without]}
    >
      <Check on={on} />
      {icon && <Icon name={icon} size={15} color={c.textMuted} />}
      <Text style={[styles.text, mono && styles.mono]}>{text}</Text>
      {note && <Text style={styles.note}>{note}</Text>}
    </Pressable>
  );
}

const useStyles = createStyles((c) => ({
  list: {
    paddingVertical: 4,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderRadius: 12,
    borderColor: c.lineFaint,
    backgroundColor: c.surfaceSunken,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44, paddingVertical: 6 },
  settled: { opacity: 0.7 },
  without: { opacity: 0.4 },
  // In line with the path above.
  within: { paddingLeft: 34 },
  text: { ...type.body, flex: 1, minWidth: 0, color: c.textStrong },
  mono: { fontFamily: fonts.mono, fontSize: 13, lineHeight: 18 },
  note: { ...type.small, color: c.textFaint },
  readOnly: { ...type.small, paddingBottom: 8, color: c.textMuted },
}));
