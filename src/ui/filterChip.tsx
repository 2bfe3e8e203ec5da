/*
 * Draws a filter as a pill, and a row in which such pills lie side by side. The chip keeps no
 * state: the caller says whether it is on and changes that when a press is reported.
 */
import type { ReactNode } from 'react';
import { type StyleProp, Text, type ViewStyle } from 'react-native';
import { ScrollView } from '#/platform/scrollView';
import { Icon, type IconName } from './icon';
import { Pressable } from './pressable';
import { createStyles, useTheme } from './theme';
import { fonts, radius } from './tokens';

interface FilterChipProps {
  label: string;
  on: boolean;
  /** It opens something to choose from. */
  menu?: boolean;
  icon?: IconName;
  onPress: () => void;
}

export function FilterChip({ label, on, menu, icon, onPress }: FilterChipProps) {
  const { c } = useTheme();
  const styles = useStyles();
  // One colour for the label and both icons, so that they stay readable together when the
  // background turns.
  const ink = on ? c.actionPrimaryText : c.textBody;
  return (
    <Pressable
      role="button"
      aria-selected={on}
      hitSlop={{ top: 6, bottom: 6 }}
      onPress={onPress}
      style={({ pressed }) => [styles.chip, on && styles.on, pressed && styles.pressed]}
    >
      {icon && <Icon name={icon} size={14} color={ink} />}
      <Text numberOfLines={1} style={[styles.label, { color: ink }]}>
        {label}
      </Text>
      {menu && <Icon name="chevron-down" size={14} color={ink} />}
    </Pressable>
  );
}

/** Filters side by side, which scroll when there are more than fit. */
export function ChipRow({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const styles = useStyles();
  // Taps on a chip count at once while the keyboard is open, instead of only closing it.
  return (
    <ScrollView
      horizontal
      keyboardShouldPersistTaps="handled"
      showsHorizontalScrollIndicator={false}
      style={[styles.row, style]}
      contentContainerStyle={styles.chips}
    >
      {children}
    </ScrollView>
  );
}

/**
 * A scroll view grows by default, so the row is told not to take spare height. The label may
 * shrink, which keeps the icons inside the chip's 220. The height of 32 and the press margin of 6
 * above and below make 44 to hit.
 */
const useStyles = createStyles((c) => ({
  row: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: 8, paddingHorizontal: 16 },
  chip: {
    minHeight: 32,
    maxWidth: 220,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: radius.pill,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  on: { borderColor: c.actionPrimaryBg, backgroundColor: c.actionPrimaryBg },
  pressed: { opacity: 0.7 },
  label: { fontFamily: fonts.sans, fontSize: 13.5, fontWeight: '500', flexShrink: 1 },
}));
