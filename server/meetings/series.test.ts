/*
 * Runs startAfter twice for each case, first from the series' own first start and then from the
 * start it gave, so the two expected values form a chain. Null stands for a series that is over.
 */
import { startAfter } from './series';

const weekly = (
  firstStartsAt: string,
  timeZone: string,
  days: number[],
  repeatUntil: string | null = null,
) => ({
  firstStartsAt,
  timeZone,
  repeat: { kind: 'weekly' as const, days },
  repeatUntil,
});

// Days count from Sunday as 0, in the zone of the series. In the Tokyo case 22:00 UTC on Sunday 7
// March is 07:00 on Monday the 8th, so day 4 gives Thursday the 11th, written as 22:00 UTC on the
// 10th.
test.each([
  [
    'keeps its clock when its zone changes to summer time',
    weekly('2027-03-22T09:00:00.000Z', 'Europe/Berlin', [1]),
    ['2027-03-29T08:00:00.000Z', '2027-04-05T08:00:00.000Z'],
  ],
  [
    'falls on the weekday of its zone, not on that of Greenwich',
    weekly('2027-03-07T22:00:00.000Z', 'Asia/Tokyo', [1, 4]),
    ['2027-03-10T22:00:00.000Z', '2027-03-14T22:00:00.000Z'],
  ],
  [
    'comes later on the night that skips its hour, and is back in time after it',
    weekly('2027-03-07T07:30:00.000Z', 'America/New_York', [0]),
    ['2027-03-14T07:30:00.000Z', '2027-03-21T06:30:00.000Z'],
  ],
  [
    'on weekdays may begin on a Saturday',
    weekly('2027-03-13T10:00:00.000Z', 'Europe/Lisbon', [1, 2, 3, 4, 5]),
    ['2027-03-15T10:00:00.000Z', '2027-03-16T10:00:00.000Z'],
  ],
  [
    'ends with its last day',
    weekly('2027-03-08T23:30:00.000Z', 'Europe/London', [1], '2027-03-15'),
    ['2027-03-15T23:30:00.000Z', null],
  ],
])('a series %s', (_, series, starts) => {
  const [first, second] = starts;
  expect(startAfter(series, Date.parse(series.firstStartsAt))).toBe(first);
  expect(startAfter(series, Date.parse(first ?? ''))).toBe(second);
});
