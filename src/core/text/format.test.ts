/*
 * Pins down the wording of times, durations, sizes and names, mostly as tables of input and
 * expected text. Times are judged against a clock frozen before each test, so words such as
 * "Yesterday" come out the same on whatever day the tests run.
 */
import {
  dayLabel,
  firstName,
  formatAge,
  formatAgo,
  formatBytes,
  formatClock,
  formatDay,
  formatDuration,
  formatEdited,
  formatLastSeen,
  formatMoment,
  formatTime,
  initials,
  joinNames,
  onDay,
  plural,
  secondsBetween,
  slug,
} from './format';

/**
 * Takes months from 1, unlike Date. The parts are local time, so the expected clock times hold in
 * any time zone.
 */
const at = (year: number, month: number, day: number, hour = 0, minute = 0, second = 0) =>
  new Date(year, month - 1, day, hour, minute, second).toISOString();

beforeEach(() => {
  // Month 2 is March: now is Wednesday, March 12, 2025, 3 PM.
  jest.useFakeTimers({ now: new Date(2025, 2, 12, 15, 0) });
});
afterEach(() => {
  jest.useRealTimers();
});

// Several rows sit on a limit. Exactly six days back dayLabel gives "Mar 6", one second later
// still "Thursday". Ages are rounded: 59 min 40 s is "1 h", and 90 min 30 s is "2 h". A time ahead
// of now is "just now".
test.each([
  [formatTime, at(2025, 3, 12, 9, 5), '9:05 AM'],
  [formatTime, at(2025, 3, 12, 0, 30), '12:30 AM'],
  [formatTime, at(2025, 3, 11, 23, 59), 'Yesterday'],
  [formatTime, at(2025, 3, 2, 10), 'Mar 2'],
  [formatTime, at(2024, 12, 30, 10), 'Dec 30, 2024'],
  [formatTime, null, ''],
  [formatTime, 'soon', ''],
  [formatDay, at(2025, 3, 12, 13, 30), 'Today, 1:30 PM'],
  [formatDay, at(2025, 3, 11, 0, 0), 'Yesterday'],
  [formatDay, '', ''],
  [formatMoment, at(2025, 3, 12, 9, 5), 'Today, 9:05 AM'],
  [formatMoment, at(2025, 3, 11, 21, 40), 'Yesterday, 9:40 PM'],
  [formatMoment, at(2024, 12, 30, 10), 'Dec 30, 2024, 10:00 AM'],
  [onDay, at(2025, 3, 12, 9, 5), 'today at 9:05 AM'],
  [onDay, at(2025, 3, 11, 21, 40), 'yesterday'],
  [onDay, at(2025, 3, 2), 'on Mar 2'],
  [formatEdited, at(2025, 3, 2, 18, 45), 'Edited Mar 2 at 6:45 PM'],
  [formatEdited, at(2024, 12, 30, 8), 'Edited Dec 30, 2024 at 8:00 AM'],
  [dayLabel, at(2025, 3, 12, 0, 0), 'Today'],
  [dayLabel, at(2025, 3, 11, 0, 0), 'Yesterday'],
  [dayLabel, at(2025, 3, 8, 12), 'Saturday'],
  [dayLabel, at(2025, 3, 6, 15, 0, 1), 'Thursday'],
  [dayLabel, at(2025, 3, 6, 15), 'Mar 6'],
  [dayLabel, at(2025, 3, 14, 9), 'Friday'],
  [formatLastSeen, null, 'never'],
  [formatLastSeen, at(2025, 3, 12, 12), 'today at 12:00 PM'],
  [formatLastSeen, at(2025, 3, 11, 7, 10), 'yesterday at 7:10 AM'],
  [formatLastSeen, at(2024, 12, 30, 7, 10), 'Dec 30 at 7:10 AM'],
  [formatAge, undefined, ''],
  [formatAge, at(2025, 3, 13), 'just now'],
  [formatAge, at(2025, 3, 12, 14, 59, 1), 'just now'],
  [formatAge, at(2025, 3, 12, 14, 20), '40 min'],
  [formatAge, at(2025, 3, 12, 14, 0, 20), '1 h'],
  [formatAge, at(2025, 3, 12, 13, 29, 30), '2 h'],
  [formatAge, at(2025, 3, 11, 15, 20), '1 day'],
  [formatAge, at(2025, 3, 10, 15), '2 days'],
  [formatAgo, at(2025, 3, 13), 'just now'],
  [formatAgo, at(2025, 3, 11, 15, 20), '1 day ago'],
])('%p of %s is "%s"', (wording, time, expected) => {
  expect(wording(time, new Date())).toBe(expected);
});

test('yesterday lies one calendar day back, however long that day was', () => {
  // At five past midnight, 24 h 4 min ago is still yesterday, but 24 h 6 min ago falls on the day
  // before that.
  jest.setSystemTime(new Date(2025, 0, 1, 0, 5));
  expect(formatTime(at(2024, 12, 31, 0, 1), new Date())).toBe('Yesterday');
  expect(formatTime(at(2024, 12, 30, 23, 59), new Date())).toBe('Dec 30, 2024');
});

// These calls run while the table is built, before the clock is frozen, so a row here must not
// depend on the current time. Seconds are rounded before they are split: 3599.5 becomes 3600 and
// reads "1:00:00", not "59:60".
test.each([
  [formatDuration(5), '0:05'],
  [formatDuration(3599.5), '1:00:00'],
  [formatDuration(3725.4), '1:02:05'],
  [formatDuration(-3), '0:00'],
  [formatDuration(null), '—'],
  [formatDuration(Number.NaN), '—'],
  [formatClock(61_500), '1:02'],
  [formatBytes(-1), ''],
  [formatBytes(1023), '1023 B'],
  [formatBytes(1024), '1 KB'],
  [formatBytes(1536), '1.5 KB'],
  [formatBytes(9.96 * 1024), '10 KB'],
  [formatBytes(1024 ** 2), '1 MB'],
  [formatBytes(15.2 * 1024 ** 2), '15 MB'],
  [formatBytes(1024 ** 4), '1024 GB'],
  [plural(0, 'run'), '0 runs'],
  [plural(1, 'reply', 'replies'), '1 reply'],
  [plural(2, 'reply', 'replies'), '2 replies'],
  [joinNames([]), ''],
  [joinNames(['Ana']), 'Ana'],
  [joinNames(['Ana', 'Bo']), 'Ana and Bo'],
  [joinNames(['Ana', 'Bo', 'Cy']), 'Ana, Bo and Cy'],
  [firstName('Ana Maria Lopez'), 'Ana'],
  [firstName(' Ana'), 'Someone'],
  [firstName(undefined), 'Someone'],
  [initials('ana maria lopez'), 'AM'],
  [initials('  ana '), 'A'],
  [initials('😀 party'), '😀P'],
  [slug('Crème Brûlée!'), 'creme-brulee'],
])('%s', (given, expected) => {
  expect(given).toBe(expected);
});

test('a span without an end runs until now', () => {
  // The missing end is taken from the frozen clock: 2:59 PM to 3 PM is 60 seconds.
  expect(secondsBetween(at(2025, 3, 12, 14, 59))).toBe(60);
  expect(secondsBetween('2025-03-12T10:00:00Z', '2025-03-12T10:00:01.5Z')).toBe(1.5);
  expect(secondsBetween(null, at(2025, 3, 12))).toBeNull();
});
