/*
 * Draws a heatmap as small squares and a timeline as bars on tracks. The helpers for days do the
 * reckoning with dates, and the components turn the levels and percentages they get back into
 * colours and positions.
 */
import { Text, View } from 'react-native';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { palette, type } from '#/ui/tokens';
import { colourForTone, useBlockPalette } from '../palette';
import { BlockBox } from '../pieces';
import type { BlockKinds, BlockProps } from '../types';
import { barsOfDays, levelsOf } from './days';

/**
 * The level is the index, and levelsOf gives 0 to 4, so both lists need exactly five colours.
 */
const LEVELS = {
  light: [palette.ink150, '#D9EBA0', '#B5D45A', '#86A31A', '#5B7010'],
  dark: ['#26241F', '#3E4D0B', '#5B7010', '#86A31A', '#C6E84B'],
};

/**
 * Squares follow the dates, whatever the order of days in the block, because levelsOf sorts them.
 * They wrap where the width ends, so a row doesn't stand for a week.
 */
function Heatmap({ block: { label, days } }: BlockProps<'heatmap'>) {
  const styles = useStyles();
  const { dark } = useBlockPalette();
  const colours = LEVELS[dark ? 'dark' : 'light'];
  return (
    <BlockBox title={label}>
      <View style={styles.squares}>
        {inOrder(levelsOf(days), (level) => (
          <View style={[styles.square, { backgroundColor: colours[level] }]} />
        ))}
      </View>
    </BlockBox>
  );
}

function Timeline({ block: { title, items } }: BlockProps<'timeline'>) {
  const styles = useStyles();
  const colours = useBlockPalette();
  const bars = barsOfDays(items);
  return (
    <BlockBox title={title}>
      {inOrder(items, ({ label, tone }, place) => {
        // barsOfDays keeps one entry for each item in the same order, so the place finds the bar.
        // An item with unreadable dates, or with an end before its start, has undefined here and
        // shows its label above an empty track.
        const bar = bars[place];
        return (
          <View style={styles.item}>
            <Text style={styles.label}>{label}</Text>
            <View style={styles.track}>
              {bar && (
                <View
                  style={[
                    styles.bar,
                    { left: `${bar.left}%`, width: `${bar.width}%` },
                    { backgroundColor: colourForTone(colours, tone, place) },
                  ]}
                />
              )}
            </View>
          </View>
        );
      })}
    </BlockBox>
  );
}

/** Kinds that go by the day. */
export const DAY_KINDS: BlockKinds<'heatmap' | 'timeline'> = { heatmap: Heatmap, timeline: Timeline };

const useStyles = createStyles((c) => ({
  squares: { flexDirection: 'row', flexWrap: 'wrap', gap: 3 },
  square: { width: 10, height: 10, borderRadius: 2 },
  item: { gap: 3 },
  label: { ...type.small, color: c.textBody },
  track: { height: 12, borderRadius: 4, backgroundColor: c.surfaceSunken, overflow: 'hidden' },
  bar: { position: 'absolute', height: 12, borderRadius: 4 },
}));
