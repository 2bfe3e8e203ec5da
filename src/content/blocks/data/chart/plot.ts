import type { BlockOf } from '#/core/records/blocks';
import { numberOf } from '../numbers';
import type { Point } from './path';
import type { Series } from './series';

/** Everything that a chart with two axes is measured by. */
export interface Plot {
  width: number;
  /** Where the plot begins, right of the numbers beside it. */
  left: number;
  /** How many labels there are. */
  count: number;
  top: number;
  bottom: number;
}

export const HEIGHT = 160;
export const BASELINE = 142;
const PLOT_HEIGHT = 136;
export const RIGHT = 6;

type Bounds = BlockOf<'chart'>['y'];
type Scale = Pick<Plot, 'top' | 'bottom'>;

export function lineScale(series: Pick<Series, 'values'>[], y: Bounds): Scale {
  const values = series.flatMap((one) => one.values.filter((value) => value !== undefined));
  const high = values.reduce((most, value) => Math.max(most, value), values[0] ?? 0);
  const low = values.reduce((least, value) => Math.min(least, value), values[0] ?? 0);
  const room = (high - low || 1) * 0.12;
  // Without values below zero, the scale doesn't go below zero either.
  const bottom = low >= 0 ? Math.max(0, low - room) : low - room;
  return { top: numberOf(y?.max) ?? high + room, bottom: numberOf(y?.min) ?? bottom };
}

const ROUND = [1, 1.5, 2, 3, 4, 5, 6, 8, 10];

export function barScale(series: Pick<Series, 'values'>[], isStacked: boolean, y: Bounds): Scale {
  const totals = (series[0]?.values ?? []).map((_, i) => {
    const values = series.map(({ values }) => Math.max(0, values[i] ?? 0));
    return isStacked ? values.reduce((sum, value) => sum + value, 0) : Math.max(...values);
  });
  const least = totals.reduce((most, total) => Math.max(most, total), 1) * 1.05;
  const step = 10 ** Math.floor(Math.log10(least));
  const factor = ROUND.find((one) => one * step >= least) ?? 10;
  return { top: numberOf(y?.max) ?? factor * step, bottom: numberOf(y?.min) ?? 0 };
}

/** How far above the baseline a value stands. One that is off the scale stands at its edge. */
export function heightOf(value: number, { top, bottom }: Scale): number {
  const height = ((value - bottom) / (top - bottom || 1)) * PLOT_HEIGHT;
  return Math.min(PLOT_HEIGHT, Math.max(0, height));
}

/** The four lines across, the highest first, each with the number that it stands for. */
export function gridOf({ top, bottom }: Scale): { y: number; value: number }[] {
  const step = (top - bottom) / 3;
  // Whole numbers, unless neighbours would read the same.
  const digits = 10 ** Math.min(3, Math.max(0, Math.ceil(-Math.log10(Math.abs(step)))));
  return [0, 1, 2, 3].map((line) => ({
    y: BASELINE - PLOT_HEIGHT + (PLOT_HEIGHT * line) / 3,
    // Adding nothing turns a rounded "-0" into "0".
    value: Math.round((top - step * line) * digits) / digits + 0,
  }));
}

/** Where a label and its values stand on a line. */
export function lineX({ width, left, count }: Plot, place: number): number {
  const across = width - left - RIGHT;
  return left + (count === 1 ? across / 2 : (across * place) / (count - 1));
}

export function slotWidth({ width, left, count }: Plot): number {
  return (width - left - RIGHT) / count;
}

/** The middle of a label's bars. */
export function barX(plot: Plot, place: number): number {
  return plot.left + slotWidth(plot) * (place + 0.5);
}

/** At most six labels are written: 2 stands for every second one. */
export function labelStep(count: number): number {
  return count > 6 ? Math.ceil(count / 6) : 1;
}

/** The points of a line; it goes past those that are missing. */
export function pointsOf({ values }: Pick<Series, 'values'>, plot: Plot): Point[] {
  return values.flatMap((value, place) =>
    value === undefined ? [] : { x: lineX(plot, place), y: BASELINE - heightOf(value, plot) },
  );
}

export interface Bar extends Point {
  width: number;
  height: number;
  colour: string;
}

export function barsOf(series: Series[], plot: Plot, isStacked: boolean): Bar[] {
  const group = Math.min(slotWidth(plot) * 0.62, 30);
  const part = isStacked ? group : group / series.length;
  const width = isStacked ? group : Math.max(2, part - 2);
  return Array.from({ length: plot.count }, (_, place) => {
    const start = barX(plot, place) - group / 2;
    let below = 0;
    return series.map(({ values, colour }, j): Bar => {
      const from = isStacked ? heightOf(below, plot) : 0;
      below += Math.max(0, values[place] ?? 0);
      const to = heightOf(isStacked ? below : Math.max(0, values[place] ?? 0), plot);
      const height = Math.max(1, to - from);
      return { x: start + (isStacked ? 0 : part * j), y: BASELINE - from - height, width, height, colour };
    });
  }).flat();
}
