import { Text, View } from 'react-native';
import { createStyles } from './theme';
import { fonts } from './tokens';

/** How many things wait for the person; nothing when none does. The label is for a screen reader. */
export function Waiting({ count, label }: { count: number; label: string }) {
  const styles = useStyles();
  if (count === 0) return null;
  return (
    <View role="img" aria-label={label} style={styles.waiting}>
      <View style={styles.dot} />
      <Text style={styles.count}>{count}</Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  waiting: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  dot: { width: 6, height: 6, borderRadius: 3, backgroundColor: c.warningText },
  count: { fontFamily: fonts.sans, fontSize: 13.5, fontWeight: '600', color: c.warningText },
}));
