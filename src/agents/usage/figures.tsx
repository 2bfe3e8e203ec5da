import { Text, View } from 'react-native';
import type { UsageReport } from '#/core/records/usage';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import { figuresOf } from './totals';

export function Figures({ report }: { report: UsageReport }) {
  const styles = useStyles();
  return (
    <View style={styles.figures}>
      {figuresOf(report).map(({ value, caption, remark }) => (
        <View key={caption} accessible style={styles.figure}>
          <Text numberOfLines={1} adjustsFontSizeToFit style={styles.value}>
            {value}
          </Text>
          <Text style={styles.caption}>{caption}</Text>
          {remark && <Text style={styles.remark}>{remark}</Text>}
        </View>
      ))}
    </View>
  );
}

const useStyles = createStyles((c) => ({
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  // Two beside each other on a phone.
  figure: {
    flexGrow: 1,
    flexBasis: 140,
    paddingVertical: 12,
    paddingHorizontal: 14,
    borderWidth: 1,
    borderRadius: 16,
    borderColor: c.lineFaint,
    backgroundColor: c.surfaceRaised,
  },
  value: { ...serif(28), color: c.textStrong },
  caption: { ...type.small, color: c.textMuted },
  remark: { ...type.small, marginTop: 4, color: c.textFaint },
}));
