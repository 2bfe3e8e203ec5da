/*
 * Draws a report's days as a row of bars, with the first and last date and the measure captioned
 * below. dayBars decides whether cost or runs are shown and gives the heights in the order of the
 * days, which is how each bar finds its own. To a screen reader the chart is one image with one
 * label.
 */
import { Text, View } from 'react-native';
import type { UsageReport } from '#/core/records/usage';
import { createStyles } from '#/ui/theme';
import { type } from '#/ui/tokens';
import { dayBars, TALLEST } from './days';

/** A bar for each day of a report. */
export function DayChart({ days }: Pick<UsageReport, 'days'>) {
  const styles = useStyles();
  const { by, heights } = dayBars(days);
  return (
    <View accessible role="img" aria-label={`Each day's ${by}`}>
      <View style={styles.bars}>
        {days.map(({ day }, index) => {
          // A height of 0 keeps the base style's line of 1, so a day without use still holds its
          // place.
          const height = heights[index] ?? 0;
          return <View key={day} style={[styles.bar, height > 0 && [styles.busy, { height }]]} />;
        })}
      </View>
      <View style={styles.captions}>
        <Text style={styles.caption}>{days[0]?.day.slice(5)}</Text>
        <Text style={styles.caption}>{by} a day</Text>
        <Text style={styles.caption}>{days.at(-1)?.day.slice(5)}</Text>
      </View>
    </View>
  );
}

/**
 * The row is as high as TALLEST, the same constant the heights are scaled to, so the largest bar
 * just fills it.
 */
const useStyles = createStyles((c) => ({
  bars: { height: TALLEST, flexDirection: 'row', alignItems: 'flex-end', gap: 2 },
  bar: { flex: 1, height: 1, backgroundColor: c.lineStrong },
  busy: { borderTopLeftRadius: 2, borderTopRightRadius: 2, backgroundColor: c.agent },
  captions: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 6 },
  caption: { ...type.meta, color: c.textFaint },
}));
