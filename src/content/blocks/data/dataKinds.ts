import type { BlockKinds } from '../types';
import { BAR_KINDS } from './barKinds';
import { ChartView } from './chart/chart';
import { Comparison } from './comparison';
import { DAY_KINDS } from './dayKinds';
import { Diff } from './diff';
import { Stat } from './stat';
import { TableView } from './table';

/** Blocks with numbers that agents report. Pressing something in them sends nothing. */
export const DATA_KINDS: BlockKinds<
  | 'table'
  | 'stat'
  | 'chart'
  | 'progress'
  | 'gauge'
  | 'heatmap'
  | 'leaderboard'
  | 'funnel'
  | 'timeline'
  | 'comparison'
  | 'diff'
> = {
  ...BAR_KINDS,
  ...DAY_KINDS,
  table: TableView,
  stat: Stat,
  chart: ChartView,
  comparison: Comparison,
  diff: Diff,
};
