/*
 * Tests the logic behind the report without rendering it: the heights of the bars, the remark on
 * the cost, and which events call for a new load.
 */
import type { UsageReport } from '#/core/records/usage';
import { dayBars } from './days';
import { figuresOf } from './totals';
import { changesUsage } from './useUsageReport';

type Day = UsageReport['days'][number];
/**
 * Days are numbered from March 1 with a single digit after the zero, so this makes valid dates for
 * up to nine days.
 */
const days = (...amounts: [costUsd: number, runs: number][]): Day[] =>
  amounts.map(([costUsd, runs], index) => ({ day: `2027-03-0${index + 1}`, costUsd, runs }));

// Heights are shares of 70. A cost of 1 cent beside 10 dollars would be 0.07 high and is raised to
// 3, while a day that cost nothing stays at 0 even with 3 runs, because cost is the measure there.
test.each<[string, Day[], 'cost' | 'runs', number[]]>([
  ['no days', [], 'runs', []],
  ['an empty day', days([0, 0]), 'runs', [0]],
  ['one day', days([2, 1]), 'cost', [70]],
  ['costs', days([10, 1], [5, 9], [0.01, 1], [0, 3]), 'cost', [70, 35, 3, 0]],
  ['runs that cost nothing', days([0, 4], [0, 1], [0, 0]), 'runs', [70, 17.5, 0]],
])('bars of %s', (_, given, by, heights) => {
  expect(dayBars(given)).toEqual({ by, heights });
});

const totals = {
  costUsd: 0,
  runs: 0,
  failed: 0,
  seconds: 0,
  toolCalls: 0,
  inputTokens: 0,
  outputTokens: 0,
  unpriced: 0,
};

// A change that rounds to 0 reads as "Same as" from either side. The unpriced runs are mentioned
// only when there is no earlier cost to compare with, which is why the 3 of them don't show in the
// −13% row.
test.each([
  [100.4, 100, 0, 'Same as the 2 days before'],
  [99.6, 100, 0, 'Same as the 2 days before'],
  [87.4, 100, 3, '−13% on the 2 days before'],
  [250, 100, 0, '+150% on the 2 days before'],
  [5, 0, 3, '3 runs without a cost'],
  [5, 0, 0, false],
])('a cost of %p after %p, with %p runs of unknown cost', (costUsd, before, unpriced, remark) => {
  const report = {
    days: days([0, 0], [0, 0]),
    totals: { ...totals, costUsd, unpriced },
    previous: { costUsd: before },
  };
  expect(figuresOf(report as UsageReport)[0]?.remark).toBe(remark);
});

test.each([
  ['another agent', 'scout', { agentMemberId: 'pilot' }, false],
  ['any agent', null, { agentMemberId: 'pilot' }, true],
  ['a run that goes on', null, { status: 'running' }, false],
  ['a run that was declined', null, { status: 'declined' }, false],
  ['a run that never started', 'scout', { startedAt: null }, false],
])('%s changes the report of %s: %j', (_, agentId, changes, expected) => {
  // The changes are spread last, so each row overrides one part of a run that would otherwise
  // count for scout.
  const run = { agentMemberId: 'scout', status: 'succeeded', startedAt: '2027-03-10T10:00:00Z', ...changes };
  expect(changesUsage({ type: 'run.updated', run } as never, agentId)).toBe(expected);
});
