/*
 * Renders a pressable row with a plus and a label, and passes each press on to the caller. It
 * keeps no state of its own.
 */
import { Text } from 'react-native';
import { Icon } from '#/ui/icon';
import { Pressable } from '#/ui/pressable';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** Stands at the end of a list and adds to it. */
export function AddLine({ label, onPress }: { label: string; onPress: () => void }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.line, pressed && styles.pressed]}
    >
      <Icon name="plus" size={17} color={c.textMuted} />
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  );
}

/**
 * A minimum height instead of a fixed one lets the row grow when a long label wraps. The label
 * wraps because flexShrink holds it within the row.
 */
const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44, paddingHorizontal: 16 },
  pressed: { backgroundColor: c.surfaceHover },
  label: { ...type.body, color: c.textMuted, flexShrink: 1 },
}));
