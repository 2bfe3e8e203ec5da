import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { useComposerInset } from '#/composer/inset';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface FootBarProps {
  icon: IconName;
  text: string;
  /** What a screen reader calls the bar. */
  label?: string;
  /** What can be done about it. */
  children?: ReactNode;
}

/** Stands in place of the composer where the person can't write, and says why. */
export function FootBar({ icon, text, label, children }: FootBarProps) {
  const { c } = useTheme();
  const styles = useStyles();
  const inset = useComposerInset();
  return (
    <View
      role={label ? 'region' : undefined}
      aria-label={label}
      style={[styles.bar, { paddingBottom: Math.max(inset, 12) }]}
    >
      <View style={styles.line}>
        <Icon name={icon} size={16} color={c.textMuted} />
        <Text style={styles.text}>{text}</Text>
      </View>
      {children}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  bar: {
    gap: 10,
    paddingTop: 12,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: c.lineFaint,
    backgroundColor: c.surfaceSunken,
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  text: { ...type.small, flex: 1, color: c.textMuted },
}));
