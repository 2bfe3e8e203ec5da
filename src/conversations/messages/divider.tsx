import { Text, View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';

/** A few words centred between two hairlines: a day, or where a conversation began anew. */
export function Divider({ label }: { label: string }) {
  const styles = useStyles();
  return (
    <View style={styles.divider}>
      <View style={styles.line} />
      <Text style={styles.label}>{label}</Text>
      <View style={styles.line} />
    </View>
  );
}

const useStyles = createStyles((c) => ({
  divider: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  line: { flex: 1, height: 1, backgroundColor: c.lineFaint },
  label: { ...type.meta, color: c.textFaint, flexShrink: 1, textAlign: 'center' },
}));
