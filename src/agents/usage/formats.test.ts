/*
 * Pins down how usage amounts read, mostly at the edges where the unit or the number of decimals
 * changes.
 */
import type { BudgetMetric } from '#/core/records/usage';
import { formatAmount, formatCount, formatProgress, formatReset, formatSpan, formatUsd } from './formats';

test.each([
  [null, '—'],
  [0, '$0.00'],
  [0.0004, '<$0.001'],
  [0.001, '$0.001'],
  [0.01, '$0.01'],
  [999.99, '$999.99'],
  [1234.56, '$1,235'],
])('%p dollars read as %s', (value, text) => {
  expect(formatUsd(value)).toBe(text);
});

// The unit is chosen before rounding, so 999,999 is divided by a thousand and rounds to 1000K
// instead of 1M. 9999 is still below ten thousand, takes one decimal, and "10.0" loses its ".0".
test.each([
  [999, '999'],
  [1000, '1K'],
  [1540, '1.5K'],
  [9999, '10K'],
  [999_999, '1000K'],
  [2_500_000, '2.5M'],
  [1_200_000_000, '1.2B'],
])('%p reads as %s', (count, text) => {
  expect(formatCount(count)).toBe(text);
});

test.each([
  [45, '45s'],
  [59.6, '60s'],
  [125, '2m'],
  [3599, '60m'],
  [5400, '1.5h'],
  [36_000, '10h'],
])('%p seconds read as %s', (seconds, text) => {
  expect(formatSpan(seconds)).toBe(text);
});

// Runs are cut down to whole ones, not rounded, and minutes turn into hours from 90 on.
test.each<[BudgetMetric, number, string]>([
  ['runs', 1, '1 run'],
  ['runs', 2.7, '2 runs'],
  ['minutes', 89, '89 min'],
  ['minutes', 90, '1.5 h'],
  ['minutes', 120, '2 h'],
])('a budget in %s of %p allows %s', (metric, limit, text) => {
  expect(formatAmount(metric, limit)).toBe(text);
});

// The limit picks the unit for both numbers: 30 minutes are "0.5" beside a limit of 120, but 100
// stay minutes beside a limit of 60.
test.each<[BudgetMetric, number, number, string]>([
  ['usd', 12.5, 20, '$12.50 of $20.00'],
  ['runs', 3.2, 10, '3 of 10 runs'],
  ['minutes', 30, 60, '30 of 60 min'],
  ['minutes', 30, 120, '0.5 of 2 h'],
  ['minutes', 100, 60, '100 of 60 min'],
])('in %s, %p of %p used reads as %s', (metric, used, limit, text) => {
  expect(formatProgress(metric, used, limit)).toBe(text);
});

// Month 2 is March, and the date is built from local parts, so it is midnight wherever the test
// runs.
test('a reset names its day and its time', () => {
  expect(formatReset(new Date(2027, 2, 1, 0, 0).toISOString())).toBe('Mon, Mar 1, 12:00 AM');
});
