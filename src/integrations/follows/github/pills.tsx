/*
 * Draws the rounded choices of the GitHub follow settings. The group wraps its children over as
 * many rows as they need and is announced as one; a pill in it is a checkbox that keeps no state,
 * so a press changes nothing on screen until the caller passes a new `on`. A suggestion borrows
 * the same outline but acts as a button.
 */
import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import { Icon } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';

/** Choices of which any number can be on. They wrap. */
export function Pills({ label, children }: { label?: string; children: ReactNode }) {
  return (
    <View role="group" aria-label={label} style={useStyles().pills}>
      {children}
    </View>
  );
}

interface PillProps {
  label: string;
  /** What a screen reader adds. */
  hint?: string;
  on: boolean;
  onPress: () => void;
}

export function Pill({ label, hint, on, onPress }: PillProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // Styles later in the list win: while a finger is down, the pressed fill covers the selected
  // one. The state is also told by the check mark and by aria-checked, so it doesn't rest on
  // colour alone.
  return (
    <Pressable
      role="checkbox"
      aria-checked={on}
      aria-label={label}
      accessibilityHint={hint}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.pill, on && styles.on, pressed && styles.pressed]}
    >
      {on && <Icon name="check" size={14} color={c.textStrong} />}
      <Text numberOfLines={1} style={[styles.label, on && styles.onLabel]}>
        {label}
      </Text>
    </Pressable>
  );
}

interface SuggestionProps {
  repository: string;
  disabled: boolean;
  onPress: () => void;
}

/** A repository to follow at one press. */
export function Suggestion({ repository, disabled, onPress }: SuggestionProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={`Follow ${repository}`}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.pill, pressed && styles.pressed, disabled && styles.dimmed]}
    >
      <Text numberOfLines={1} style={styles.label}>
        {repository}
      </Text>
    </Pressable>
  );
}

/**
 * The gap of 8 is twice the hitSlop of 4, so the touch areas of neighbours meet without
 * overlapping. The label shrinks inside a pill of at most the full width, so a long repository
 * name is cut to one line.
 */
const useStyles = createStyles((c) => ({
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  pill: {
    minHeight: 34,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.lineStrong,
  },
  on: { borderColor: c.controlChecked, backgroundColor: c.surfaceSelected },
  pressed: { backgroundColor: c.surfaceHover },
  dimmed: { opacity: 0.4 },
  label: { ...type.small, flexShrink: 1, color: c.textBody },
  onLabel: { fontWeight: '600', color: c.textStrong },
}));
