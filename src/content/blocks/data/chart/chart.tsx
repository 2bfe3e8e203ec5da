/*
 * Shows a chart block as a drawing with a legend, or as a table of the same values. ChartView
 * builds the series once and gives them to whichever view is chosen. For lines and bars, Drawing
 * works out the scale first, then the plot, and places the shapes inside Axes using that same
 * plot, so that values and grid lines agree. Pies and donuts skip scale and axes.
 */
import { Text, View } from 'react-native';
import { Rect } from 'react-native-svg';
import type { BlockOf } from '#/core/records/blocks';
import { text } from '#/core/records/check';
import { useWindowSize } from '#/platform/windowSize';
import { inOrder } from '#/ui/inOrder';
import { Sideways } from '#/ui/sideways';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { useHeld } from '../../held';
import { colourForTone, useBlockPalette } from '../../palette';
import { BlockSwitch } from '../../pieces';
import type { BlockProps } from '../../types';
import { Axes, leftOf } from './axes';
import { Lines } from './lines';
import { Pie } from './pie';
import { barScale, barsOf, lineScale } from './plot';
import { type Series, seriesOf } from './series';

export function ChartView({ block, blockId, ctx }: BlockProps<'chart'>) {
  const styles = useStyles();
  const colours = useBlockPalette();
  // The choice lives in ctx.held under a key with the block's id, so charts that share a store
  // switch separately.
  const [asTable, setAsTable] = useHeld(ctx.held, `table ${blockId}`, false);
  const { title, summary, labels } = block;
  const series = seriesOf(block, (tone, place) => colourForTone(colours, tone, place));
  // Has to stay below the hooks, which must run in the same order on every render.
  if (series.length === 0 || labels.length === 0) return null;
  return (
    <View style={styles.frame}>
      <View style={styles.row}>
        <Text style={styles.title}>{title}</Text>
        <BlockSwitch label={asTable ? 'Chart' : 'Table'} onPress={() => setAsTable((before) => !before)} />
      </View>
      {asTable ? (
        <Values labels={labels} series={series} />
      ) : (
        <View accessible role="img" aria-label={text(summary) || text(title)} style={styles.drawing}>
          <Drawing block={block} series={series} />
          <Legend block={block} series={series} />
        </View>
      )}
    </View>
  );
}

interface PartProps {
  block: BlockOf<'chart'>;
  series: Series[];
}

const isRound = ({ kind }: BlockOf<'chart'>) => kind === 'pie' || kind === 'donut';

function Drawing({ block, series }: PartProps) {
  const { kind, labels, y } = block;
  // Leaves 80 for what surrounds the chart and stops at 560: a window of 390 gives 310, one of
  // 1024 gives 560. Axes shrinks the drawing further where there is less room.
  const width = Math.min(useWindowSize().width - 80, 560);
  // A round chart shows the first series only; any others are ignored here and in the legend.
  if (isRound(block)) return <Pie values={series[0]?.values ?? []} isRing={kind === 'donut'} />;
  const isLine = kind === 'line' || kind === 'area';
  // Any kind that is neither round, line nor area is drawn as bars, and those whose name starts
  // with "stacked" are piled up. The scale has to know this too, because a pile reaches the sum of
  // its values.
  const isStacked = String(kind).startsWith('stacked');
  const scale = isLine ? lineScale(series, y) : barScale(series, isStacked, y);
  // The left margin depends on the scale, as it makes room for the grid's numbers: six characters
  // need 6 + 6 × 4.8 = 34.8, while five fit in the minimum of 30.
  const plot = { ...scale, width, left: leftOf(scale), count: labels.length };
  return (
    <Axes plot={plot} labels={labels.map(String)} inSlots={!isLine}>
      {isLine ? (
        <Lines series={series} plot={plot} areAreas={kind === 'area'} />
      ) : (
        inOrder(barsOf(series, plot, isStacked), ({ colour, ...bar }) => (
          <Rect {...bar} rx={3} fill={colour} />
        ))
      )}
    </Axes>
  );
}

function Legend({ block, series }: PartProps) {
  const styles = useStyles();
  const colours = useBlockPalette();
  const { labels, unit = '' } = block;
  // Round charts get an entry for each label, the others one for each series. Pie is handed no
  // colours, so the ones picked here by place must match those it picks itself.
  const entries = isRound(block)
    ? labels.map((label, place) => {
        // A label without a value stands alone, but 0 is still written: "Rent" with 40 and the
        // unit "%" reads "Rent 40%".
        const value = series[0]?.values[place];
        return {
          name: value === undefined ? label : `${label} ${value}${unit}`,
          colour: colourForTone(colours, undefined, place),
        };
      })
    : series;
  // A single entry has nothing to be told apart from.
  if (entries.length < 2) return null;
  return (
    <View style={styles.legend}>
      {inOrder(entries, ({ name, colour }) => (
        <View style={styles.entry}>
          <View style={[styles.square, { backgroundColor: colour }]} />
          <Text style={styles.name}>{name}</Text>
        </View>
      ))}
    </View>
  );
}

/** The chart's values as a table. */
function Values({ labels, series }: { labels: string[]; series: Series[] }) {
  // The row of names appears if at least one series has a name, and starts with an empty cell to
  // keep the names above their values. Values are looked up by the label's place, so a series
  // shorter than the labels leaves blank cells.
  const styles = useStyles();
  return (
    <Sideways>
      <View style={styles.table}>
        {series.some(({ name }) => name) && (
          <View style={styles.values}>
            <View style={styles.label} />
            {inOrder(series, ({ name }) => (
              <Text style={[styles.value, styles.column]}>{name}</Text>
            ))}
          </View>
        )}
        {inOrder(labels, (label, place) => (
          <View style={styles.values}>
            <Text style={[styles.label, styles.words]}>{label}</Text>
            {inOrder(series, ({ values }) => (
              <Text style={[styles.value, styles.amount]}>{values[place]}</Text>
            ))}
          </View>
        ))}
      </View>
    </Sideways>
  );
}

const useStyles = createStyles((c) => ({
  frame: {
    gap: 6,
    padding: 10,
    borderWidth: 1,
    borderRadius: 10,
    borderColor: c.line,
    backgroundColor: c.surfaceRaised,
  },
  row: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  title: { ...type.body, flex: 1, fontWeight: '600', color: c.textStrong },
  drawing: { gap: 6 },
  legend: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 10, rowGap: 4 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 5, maxWidth: '100%' },
  square: { width: 8, height: 8, borderRadius: 2 },
  name: { ...type.small, flexShrink: 1, color: c.textMuted },
  table: { flexGrow: 1 },
  values: { flexDirection: 'row', gap: 8, paddingVertical: 3 },
  // Every row has the same widths, so that the columns line up.
  label: { width: 88, flexGrow: 2 },
  words: { ...type.body, color: c.textBody },
  value: { width: 60, flexGrow: 1, textAlign: 'right' },
  column: { ...type.small, alignSelf: 'flex-end', fontWeight: '600', color: c.textFaint },
  amount: { ...type.body, fontVariant: ['tabular-nums'], color: c.textStrong },
}));
