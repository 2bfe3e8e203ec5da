/*
 * Draws one field of a task as a row: plain text when the field has no sheet, otherwise a button
 * that opens the sheet, with a cross beside it if the value can be cleared. Presses go to the
 * `ops` of useTask, so the row holds no state and has to stand inside the task context.
 */
import { Text, View } from 'react-native';
import { IconButton } from '#/ui/controls/button';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';
import type { TaskField } from './fields';
import { useTask } from './taskContext';

/** A press opens the sheet that changes the field, and the cross takes its value off. */
export function FieldRow({ field }: { field: TaskField }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { ops } = useTask();
  const { name, value, empty, late, sheet, clear } = field;
  // This is the patch itself and not just a yes or no, because the cross hands it to `ops.save`.
  // Without a sheet it is falsy, so a member who may not change the field gets no cross either.
  const clearing = sheet && clear;
  const content = (
    <>
      <Text style={styles.name}>{name}</Text>
      <Text style={[styles.value, empty && styles.empty, late && styles.late]}>{value}</Text>
    </>
  );
  // Nothing can be pressed here, so the row is one accessible element with a label such as "Due:
  // No due date".
  if (!sheet) {
    return (
      <View accessible aria-label={`${name}: ${value}`} style={[styles.row, styles.field]}>
        {content}
      </View>
    );
  }
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={`${name}: ${value}`}
        onPress={() => ops.open(sheet)}
        style={({ pressed }) => [styles.field, pressed && styles.pressed]}
      >
        {content}
        {!clearing && <Icon name="chevron-right" size={17} color={c.textFaint} />}
      </Pressable>
      {clearing && (
        <View style={styles.clear}>
          <IconButton
            icon="x"
            size={17}
            label={`Clear ${name.toLowerCase()}`}
            onPress={() => ops.act(() => ops.save(clearing))}
          />
        </View>
      )}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: 1, borderColor: c.lineFaint },
  field: { flex: 1, minHeight: 46, flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 8 },
  pressed: { backgroundColor: c.surfaceHover },
  name: { ...type.body, width: 92, color: c.textFaint },
  value: { ...type.body, flex: 1, minWidth: 0, color: c.textStrong },
  empty: { color: c.textFaint },
  // Its cross stands below the arrows of the other rows.
  clear: { marginRight: -13 },
  late: { color: c.dangerText },
}));
