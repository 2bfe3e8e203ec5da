/*
 * Draws one bar on a track under a line of words, and reads both texts out as a single label.
 */
import { Text, View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

interface BarRowProps {
  label: string;
  /** From 0 to 100. Even nothing shows as a sliver. */
  pct: number;
  right: string;
  colour: string;
}

export function BarRow({ label, pct, right, colour }: BarRowProps) {
  const styles = useStyles();
  // NaN has to become 0 before the limits, because Math.max and Math.min would pass it on and the
  // width would read "NaN%". So 0 and -5 both give 1, 140 gives 100, and 42.5 stays as it is.
  const width = Math.min(100, Math.max(1, pct || 0));
  return (
    <View accessible aria-label={`${label} ${right}`} style={styles.row}>
      <View style={styles.words}>
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.right}>{right}</Text>
      </View>
      <View style={styles.track}>
        <View style={[styles.bar, { width: `${width}%`, backgroundColor: colour }]} />
      </View>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  row: { gap: 3 },
  words: { flexDirection: 'row', justifyContent: 'space-between', gap: 10 },
  label: { ...type.small, flexShrink: 1, color: c.textBody },
  right: { ...type.small, fontVariant: ['tabular-nums'], color: c.textStrong },
  track: { height: 8, borderRadius: 4, backgroundColor: c.surfaceSunken },
  bar: { height: 8, borderRadius: 4 },
}));
