/*
 * Draws four placeholder rows, each with a sunken face and two bars, the second bar of another
 * width in each row. The wrapper is one accessible element, so a screen reader meets a single
 * label instead of the shapes.
 */
import { View } from 'react-native';
import { createStyles } from './theme';

interface LoadingRowsProps {
  label?: string;
  /** How large the faces will be. */
  face?: number;
}

/** Stands where messages, or other rows with faces, will be. */
export function LoadingRows({ label = 'Loading messages', face = 32 }: LoadingRowsProps) {
  const styles = useStyles();
  // The widths serve as keys too, so no two of them may be equal.
  return (
    <View accessible aria-label={label} style={styles.rows}>
      {(['62%', '44%', '80%', '36%'] as const).map((width) => (
        <View key={width} style={styles.row}>
          <View style={[styles.face, { width: face, height: face }]} />
          <View style={styles.bars}>
            <View style={[styles.bar, { width: 140 }]} />
            <View style={[styles.bar, { width }]} />
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * The rows gather at the bottom, and what doesn't fit is cut off at the top.
 */
const useStyles = createStyles((c) => ({
  rows: { flex: 1, justifyContent: 'flex-end', overflow: 'hidden', paddingBottom: 10 },
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 16, paddingVertical: 10 },
  face: { borderRadius: 9, backgroundColor: c.surfaceSunken },
  bars: { flex: 1, gap: 8, paddingTop: 3 },
  bar: { height: 11, borderRadius: 5, backgroundColor: c.surfaceSunken },
}));
