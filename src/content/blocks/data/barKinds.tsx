/*
 * Draws four kinds of block as labelled bars. Each component turns its values into percentages of
 * a maximum of its own choosing and leaves the drawing, and the limiting of widths, to BarRow.
 * BAR_KINDS maps the kind of a block to its component.
 */
import { Text } from 'react-native';
import { useWorkspaceValue } from '#/core/workspace/context';
import { inOrder } from '#/ui/inOrder';
import { createStyles } from '#/ui/theme';
import { fonts } from '#/ui/tokens';
import { colourForTone, useBlockPalette } from '../palette';
import { memberName } from '../people';
import { BlockBox } from '../pieces';
import type { BlockKinds, BlockProps } from '../types';
import { BarRow } from './barRow';
import { numberOf, percentOf, readable } from './numbers';

function Progress({ block: { title, items } }: BlockProps<'progress'>) {
  const colours = useBlockPalette();
  return (
    <BlockBox title={title}>
      {inOrder(items, ({ label, value, max, tone }, place) => {
        // A maximum that is absent, unreadable or 0 counts as 100, so a value of 30 without one is
        // measured against 100. The words show the rounded percentage, while the bar keeps the
        // exact one.
        const pct = percentOf(value, numberOf(max) || 100);
        const colour = colourForTone(colours, tone, place);
        return <BarRow label={label} pct={pct} right={`${Math.round(pct)}%`} colour={colour} />;
      })}
    </BlockBox>
  );
}

function Gauge({ block: { label, value, min, max } }: BlockProps<'gauge'>) {
  const { success } = useBlockPalette();
  return (
    <BlockBox title={label}>
      <Text style={useStyles().value}>{value}</Text>
      <BarRow label={`${min}–${max}`} pct={percentOf(value - min, max - min)} right="" colour={success} />
    </BlockBox>
  );
}

function Leaderboard({ block: { title, rows } }: BlockProps<'leaderboard'>) {
  const { info } = useBlockPalette();
  const amounts = rows.map(({ value }) => numberOf(value) ?? 0);
  // At least 1, so that a board of zeros is not divided by zero.
  const top = Math.max(1, ...amounts);
  // Sorts row numbers rather than rows, since names and rows are still looked up by their original
  // place. Amounts of 5, 20 and 10 give places 1, 2, 0. Equal amounts keep the order of their
  // rows.
  const places = amounts.map((_, place) => place).sort((a, b) => Number(amounts[b]) - Number(amounts[a]));
  const names = useWorkspaceValue((workspace) =>
    rows.map(({ person, label }) => (person ? memberName(workspace, person) : label)),
  );
  return (
    <BlockBox title={title}>
      {places.map((place, index) => (
        <BarRow
          key={place}
          label={`${index + 1}. ${names[place] ?? ''}`}
          pct={percentOf(amounts[place], top)}
          right={String(rows[place]?.value ?? '')}
          colour={info}
        />
      ))}
    </BlockBox>
  );
}

function Funnel({ block: { title, stages } }: BlockProps<'funnel'>) {
  const { info } = useBlockPalette();
  // The first stage is the full width, and never less than 1, even without stages. A later stage
  // that is larger still fills the track, as BarRow stops at 100.
  const base = Math.max(1, numberOf(stages[0]?.value) ?? 1);
  return (
    <BlockBox title={title}>
      {inOrder(stages, ({ label, value }) => (
        <BarRow label={label} pct={percentOf(value, base)} right={readable(value)} colour={info} />
      ))}
    </BlockBox>
  );
}

/** Kinds that are drawn as bars, one above the other. */
export const BAR_KINDS: BlockKinds<'progress' | 'gauge' | 'leaderboard' | 'funnel'> = {
  progress: Progress,
  gauge: Gauge,
  leaderboard: Leaderboard,
  funnel: Funnel,
};

const useStyles = createStyles((c) => ({
  value: { fontFamily: fonts.sans, fontSize: 22, lineHeight: 28, fontWeight: '700', color: c.textStrong },
}));
