/*
 * Checks how dates are put into words, how many days a task takes, and how the calendar lays out
 * months and weeks. The times are built in the local zone, as the code under test reads them, so
 * the results hold in any zone.
 */
import { row, todo } from '../fixtures';
import { monthWeeks, weekBars } from './calendar';
import { dateLabel, dayLabel, daysLong } from './days';

/**
 * A Wednesday. Six days on, Tuesday the 16th, is the last day called by its weekday; the 17th
 * would be "Wed" again.
 */
const now = new Date('2027-03-10T11:00');
const on = (day: number, time = '17:00') => new Date(2027, 2, day, ...hours(time)).toISOString();
const hours = (time: string) => time.split(':').map(Number) as [number, number];

test.each([
  [9, 'Yesterday'],
  [10, 'Today'],
  [11, 'Tomorrow'],
  [16, 'Tue'],
  [17, 'Mar 17'],
  [8, 'Mar 8'],
])('March %i is called %s', (day, label) => {
  // Both ends of the day get the same name, since calendar days are counted and not spans of 24
  // hours.
  expect(dayLabel(on(day, '00:00'), now)).toBe(label);
  expect(dayLabel(on(day, '23:59'), now)).toBe(label);
});

test.each([
  [{ startAt: on(10), dueAt: on(10) }, 'Today'],
  [{ startAt: on(9), dueAt: on(12) }, 'Yesterday → Fri'],
  [{ startAt: on(11) }, 'Starts Tomorrow'],
  [{ dueAt: on(10) }, 'Today 5:00 PM'],
  [{ dueAt: on(10), allDay: true }, 'Today'],
  [{}, ''],
])('%j reads as %s', (fields, label) => {
  // Between the time and its half of the day formatters put a narrow space.
  expect(dateLabel(todo('a', fields), now).replace(/\s/g, ' ')).toBe(label);
});

test('a task takes its days whole, and at least one', () => {
  // Only 26 hours, but they touch the 9th, 10th and 11th: 11 − 9 + 1 = 3.
  expect(daysLong(todo('a', { startAt: on(9, '23:00'), dueAt: on(11, '01:00') }))).toBe(3);
  // Due before its start: 8 − 9 + 1 = 0, raised to 1.
  expect(daysLong(todo('a', { startAt: on(9), dueAt: on(8) }))).toBe(1);
  expect(daysLong(todo('a', { dueAt: on(8) }))).toBeNull();
});

test.each([
  [2027, 1, 4, 1, 28],
  [2026, 2, 6, 23, 5],
])('the page of month %i-%i has %i weeks', (year, month, count, first, last) => {
  // Months count from 0. February 2027 starts on a Monday and fills 4 weeks exactly; March 2026
  // starts on a Sunday, so 6 days lead in and (6 + 31) / 7 rounds up to 6.
  const weeks = monthWeeks(year, month);
  expect(weeks).toHaveLength(count);
  expect([weeks[0]?.[0]?.getDate(), weeks.at(-1)?.[6]?.getDate()]).toEqual([first, last]);
});

test('the longest bar of those that start together lies on top, and a lane is used again once it is free', () => {
  // The week from March 8 to 14.
  const week = monthWeeks(2027, 2)[1] ?? [];
  const bars = weekBars(
    [
      row('short', { startAt: on(8), dueAt: on(9) }),
      row('next', { dueAt: on(10) }),
      row('long', { startAt: on(8), dueAt: on(20) }),
      row('other-week', { dueAt: on(1) }),
      row('from-before', { startAt: on(5), dueAt: on(8) }),
    ],
    week,
  );
  const told = bars.map(({ item, column, span, lane, before, after }) => [
    item.task.id,
    column,
    span,
    lane,
    before,
    after,
  ]);
  // `from-before` holds lane 0 on the 8th only, so `next` can have it on the 10th. `long` is cut
  // at the 14th, which makes its span 7.
  expect(told).toEqual([
    ['from-before', 0, 1, 0, true, false],
    ['long', 0, 7, 1, false, true],
    ['short', 0, 2, 2, false, false],
    ['next', 2, 1, 0, false, false],
  ]);
});
