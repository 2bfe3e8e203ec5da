/*
 * Draws numbers as tiles, each with an optional change and a small line of recent values. Whether
 * the change goes the right way decides the colour of the change and, unless the stat has a tone,
 * of the line as well.
 */
import { Text, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import type { BlockStat } from '#/core/records/blocks';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { colourForTone, useBlockPalette } from '../palette';
import type { BlockProps } from '../types';
import { lineThrough } from './chart/path';
import { numberOf } from './numbers';

export function Stat({ block }: BlockProps<'stat'>) {
  return (
    <View style={useStyles().tiles}>
      {inOrder(block.stats, (stat) => (
        <Tile {...stat} />
      ))}
    </View>
  );
}

function Tile({ label, value, unit, delta, trend = [], tone }: BlockStat) {
  const styles = useStyles();
  const colours = useBlockPalette();
  // Up is good unless the delta says otherwise, so 'down' with good set to 'down' is a success.
  // Without a delta, the line falls back to the success colour.
  const isGood = !delta || delta.direction === (delta.good ?? 'up');
  const verdict = isGood ? colours.success : colours.danger;
  // An entry that isn't a usable number flattens away, and its neighbours close up. The line needs
  // two values or more, as Spark divides by their count less one.
  const values = trend.flatMap((one) => numberOf(one) ?? []);
  return (
    <View style={styles.tile}>
      <Text style={styles.label}>{label}</Text>
      <Text style={styles.value}>
        {value}
        {unit ? <Text style={styles.unit}>{` ${unit}`}</Text> : null}
      </Text>
      {delta && (
        <Text style={[styles.delta, { color: verdict }]}>
          {`${delta.direction === 'up' ? '▲' : '▼'} ${delta.value}`}
        </Text>
      )}
      {values.length > 1 && <Spark values={values} colour={tone ? colourForTone(colours, tone) : verdict} />}
    </View>
  );
}

/** How a number has gone lately, without a scale. */
function Spark({ values, colour }: { values: number[]; colour: string }) {
  const least = Math.min(...values);
  // Equal values have a range of 0; dividing by 1 instead draws them as a flat line at the bottom.
  const range = Math.max(...values) - least || 1;
  // As y grows downwards, the least value is at 23 and the highest at 3, which leaves room for the
  // stroke. The values 10, 20, 15 give y 23, 3, 13 at x 0, 55, 110.
  const points = values.map((value, i) => ({
    x: (110 * i) / (values.length - 1),
    y: 23 - ((value - least) / range) * 20,
  }));
  return (
    <View aria-hidden style={useStyles().spark}>
      <Svg width={110} height={26}>
        <Path d={lineThrough(points)} fill="none" stroke={colour} strokeWidth={1.8} />
      </Svg>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: {
    flexGrow: 1,
    flexBasis: '47%',
    padding: 10,
    borderWidth: 1,
    borderRadius: 10,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  label: { ...type.small, color: c.textFaint },
  value: {
    fontFamily: fonts.sans,
    fontSize: 22,
    lineHeight: 28,
    fontWeight: '700',
    fontVariant: ['tabular-nums'],
    color: c.textStrong,
  },
  unit: { fontFamily: fonts.sans, fontSize: 13, fontWeight: '400', color: c.textMuted },
  delta: { fontFamily: fonts.sans, fontSize: 12, lineHeight: 16, fontWeight: '600' },
  spark: { marginTop: 6 },
}));
