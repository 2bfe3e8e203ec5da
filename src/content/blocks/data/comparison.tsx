/*
 * Lists items in rows, each with its value before, its value after and the change between them.
 * Both the words for the change and the verdict on it come from changeOf, so a row only lays them
 * out and picks the colour.
 */
import { Text, View } from 'react-native';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useBlockPalette } from '../palette';
import { BlockBox } from '../pieces';
import type { BlockProps } from '../types';
import { changeOf } from './changes';

export function Comparison({ block: { title, items } }: BlockProps<'comparison'>) {
  const styles = useStyles();
  const { success, danger } = useBlockPalette();
  return (
    <BlockBox title={title}>
      {inOrder(items, (item) => {
        // The verdict isn't the sign of the change. From 10 to 5 with good set to 'down' reads
        // "−50%" in the success colour, and from 3 to 3 reads "+0%" in that colour too.
        const { words, isGood } = changeOf(item);
        return (
          <View style={styles.row}>
            <Text style={styles.label}>{item.label}</Text>
            <Text style={styles.before}>{item.before}</Text>
            <Text style={styles.after}>{`→ ${item.after}${item.unit ? ` ${item.unit}` : ''}`}</Text>
            <Text style={[styles.change, { color: isGood ? success : danger }]}>{words}</Text>
          </View>
        );
      })}
    </BlockBox>
  );
}

const useStyles = createStyles((c) => ({
  row: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  // The label keeps some room even beside whole sentences.
  label: { ...type.body, flex: 1, minWidth: '30%', color: c.textBody },
  before: { ...type.small, flexShrink: 1, fontVariant: ['tabular-nums'], color: c.textFaint },
  after: {
    ...type.body,
    flexShrink: 1,
    fontWeight: '600',
    fontVariant: ['tabular-nums'],
    color: c.textStrong,
  },
  change: { ...type.small, fontVariant: ['tabular-nums'] },
}));
