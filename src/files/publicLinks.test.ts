/*
 * Pins the wording of expiryLine at the points where it changes, and the calendar steps of
 * daysFromNow, against fixed local times.
 */
import { daysFromNow, expiryLine } from './publicLinks';

const NOW = new Date(2027, 2, 10, 10);

// The second value is hours from NOW, so 23 + 2 / 3 is 23 hours 40 minutes.
test.each([
  ['no end', null, 'No expiry'],
  ['an end just now', 0, 'Expired Mar 10'],
  ['30 minutes left', 0.5, 'Expires in 1 h'],
  ['23 hours 40 minutes', 23 + 2 / 3, 'Expires in 24 h'],
  ['exactly a day', 24, 'Expires tomorrow'],
  ['35 hours 50 minutes', 35 + 5 / 6, 'Expires tomorrow'],
  ['36 hours', 36, 'Expires in 2 days'],
])('%s', (_, hours, expected) => {
  const end = hours === null ? null : new Date(NOW.getTime() + hours * 3_600_000).toISOString();
  expect(expiryLine(end, NOW)).toBe(expected);
});

test('a link lives to the end of its last day, over month ends and changed clocks', () => {
  expect(daysFromNow(1, new Date(2027, 2, 10, 23, 59, 30))).toEqual(new Date(2027, 2, 11, 23, 59));
  expect(daysFromNow(30, new Date(2027, 0, 31))).toEqual(new Date(2027, 2, 2, 23, 59));
  // From 10:00 to 23:59 a week later is over 7.5 days, which rounds to 8.
  expect(expiryLine(daysFromNow(7, NOW).toISOString(), NOW)).toBe('Expires in 8 days');
});
