/*
 * Turns usage lines into a list with cost, a comparing bar and totals for each. Lines keep the
 * order they arrive in, and the list grows in steps so that a long report doesn't render at once.
 * Each bar is measured against the costliest line of the whole report.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { UsageLine } from '#/core/records/usage';
import { Button } from '#/ui/controls/button';
import { ActionList } from '#/ui/controls/lists';
import { Hint } from '#/ui/controls/text';
import { createStyles, useTheme } from '#/ui/theme';
import { fonts, type } from '#/ui/tokens';
import { Bar } from './bar';
import { formatCount, formatSpan, formatUsd } from './formats';
import { percentOf } from './percent';

/** In a large workspace thousands of people ask agents. */
const AT_ONCE = 50;

/** What each agent, person, place or model used. */
export function Breakdown({ lines }: { lines: UsageLine[] }) {
  // Stays before the early return, since hooks must run on each render. With 120 lines the list
  // shows 50, then 100, then all, and the button goes because 120 is not more than 150.
  const [most, setMost] = useState(AT_ONCE);
  if (lines.length === 0) return <Hint>Nothing in this range.</Hint>;
  // Taken over all lines, also those not shown yet, so bars keep their length when more appear.
  const largest = lines.reduce((cost, line) => Math.max(cost, line.costUsd), 0);
  // Lines without an id are keyed by their label, so such labels must differ within one report.
  return (
    <View style={{ gap: 10 }}>
      <ActionList>
        {lines.slice(0, most).map((line) => (
          <Line key={line.id || line.label} line={line} largest={largest} />
        ))}
      </ActionList>
      {lines.length > most && (
        <Button full size="sm" variant="secondary" onPress={() => setMost(most + AT_ONCE)}>
          Show more
        </Button>
      )}
    </View>
  );
}

/**
 * A faint "+?" after the cost marks runs without a price. Once any line has a cost, each bar gets
 * at least 2 percent so that small ones stay visible; if all cost 0, the bars are empty.
 */
function Line({ line, largest }: { line: UsageLine; largest: number }) {
  const { c } = useTheme();
  const styles = useStyles();
  const { id, label, removed, costUsd, unpriced, runs, seconds, inputTokens, outputTokens } = line;
  return (
    <View accessible style={styles.line}>
      <View style={styles.head}>
        <Text style={[styles.label, !id && styles.unknown]}>
          {label}
          {removed && <Text style={styles.removed}> removed</Text>}
        </Text>
        <Text style={styles.cost}>
          {formatUsd(costUsd)}
          {unpriced > 0 && <Text style={styles.unknown}> +?</Text>}
        </Text>
      </View>
      <Bar percent={largest > 0 ? Math.max(2, percentOf(costUsd, largest)) : 0} colour={c.agent} />
      <Text style={styles.rest}>
        {`${formatCount(runs)} ${runs === 1 ? 'run' : 'runs'} · ${formatSpan(seconds)} · ${formatCount(inputTokens + outputTokens)} tokens`}
      </Text>
    </View>
  );
}

const useStyles = createStyles((c) => ({
  line: { gap: 7, paddingVertical: 12, paddingHorizontal: 14 },
  head: { flexDirection: 'row', alignItems: 'baseline', gap: 12 },
  label: { ...type.body, flex: 1, fontWeight: '600', color: c.textStrong },
  unknown: { color: c.textFaint },
  removed: { ...type.small, fontWeight: '400', color: c.textFaint },
  cost: {
    fontFamily: fonts.sans,
    fontSize: 14,
    fontWeight: '600',
    fontVariant: ['tabular-nums'],
    color: c.textStrong,
  },
  rest: { ...type.meta, color: c.textFaint },
}));
