/*
 * Draws the number of replies, or words for none when it is 0, followed by a thin horizontal line.
 */
import { Text, View } from 'react-native';
import { plural } from '#/core/text/format';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** Stands between a thread's root and its replies. */
export function RepliesLine({ count }: { count: number }) {
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <Text style={styles.count}>{count === 0 ? 'No replies yet' : plural(count, 'reply', 'replies')}</Text>
      <View style={styles.rule} />
    </View>
  );
}

/**
 * `flex: 1` makes the rule take whatever width the words leave, so it needs no size of its own.
 */
const useStyles = createStyles((c) => ({
  line: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 16, paddingVertical: 10 },
  count: { ...type.meta, fontWeight: '600', color: c.textMuted },
  rule: { flex: 1, height: 1, backgroundColor: c.lineFaint },
}));
