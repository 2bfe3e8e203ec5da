/*
 * Draws a row of choices as a radio group. The wrapper gives the group its role and spoken name,
 * and the pills inside report through `aria-checked` whether they are on. Neither part keeps
 * state: the parent says which pill is on and has to change that itself when `onPress` comes.
 */
import type { ReactNode } from 'react';
import { Pressable, Text, View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { radius, type } from '#/ui/tokens';

/** A row of choices of which one is on. It wraps. */
export function Pills({ label, children }: { label: string; children: ReactNode }) {
  return (
    <View role="radiogroup" aria-label={label} style={useStyles().pills}>
      {children}
    </View>
  );
}

interface PillProps {
  on: boolean;
  label: string;
  onPress: () => void;
  small?: boolean;
}

/**
 * Later styles win over earlier ones. As `on` comes after `pressed`, a pill that is on keeps its
 * dark fill under the finger, while one that is off turns to the hover colour.
 */
export function Pill({ on, label, onPress, small }: PillProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="radio"
      aria-checked={on}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [
        styles.pill,
        small && styles.small,
        pressed && styles.pressed,
        on && styles.on,
      ]}
    >
      <Text numberOfLines={1} style={[styles.label, small && styles.smallLabel, on && styles.onLabel]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * `small` replaces just the height and side padding of `pill`.
 */
const useStyles = createStyles((c) => ({
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  pill: {
    minHeight: 36,
    maxWidth: '100%',
    justifyContent: 'center',
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  small: { minHeight: 30, paddingHorizontal: 12 },
  pressed: { backgroundColor: c.surfaceHover },
  on: { borderColor: c.textStrong, backgroundColor: c.textStrong },
  label: { ...type.ui, fontWeight: '600', color: c.textBody },
  smallLabel: type.small,
  onLabel: { color: c.surfaceRaised },
}));
