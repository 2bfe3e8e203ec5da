import type { BudgetMetric, BudgetPeriod } from '#/core/records/usage';
import { plural } from '#/core/text/format';
import { formatDate } from '#/ui/dateSheet/moments';

export const METRIC_WORD: Record<BudgetMetric, string> = { usd: 'Cost', runs: 'Runs', minutes: 'Time' };
export const PERIOD_WORD: Record<BudgetPeriod, string> = { day: 'daily', week: 'weekly', month: 'monthly' };
export const PERIOD_EVERY: Record<BudgetPeriod, string> = {
  day: 'a day',
  week: 'a week',
  month: 'a month',
};

const grouped = new Intl.NumberFormat('en-US', { maximumFractionDigits: 0 });

/** "$12.50", with more places for less than a cent and none from a thousand on. */
export function formatUsd(value: number | null | undefined): string {
  if (value == null) return '—';
  if (value === 0) return '$0.00';
  if (value < 0.001) return '<$0.001';
  if (value < 0.01) return `$${value.toFixed(3)}`;
  return value < 1000 ? `$${value.toFixed(2)}` : `$${grouped.format(value)}`;
}

/** "999", "1.5K", "12K", "2.5M", "1.2B" */
export function formatCount(count: number): string {
  if (count < 1e3) return String(Math.round(count));
  if (count < 1e6) return `${short(count / 1e3)}K`;
  return count < 1e9 ? `${short(count / 1e6)}M` : `${oneDecimal(count / 1e9)}B`;
}

/** "45s", "2m", "1.5h" */
export function formatSpan(seconds: number): string {
  if (seconds < 60) return `${Math.round(seconds)}s`;
  return seconds < 3600 ? `${Math.round(seconds / 60)}m` : `${short(seconds / 3600)}h`;
}

/** What a budget allows, or what was used of it: "$20.00", "1 run", "45 min", "1.5 h". */
export function formatAmount(metric: BudgetMetric, value: number): string {
  if (metric === 'usd') return formatUsd(value);
  if (metric === 'runs') return plural(Math.floor(value), 'run');
  return inHours(value) ? `${oneDecimal(value / 60)} h` : `${Math.round(value)} min`;
}

/** "$12.50 of $20.00", "3 of 10 runs", "0.5 of 2 h": what was used is counted as the limit is. */
export function formatProgress(metric: BudgetMetric, used: number, limit: number): string {
  return `${usedOf(metric, used, limit)} of ${formatAmount(metric, limit)}`;
}

function usedOf(metric: BudgetMetric, used: number, limit: number): string {
  if (metric === 'usd') return formatUsd(used);
  if (metric === 'runs') return String(Math.floor(used));
  return inHours(limit) ? oneDecimal(used / 60) : String(Math.round(used));
}

/** When a budget starts again, in the phone's language: "Mon, Mar 1, 12:00 AM". */
export function formatReset(time: string): string {
  const date = new Date(time);
  return `${formatDate(date, 'day')}, ${formatDate(date, 'longTime')}`;
}

function inHours(minutes: number): boolean {
  return minutes >= 90;
}

function oneDecimal(value: number): string {
  return value.toFixed(1).replace('.0', '');
}

/** A decimal says little of what is ten or more. */
function short(value: number): string {
  return value < 10 ? oneDecimal(value) : String(Math.round(value));
}
