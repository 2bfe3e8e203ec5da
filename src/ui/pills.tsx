/*
 * Draws choices as pills that wrap onto further rows, for picking one or several. An array as
 * `value` makes it several: that one check sets the roles, the check mark and how a pill is found
 * to be on. The choice stays with the caller, who learns which pill was pressed and passes a new
 * `value`.
 */
import { Text, View } from 'react-native';
import { Icon } from './icon';
import { Pressable } from './pressable';
import { createStyles, useTheme } from './theme';
import { radius, type } from './tokens';

/**
 * Null can be an id too, so a pill can stand for having no choice.
 */
type Choice = string | number | null;

interface PillsProps<Id extends Choice> {
  label: string;
  /** The detail is what a screen reader adds. */
  options: readonly { id: Id; label: string; detail?: string }[];
  /** The one that is on, or any number of them. */
  value: Choice | readonly Choice[];
  small?: boolean;
  /**
   * Holds for the whole group; one pill can't be disabled alone.
   */
  disabled?: boolean;
  /**
   * Gets the id whether the pill was on or off. Where several can be on, the caller adds or
   * removes it.
   */
  onPress: (id: Id) => void;
}

/** Short choices in rows that wrap. */
export function Pills<Id extends Choice>({
  label,
  options,
  value,
  small,
  disabled,
  onPress,
}: PillsProps<Id>) {
  const { c } = useTheme();
  const styles = useStyles();
  // An empty array still means several, so pass that and not null when nothing is on yet.
  const many = Array.isArray(value);
  return (
    <View role={many ? 'group' : 'radiogroup'} aria-label={label} style={styles.pills}>
      {options.map((option) => {
        // Compared without conversion: with `[1, 3]` the pill with id 3 is on, and one with id '3'
        // is not.
        const on = many ? value.includes(option.id) : option.id === value;
        // The pills stand 8 apart and each reaches 4 beyond its edge, so neighbours meet without
        // overlapping, and a small pill of 32 can be hit over a height of 40.
        return (
          <Pressable
            key={option.id}
            role={many ? 'checkbox' : 'radio'}
            aria-checked={on}
            aria-label={option.label}
            accessibilityHint={option.detail}
            disabled={disabled}
            hitSlop={4}
            onPress={() => onPress(option.id)}
            style={({ pressed }) => [
              styles.pill,
              small && styles.small,
              on && styles.on,
              pressed && styles.pressed,
            ]}
          >
            {many && on && <Icon name="check" size={14} color={c.actionPrimaryText} />}
            <Text numberOfLines={1} style={[styles.text, small && styles.smallText, on && styles.onText]}>
              {option.label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  pill: {
    minHeight: 36,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  small: { minHeight: 32, paddingHorizontal: 12 },
  on: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  pressed: { opacity: 0.7 },
  text: { ...type.ui, flexShrink: 1, fontWeight: '600', color: c.textBody },
  smallText: type.small,
  onText: { color: c.actionPrimaryText },
}));
