/*
 * Draws a thin horizontal bar, filled from the left by a percentage in the caller's colour; the
 * track hides whatever would stick out past its rounded ends.
 */
import { View } from 'react-native';
import { createStyles } from '#/ui/theme';

interface BarProps {
  /** From 0 to 100. */
  percent: number;
  colour: string;
}

export function Bar({ percent, colour }: BarProps) {
  const styles = useStyles();
  return (
    <View style={styles.track}>
      <View style={[styles.bar, { width: `${percent}%`, backgroundColor: colour }]} />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  track: { height: 6, borderRadius: 3, backgroundColor: c.surfaceSelected, overflow: 'hidden' },
  bar: { height: 6, borderRadius: 3 },
}));
