/*
 * Draws four grey placeholder rows, each a square beside two bars, in the place of a list that
 * hasn't loaded. It takes no props and keeps no state; a screen reader meets the whole as one
 * element with one label.
 */
import { View } from 'react-native';
import { createStyles } from '#/ui/theme';

/** Stands where messages will be. */
export function LoadingRows() {
  const styles = useStyles();
  return (
    <View accessible aria-label="Loading messages" style={styles.rows}>
      {(['62%', '44%', '80%', '36%'] as const).map((width) => (
        <View key={width} style={styles.row}>
          <View style={styles.face} />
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
 * `flex-end` stacks the rows at the bottom, and `overflow` cuts off what doesn't fit above.
 */
const useStyles = createStyles((c) => ({
  rows: { flex: 1, justifyContent: 'flex-end', overflow: 'hidden', paddingBottom: 10 },
  row: { flexDirection: 'row', gap: 10, paddingHorizontal: 16, paddingVertical: 10 },
  face: { width: 32, height: 32, borderRadius: 9, backgroundColor: c.surfaceSunken },
  bars: { flex: 1, gap: 8, paddingTop: 3 },
  bar: { height: 11, borderRadius: 5, backgroundColor: c.surfaceSunken },
}));
