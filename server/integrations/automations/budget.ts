import type { Automation, AutomationRun } from '#/core/records/integrations';
import { dayIn } from '../../meetings/series';

const DAY_MS = 24 * 3600_000;
/** From here on a budget is nearly used up. */
const NEAR = 0.8;

type Budget = NonNullable<Automation['budget']>;

/** How much of a budget the runs have used since its period began. */
export function budgetUse(
  { period, runs: mostRuns, minutes: mostMinutes }: Budget,
  runs: AutomationRun[],
  timeZone: string,
  now: string,
): NonNullable<Automation['budgetUse']> {
  const periodOf = (moment: string) => periodName(period, dayIn(timeZone, moment));
  const counted = runs.filter(
    ({ status, createdAt }) => status !== 'skipped' && periodOf(createdAt) === periodOf(now),
  );
  const minutes = Math.round(counted.reduce((sum, { durationMs }) => sum + (durationMs ?? 0), 0) / 60_000);
  const shareOf = (used: number, limit: number | undefined) => (limit ? used / limit : 0);
  const share = Math.max(shareOf(counted.length, mostRuns), shareOf(minutes, mostMinutes));
  return { runs: counted.length, minutes, state: share >= 1 ? 'over' : share >= NEAR ? 'near' : 'ok' };
}

function periodName(period: Budget['period'], day: string): string {
  if (period === 'day') return day;
  if (period === 'month') return day.slice(0, 7);
  // The first day of all was a Thursday; weeks begin on Mondays.
  return String(Math.floor((Date.parse(day) / DAY_MS + 3) / 7));
}
