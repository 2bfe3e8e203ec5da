import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Spinner } from '#/ui/controls/marks';
import { Icon, type IconName } from '#/ui/icon';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** Lies over an app's page until that is there, and lets touches through. */
export function Opening({ title }: { title: string }) {
  const styles = useStyles();
  return (
    <View style={styles.opening}>
      <Spinner size={14} />
      <Text style={styles.text}>{`Opening ${title}…`}</Text>
    </View>
  );
}

interface PanelProps {
  icon: IconName;
  /**
   * Tints the icon only; the children bring their own colours.
   */
  colour: string;
  children: ReactNode;
}

/** Stands in place of an app's page. */
export function Panel({ icon, colour, children }: PanelProps) {
  const styles = useStyles();
  return (
    <View style={styles.panel}>
      <Icon name={icon} size={26} color={colour} />
      {children}
    </View>
  );
}

/**
 * Both components call this hook only when they render, by which time the module has been
 * evaluated.
 */
const useStyles = createStyles((c) => ({
  opening: {
    ...StyleSheet.absoluteFill,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: 24,
    pointerEvents: 'none',
  },
  panel: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 12, padding: 32 },
  text: { ...type.body, flexShrink: 1, textAlign: 'center', color: c.textMuted },
}));
