/*
 * Gives cards about unfinished agent work their common look: an icon beside a column with title
 * and content, and a row of buttons beneath. The card makes no decisions itself; its callers pass
 * the buttons and fill the column, mostly with the two text pieces defined here, a plain remark
 * and a warning with an icon.
 */
import type { ReactNode } from 'react';
import { Text, View } from 'react-native';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';

interface LeftOpenCardProps {
  icon: IconName;
  title: string;
  /**
   * Stands under the title in the column beside the icon, whereas the actions get the full width
   * of the card.
   */
  children: ReactNode;
  /** The buttons. */
  actions: ReactNode;
}

/** What an agent left open, for the person to settle. */
export function LeftOpenCard({ icon, title, children, actions }: LeftOpenCardProps) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View accessibilityRole="summary" style={styles.card}>
      <View style={styles.top}>
        <Icon name={icon} size={17} color={c.warningText} style={styles.icon} />
        <View style={styles.words}>
          <Text style={styles.title}>{title}</Text>
          {children}
        </View>
      </View>
      <View style={styles.actions}>{actions}</View>
    </View>
  );
}

export function Remark({ quiet, children }: { quiet?: boolean; children: ReactNode }) {
  const styles = useStyles();
  // The later style wins, so quiet changes only the color and keeps the size and line height.
  return <Text style={[styles.line, quiet && styles.quiet]}>{children}</Text>;
}

/** A reason to think twice. */
export function Warning({ children }: { children: ReactNode }) {
  const { c } = useTheme();
  const styles = useStyles();
  return (
    <View style={styles.warning}>
      <Icon name="triangle-alert" size={12} color={c.warningText} style={styles.warningIcon} />
      <Text style={styles.warningText}>{children}</Text>
    </View>
  );
}

/**
 * The flex: 1 on words and warningText makes long text wrap beside its icon instead of running
 * past the edge. Buttons that don't fit on one line wrap to the next.
 */
const useStyles = createStyles((c) => ({
  card: {
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderRadius: 14,
    borderColor: c.warningLine,
    backgroundColor: c.warningSoft,
  },
  top: { flexDirection: 'row', gap: 10 },
  icon: { marginTop: 2 },
  words: { flex: 1, gap: 6 },
  title: { fontFamily: fonts.sans, fontSize: 15.5, lineHeight: 21, fontWeight: '700', color: c.textStrong },
  line: { ...type.small, fontSize: 13.5, lineHeight: 19, color: c.textBody },
  quiet: { color: c.textMuted },
  warning: { flexDirection: 'row', gap: 6 },
  warningIcon: { marginTop: 3 },
  warningText: { ...type.small, flex: 1, color: c.warningText },
  actions: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
}));
