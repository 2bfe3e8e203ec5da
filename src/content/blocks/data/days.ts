import type { BlockOf } from '#/core/records/blocks';
import { numberOf } from './numbers';

/** How much there was on each day, from 0 to 4, the earliest day first. */
export function levelsOf(days: BlockOf<'heatmap'>['days']): number[] {
  const amounts = [...days]
    .sort((a, b) => (a.date < b.date ? -1 : Number(a.date > b.date)))
    .map(({ value }) => numberOf(value) ?? 0);
  const top = Math.max(1, ...amounts);
  return amounts.map((amount) => Math.min(4, Math.ceil((Math.max(0, amount) / top) * 4)));
}

const DAY_MS = 86_400_000;

interface DayBar {
  /** Both in percent of the whole time. */
  left: number;
  width: number;
}

/** Where each item stands between the first day and the last; undefined for one without days that can be read. */
export function barsOfDays(items: BlockOf<'timeline'>['items']): (DayBar | undefined)[] {
  const spans = items.map(({ start, end }) => {
    const from = Date.parse(`${start}T00:00:00Z`);
    const to = Date.parse(`${end}T00:00:00Z`) + DAY_MS;
    return to > from ? { from, to } : undefined;
  });
  const known = spans.filter((span) => span !== undefined);
  const first = Math.min(...known.map(({ from }) => from));
  const whole = Math.max(...known.map(({ to }) => to)) - first;
  return spans.map(
    (span) =>
      span && { left: ((span.from - first) / whole) * 100, width: ((span.to - span.from) / whole) * 100 },
  );
}
