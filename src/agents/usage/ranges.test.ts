/*
 * Checks the first and last day of each preset across the ends of months and years, a leap day
 * included, and how incomplete dates are read.
 */
import { dayDate, dayString, presetRange, type RangePreset } from './ranges';

test.each<[RangePreset, string, string, string]>([
  ['7d', '2028-03-03', '2028-02-26', '2028-03-03'],
  ['30d', '2027-01-05', '2026-12-07', '2027-01-05'],
  ['month', '2027-03-01', '2027-03-01', '2027-03-01'],
  ['last-month', '2027-01-31', '2026-12-01', '2026-12-31'],
  ['last-month', '2027-03-31', '2027-02-01', '2027-02-28'],
])('%s on %s goes from %s to %s', (preset, today, from, to) => {
  // Eleven at night must give the same days as midnight would.
  const lateThen = new Date(dayDate(today).getTime() + 23 * 3_600_000);
  expect(presetRange(preset, lateThen)).toEqual({ from, to });
});

test('a day without its month or date is the first one', () => {
  expect(['2027', '2027-03'].map((text) => dayString(dayDate(text)))).toEqual(['2027-01-01', '2027-03-01']);
});
