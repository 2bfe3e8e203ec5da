/*
 * Draws options as chips, as checkboxes when several can be picked and as radio buttons otherwise.
 * It keeps no state: the caller passes what is picked, hears of each press and passes the new
 * picks back. The roles and `aria-checked` tell screen readers what the colours tell the eye.
 */
import { Pressable, Text, View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';

interface ChipsProps<Id extends string> {
  label: string;
  options: readonly { id: Id; label: string }[];
  /**
   * A list even when only one can be picked; it then holds that one id.
   */
  picked: readonly Id[];
  /** Any number of them can be picked. */
  many?: boolean;
  /**
   * Called for a chip that is already picked too, so the caller decides whether that takes it
   * away.
   */
  onPress: (id: Id) => void;
}

/** Short choices in rows that wrap. */
export function Chips<Id extends string>({ label, options, picked, many, onPress }: ChipsProps<Id>) {
  const styles = useStyles();
  return (
    <View role={many ? 'group' : 'radiogroup'} aria-label={label} style={styles.chips}>
      {options.map((option) => {
        const on = picked.includes(option.id);
        return (
          <Pressable
            key={option.id}
            role={many ? 'checkbox' : 'radio'}
            aria-checked={on}
            hitSlop={4}
            onPress={() => onPress(option.id)}
            style={({ pressed }) => [styles.chip, on && styles.on, pressed && styles.pressed]}
          >
            <Text style={[styles.text, on && styles.onText]}>{option.label}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  chip: {
    minHeight: 34,
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  on: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  pressed: { opacity: 0.7 },
  text: { ...type.ui, color: c.textBody },
  onText: { color: c.actionPrimaryText },
}));
