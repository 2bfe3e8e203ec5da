/*
 * Lays out figures as cards that wrap to the width there is. Each card is read out as one element,
 * and a value too long for its line shrinks instead of wrapping.
 */
import { Text, View } from 'react-native';
import { createStyles } from '#/ui/theme';
import { serif, type } from '#/ui/tokens';
import type { Figure } from './totals';

interface FiguresProps {
  figures: readonly Figure[];
  /** The least width of a figure. With the usual one, two stand beside each other on a phone. */
  width?: number;
}

/**
 * Captions serve as keys, so they must differ within one list. The width is only a starting point:
 * cards grow to share what is left of their row, so one alone in the last row spans it.
 */
export function Figures({ figures, width = 140 }: FiguresProps) {
  const styles = useStyles();
  return (
    <View style={styles.figures}>
      {figures.map(({ value, caption, remark }) => (
        <View key={caption} accessible style={[styles.figure, { flexBasis: width }]}>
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
  figure: {
    flexGrow: 1,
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
