/*
 * Draws one person as a row with face, name, a second line and a check box, and reports presses.
 * Whether the person is picked is decided by the caller through `on`, which sets the background,
 * the box and the announced state together.
 */
import { Text, View } from 'react-native';
import type { Member } from '#/core/records/workspace';
import { PersonFace } from '#/ui/faces';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface PersonRowProps {
  person: Member;
  on: boolean;
  /** In place of the handle. */
  note?: string;
  /**
   * Called for picking and unpicking alike, without saying which.
   */
  onPress: () => void;
}

/** A person to invite. */
export function PersonRow({ person, on, note, onPress }: PersonRowProps) {
  const styles = useStyles();
  // `pressed` stands last in the style list, so its background covers that of a picked row while a
  // finger is down. The handle is used only when `note` is undefined: an empty note would leave
  // the line blank.
  return (
    <Pressable
      role="checkbox"
      aria-checked={on}
      aria-label={person.displayName}
      onPress={onPress}
      style={({ pressed }) => [styles.row, on && styles.on, pressed && styles.pressed]}
    >
      <PersonFace member={person} size={36} />
      <View style={styles.text}>
        <Text numberOfLines={1} style={styles.name}>
          {person.displayName}
        </Text>
        <Text numberOfLines={1} style={styles.note}>
          {note ?? `@${person.handle}`}
        </Text>
      </View>
      <View style={[styles.box, on && styles.checked]}>
        {on && <Icon name="check" size={14} color="#FFFFFF" strokeWidth={2.5} />}
      </View>
    </Pressable>
  );
}

/**
 * The box measures 22 with or without its border, so ticking it moves nothing in the row.
 */
const useStyles = createStyles((c) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 8,
    paddingHorizontal: 12,
    borderRadius: 12,
  },
  on: { backgroundColor: c.surfaceSelected },
  pressed: { backgroundColor: c.surfaceHover },
  text: { flex: 1 },
  name: { ...type.ui, color: c.textStrong },
  note: { ...type.small, color: c.textFaint },
  box: {
    width: 22,
    height: 22,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 6,
    borderColor: c.lineStrong,
  },
  checked: { borderWidth: 0, backgroundColor: c.success },
}));
