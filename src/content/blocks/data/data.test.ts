/*
 * Checks how the data blocks read loosely typed input: shares, formatted entries, changes, and
 * days turned into levels or bars.
 */
import { changeOf } from './changes';
import { barsOfDays, levelsOf } from './days';
import { percentOf, readable } from './numbers';

// The last row divides 0 by 0, and the NaN from that has to become 0.
test.each([
  [150, 100, 100],
  [30, 120, 25],
  [-3, 10, 0],
  ['x', 10, 0],
  [0, 0, 0],
])('%p of %p is %p percent', (part, whole, percent) => {
  expect(percentOf(part, whole)).toBe(percent);
});

test.each([
  [1234.5, 'currency', '$1,235'],
  [1234.5, 'percent', '1234.5%'],
  [1234.5, 'number', '1,234.5'],
  ['two', 'number', 'two'],
  [null, 'currency', ''],
])('%p as %s reads %p', (entry, format, words) => {
  expect(readable(entry, format)).toBe(words);
});

test.each([
  [{ before: 0, after: 5 }, '+0%', true],
  [{ before: 10, after: 5, good: 'down' as const }, '−50%', true],
  [{ before: -10, after: -15 }, '−50%', false],
  [{ before: 3, after: 3, good: 'down' as const }, '+0%', true],
])('%p is a change of %s', (compared, words, isGood) => {
  expect(changeOf(compared)).toEqual({ words, isGood });
});

// By date the amounts are 0, -4, 1, 2, 8. Against a top of 8, both 1 and 2 round up to level 1.
test('days have levels by the largest of them, in the order of their dates', () => {
  const days = [8, 0, -4, 1, 2].map((value, i) => ({ date: `2027-03-${i === 0 ? 31 : 10 + i}`, value }));
  expect(levelsOf(days)).toEqual([0, 0, 1, 1, 4]);
});

// The whole is four days, so one day is 25 percent. The two items without a bar mustn't stretch it
// to the 9th.
test('both the first and the last day of something belong to it', () => {
  const item = (start: string, end: string) => ({ label: '', start, end });
  expect(
    barsOfDays([
      item('2027-03-01', '2027-03-01'),
      item('2027-03-03', '2027-03-04'),
      item('soon', '2027-03-09'),
      item('2027-03-09', '2027-03-02'),
    ]),
  ).toEqual([{ left: 0, width: 25 }, { left: 50, width: 50 }, undefined, undefined]);
});
