import type { UsageReport } from '#/core/records/usage';
import { percentOf } from './percent';

/** How high the highest bar is. */
export const TALLEST = 70;

/** The bars of the days: by their cost, or by their runs when none cost anything. */
export function dayBars(days: UsageReport['days']): { by: 'cost' | 'runs'; heights: number[] } {
  const by = days.some(({ costUsd }) => costUsd > 0) ? 'cost' : 'runs';
  const amounts = days.map(({ costUsd, runs }) => (by === 'cost' ? costUsd : runs));
  const largest = Math.max(...amounts);
  return {
    by,
    heights: amounts.map((amount) =>
      amount > 0 ? Math.max(3, (percentOf(amount, largest) / 100) * TALLEST) : 0,
    ),
  };
}
